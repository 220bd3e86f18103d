// Whether the user can pay for something.
#include "api/GameDef.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/open/Shop.h"
#include "shell/scene/Base.h"

namespace Palvo::Scene {
namespace {

using HttpRequest::SSvPrize;

void goToShop(bool isCp) {
    if (isCp) New<Scenes::CpShop::Builder>()->ChangeScene();
    else New<Scenes::Shop::Builder>()->ChangeScene();
}

// The text that says that too little is there; none for what has no shop.
const char* shortageKey(int type) {
    switch (type) {
        case GameDef::PRIZE_TYPE_CP: return "common_cp_shortage_msg";
        case GameDef::PRIZE_TYPE_COIN:
        case GameDef::PRIZE_TYPE_ZIZAV_COIN: return "common_coin_shortage_msg";
        default: return nullptr;
    }
}

int amountOf(const Base::Prizes& owned, const SSvPrize& cost) {
    auto& info = Context::GetResourceInfo();
    switch (cost.type) {
        case GameDef::PRIZE_TYPE_ITEM: {
            auto* item = owned.find([&](auto& prize) { return prize->type == cost.type && prize->id == cost.id; });
            return item ? (*item)->num : 0;
        }
        case GameDef::PRIZE_TYPE_CP: return info ? info->cp : 0;
        case GameDef::PRIZE_TYPE_COIN:
        case GameDef::PRIZE_TYPE_ZIZAV_COIN: return info ? info->coin : 0;  // those of the career that is being played
        case GameDef::PRIZE_TYPE_FAN_SERVICE_POINT: return info ? info->fan_service_pt : 0;
        default: return 0;
    }
}

// Whether the user has so much. If not, he is told, and `offersShop` lets him go on to the shop.
bool hasEnough(int type, int needed, bool needDialog, bool offersShop) {
    SSvPrize cost;
    cost.type = type;
    const Base::Prizes noItems{};  // only the price of an item needs them
    bool ok = amountOf(noItems, cost) >= needed;
    if (ok || !needDialog) return ok;
    String key = shortageKey(type);
    if (offersShop) Base::QuickDialog2Btn(T(key), unbound([type] { goToShop(type == GameDef::PRIZE_TYPE_CP); }));
    else Base::QuickDialog(T(key + "_no_shop"));
    return false;
}

}  // namespace

bool Base::HasEnufCoin(int needed, bool needDialog, bool offersShop) {
    return hasEnough(GameDef::PRIZE_TYPE_COIN, needed, needDialog, offersShop);
}

bool Base::HasEnufCp(int needed, bool needDialog, bool offersShop) {
    return hasEnough(GameDef::PRIZE_TYPE_CP, needed, needDialog, offersShop);
}

bool Base::HasEnufFanServicePt(int needed) {
    constexpr bool kNeedsDialog = true, kLeadsToShop = true;
    bool ok = hasEnough(GameDef::PRIZE_TYPE_FAN_SERVICE_POINT, needed, !kNeedsDialog, !kLeadsToShop);
    if (!ok) QuickDialog(T("common_fanpt_shortage_msg"));
    return ok;
}

// A user with too little CP can go on to its shop. If he has too little money, he is only told; anything else that he lacks is
// left to the caller. Without a list of the items that he owns, the server has to check a price in items. The windows here have
// other buttons than those of hasEnough(): they were given so.
bool Base::HasEnufResources(const Prizes& owned, const Ref<SSvPrize>& cost, bool needDialog, bool offersShop) {
    if (!cost || (cost->type == GameDef::PRIZE_TYPE_ITEM && !owned)) return true;
    bool ok = amountOf(owned, *cost) >= cost->num;
    const char* key = shortageKey(cost->type);
    if (ok || !needDialog || !key) return ok;
    if (offersShop && cost->type == GameDef::PRIZE_TYPE_CP)
        QuickDialog2Btn(T(key), T("common_move"), T("common_cancel"), [] {
            constexpr bool kIsCp = true;
            goToShop(kIsCp);
        });
    else QuickDialogCloseOnly(T(String(key) + "_no_shop"));
    return false;
}

}  // namespace Palvo::Scene
