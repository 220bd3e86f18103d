#include "shell/auto/Rewards.h"

#include "api/GameDef.h"
#include "api/MasterItem.h"
#include "api/MasterWear.h"
#include "api/Prize.h"
#include "model/AutoScheduling.h"
#include "model/ClWearData.h"
#include "model/ext/Lookups.h"

namespace Palvo::AutoScheduling {
namespace {

using HttpRequest::SSvPrize;

enum Priority { Wear, Trophy, Gold, Item, Equipment, Other };

struct Entry {
    Ref<SSvPrize> prize;
    Ref<ClWearData> wear;
    int scene = 0;
    bool isDisplay = false;
};
std::vector<Entry> gEntries;

constexpr std::pair<int, Priority> kTypes[] = {
    {GameDef::PRIZE_TYPE_CP, Gold},
    {GameDef::PRIZE_TYPE_COIN, Gold},
    {GameDef::PRIZE_TYPE_ZIZAV_COIN, Gold},
    {GameDef::PRIZE_TYPE_TENANT, Equipment},
    {GameDef::PRIZE_TYPE_EQUIPMENT, Equipment},
    {GameDef::PRIZE_TYPE_WEAR, Wear},
    {GameDef::PRIZE_TYPE_ITEM, Item},
};
constexpr int kOthers[] = {
    GameDef::ITEM_CATEGORY_SCHEDULE_EN,
    GameDef::ITEM_CATEGORY_TOWNTILE,
    GameDef::ITEM_CATEGORY_COIN_SP,
    GameDef::ITEM_CATEGORY_PVP_RING,
    GameDef::ITEM_CATEGORY_HEADCOACH_OFFER,
    GameDef::ITEM_CATEGORY_LOANDEAL_TM_SHORT,
    GameDef::ITEM_CATEGORY_EVENT_CCT_EN,
    GameDef::ITEM_CATEGORY_GACHA,
    GameDef::ITEM_CATEGORY_GACHA_PIECE,
    GameDef::ITEM_CATEGORY_GACHA_EXCHANGE_TICKET,
    GameDef::ITEM_CATEGORY_VOTE_TICKET,
    GameDef::ITEM_CATEGORY_RORIZIRODI,
    GameDef::ITEM_CATEGORY_LOANDEAL_TICKET,
};

Priority priorityOf(const SSvPrize& prize) {
    auto item = prize.type == GameDef::PRIZE_TYPE_ITEM ? HttpRequest::GetItem(prize.id) : nullptr;
    if (item && item->category == GameDef::ITEM_CATEGORY_PVP_TROPHY) return Trophy;
    if (item && std::find(std::begin(kOthers), std::end(kOthers), item->category) != std::end(kOthers)) return Other;
    for (auto& [type, priority] : kTypes)
        if (type == prize.type) return priority;
    return Other;
}

Ref<SSvPrize> prize(int type, int id, int num) {
    auto made = New<SSvPrize>();
    made->type = type;
    made->id = id;
    made->num = num;
    return made;
}

void add(const Ref<SSvPrize>& prize, const Ref<ClWearData>& wear, int scene) {
    if (GetAutoStatus() != AutoStatus::DISABLE) gEntries.push_back({prize, wear, scene});
}

}  // namespace

void AddRewardItems(const Prizes& prizes, DisplaySceneType sceneType) {
    for (auto& one : prizes) add(prize(one->type, one->id, one->num), nullptr, sceneType);
}

void AddRewardWears(const Wears& wears, DisplaySceneType sceneType) {
    for (auto& wear : wears)
        if (wear->ssvWear) add(prize(GameDef::PRIZE_TYPE_WEAR, wear->ssvWear->id, 1), wear, sceneType);
}

void AddRewardAudiencePrice(int gold, DisplaySceneType sceneType) {
    if (gold) add(prize(GameDef::PRIZE_TYPE_COIN, 0, gold), nullptr, sceneType);
}

void EnableDisplayPrizes(DisplaySceneType sceneType) {
    for (auto& entry : gEntries)
        if (sceneType == None || entry.scene & sceneType) entry.isDisplay = true;
}

Rewards TakeRewards() {
    Rewards all{Prizes(0), Wears(0)};
    for (auto& entry : std::exchange(gEntries, {})) {
        if (!entry.isDisplay) continue;
        if (entry.wear) all.wears.add(entry.wear);
        auto* same = entry.prize->type == GameDef::PRIZE_TYPE_WEAR ? nullptr : all.prizes.find([&](auto& one) {
            return one->type == entry.prize->type && one->id == entry.prize->id;
        });
        if (same) (*same)->num += entry.prize->num;
        else all.prizes.add(entry.prize);
    }
    all.prizes = all.prizes.sorted([](auto& a, auto& b) { return priorityOf(*a) < priorityOf(*b); });
    return all;
}

}  // namespace Palvo::AutoScheduling
