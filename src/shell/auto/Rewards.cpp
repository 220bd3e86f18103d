/*
 * Gathers the prizes of a run in gEntries and hands them over at its end, merged and sorted. The
 * AddReward functions turn what they get into cells of their own, each tagged with its screen.
 * EnableDisplayPrizes() then marks the entries of a screen, and TakeRewards() empties the list and
 * returns what was marked. Marking reaches only entries already in the list, so prizes have to be
 * added before their screen is reported.
 */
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

using HttpRequest::SSvPrize, HttpRequest::SSvPrizeDialogCell;

// The order in which the prizes are listed.
enum Priority { Wear, Trophy, Gold, Item, Equipment, Other };

struct Entry {
    Ref<SSvPrizeDialogCell> cell;  // a copy, since the numbers of others are added to it
    Ref<ClWearData> wear;
    int scene = 0;           // the DisplaySceneType that shows it
    bool isDisplay = false;  // whether that screen has come
};
std::vector<Entry> gEntries;

// A type without a row counts as Other. The Item row serves the items that priorityOf() has not
// sorted by category before.
constexpr std::pair<int, Priority> kTypes[] = {
    {GameDef::PRIZE_TYPE_CP, Gold},
    {GameDef::PRIZE_TYPE_COIN, Gold},
    {GameDef::PRIZE_TYPE_ZIZAV_COIN, Gold},
    {GameDef::PRIZE_TYPE_TENANT, Equipment},
    {GameDef::PRIZE_TYPE_EQUIPMENT, Equipment},
    {GameDef::PRIZE_TYPE_WEAR, Wear},
    {GameDef::PRIZE_TYPE_ITEM, Item},
};
// Categories of items that come last.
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

// The category of an item goes before its type: a PVP trophy is a Trophy, though its type has a
// row for Item. An item that GetItem() does not find still ends up as Item.
Priority priorityOf(const SSvPrize& prize) {
    auto item = prize.type == GameDef::PRIZE_TYPE_ITEM ? HttpRequest::GetItem(prize.id) : nullptr;
    if (item && item->category == GameDef::ITEM_CATEGORY_PVP_TROPHY) return Trophy;
    if (item && std::find(std::begin(kOthers), std::end(kOthers), item->category) != std::end(kOthers)) return Other;
    for (auto& [type, priority] : kTypes)
        if (type == prize.type) return priority;
    return Other;
}

Ref<SSvPrizeDialogCell> cellOf(int type, int id, int num) {
    auto made = New<SSvPrizeDialogCell>();
    made->prize = New<SSvPrize>();
    made->prize->type = type;
    made->prize->id = id;
    made->prize->num = num;
    return made;
}

void add(const Ref<SSvPrizeDialogCell>& cell, const Ref<ClWearData>& wear, int scene) {
    if (GetAutoStatus() != AutoStatus::DISABLE) gEntries.push_back({cell, wear, scene});
}

}  // namespace

void AddRewardItems(const Prizes& prizes, DisplaySceneType sceneType) {
    for (auto& one : prizes) add(cellOf(one->type, one->id, one->num), nullptr, sceneType);
}

void AddRewardCells(const PrizeCells& cells, DisplaySceneType sceneType) {
    for (auto& cell : cells) {
        auto copy = cellOf(cell->prize->type, cell->prize->id, cell->prize->num);
        copy->player = cell->player;
        copy->headcoach = cell->headcoach;
        add(copy, nullptr, sceneType);
    }
}

void AddRewardWears(const Wears& wears, DisplaySceneType sceneType) {
    // Entries without ssvWear have no id to list and are skipped.
    for (auto& wear : wears)
        if (wear->ssvWear) add(cellOf(GameDef::PRIZE_TYPE_WEAR, wear->ssvWear->id, 1), wear, sceneType);
}

void AddRewardAudiencePrice(int gold, DisplaySceneType sceneType) {
    if (gold) add(cellOf(GameDef::PRIZE_TYPE_COIN, 0, gold), nullptr, sceneType);
}

void EnableDisplayPrizes(DisplaySceneType sceneType) {
    // Screens are compared as bits: Rematch (3) marks entries of WearDialog (1) and RewardMatch
    // (2), while RewardMatch leaves those of WearDialog alone, as 1 & 2 is 0.
    for (auto& entry : gEntries)
        if (sceneType == None || entry.scene & sceneType) entry.isDisplay = true;
}

Rewards TakeRewards() {
    Rewards all{PrizeCells(0), Wears(0)};
    // The list is emptied at once, so entries that were not shown are dropped as well.
    for (auto& entry : std::exchange(gEntries, {})) {
        if (!entry.isDisplay) continue;
        if (entry.wear) all.wears.add(entry.wear);

        const SSvPrize& prize = *entry.cell->prize;
        auto isSame = [&](auto& one) { return one->prize->type == prize.type && one->prize->id == prize.id; };
        // Equal type and id make one cell: coins of 100 and 50, both with id 0, become 150. Wears
        // are never merged.
        auto* same = prize.type == GameDef::PRIZE_TYPE_WEAR ? nullptr : all.cells.find(isSame);
        if (same) (*same)->prize->num += prize.num;
        else all.cells.add(entry.cell);
    }
    // Follows the order of the Priority enum, so moving a name there reorders the list.
    all.cells = all.cells.sorted([](auto& a, auto& b) { return priorityOf(*a->prize) < priorityOf(*b->prize); });
    return all;
}

}  // namespace Palvo::AutoScheduling
