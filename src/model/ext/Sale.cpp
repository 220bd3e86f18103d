#include "model/ext/Sale.h"

#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/MasterPlayer.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/ext/Cards.h"
#include "model/ext/Prizes.h"
#include "model/ext/Wear.h"

namespace Palvo::HttpRequest {

void Purse::Add(const Array<Ref<SSvPrize>>& prizes) {
    for (auto& prize : prizes) {
        if (IsPrizeTypeCoinInMode(prize->type)) coin += prize->num;
        if (prize->type != GameDef::PRIZE_TYPE_ITEM) continue;
        if (prize->id == ItemDef::COIN_SP_BRONZE) bronze += prize->num;
        if (prize->id == ItemDef::COIN_SP_SILVER) silver += prize->num;
        if (prize->id == ItemDef::COIN_SP_GOLD) gold += prize->num;
    }
}

Purse GainOfSale(const Array<Ref<SSvPlayerDetail>>& players) {
    Purse gain;
    for (auto& player : players)
        // A player who is sold retires: the table of retirements has his price.
        if (auto row = ExtGetRetireBase(player)) gain.Add(row->prize_list);
    return gain;
}

Purse GainOfSale(const Array<Ref<ClWearData>>& wears) {
    Purse gain;
    for (auto& wear : wears) gain.Add(GetAccessory_SellPrize(wear));
    return gain;
}

Purse PurseNow(const Array<Ref<SSvPrize>>& items) {
    Purse purse;
    purse.Add(items);
    // The special coins are items, the others belong to the career.
    purse.coin = Context::GetResourceInfo() ? Context::GetResourceInfo()->coin : 0;
    return purse;
}

}  // namespace Palvo::HttpRequest
