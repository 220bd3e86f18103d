/*
 * Turns prizes into what their icons need, and shows such an icon over its name. IconsOf() pairs
 * each piece of gear with a record of its own, and the results then go to Show(), directly or
 * through ShowWithDetail().
 */
#include "widgets/PrizeCell.h"

#include "api/GameDef.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/ui/Label.h"
#include "model/ClWearData.h"
#include "model/ext/Prizes.h"
#include "model/ext/Wear.h"

WIDGET(Palvo::Scenes::Shared::PrizeCell)

using PALVO::Server::Define::GameDef;

namespace Palvo::Scenes::Shared {

using HttpRequest::parts_cl_wear_data_singlelist;

String nameBelow(const Ref<HttpRequest::SSvPrize>& prize) {
    bool isCard = prize->type == GameDef::PRIZE_TYPE_PLAYER || prize->type == GameDef::PRIZE_TYPE_HEADCOACH ||
                  prize->type == GameDef::PRIZE_TYPE_WEAR;
    return isCard ? String("") : HttpRequest::GetPrizeName(prize);
}

void PrizeCell::Show(const MultiIcon2::Argument& shown) {
    mIcon->SetUp(shown);
    mNameTxt->SetText(nameBelow(shown.mPrize));
}

Array<MultiIcon2::Argument> IconsOf(const PrizeCells& prizes, const Array<Ref<ClWearData>>& wears) {
    Array<MultiIcon2::Argument> icons(0);
    auto unused = wears ? wears.copy() : Array<Ref<ClWearData>>(0);  // the records that no icon shows yet
    for (auto& cell : prizes) {
        MultiIcon2::Argument icon = {.mPrize = cell->prize, .mPlayer = cell->player, .mManager = cell->headcoach};
        // Two prizes of gear 7 with records A and B, both of gear 7: the first takes A, which
        // leaves the list, so the second finds B. Without a match, the icon keeps no record.
        auto isOfThisKind = [&](auto& wear) { return wear->ssvWear && wear->ssvWear->id == cell->prize->id; };
        auto* own = cell->prize->type == GameDef::PRIZE_TYPE_WEAR ? unused.find(isOfThisKind) : nullptr;
        if (own) {
            icon.mWearData = *own;
            // After the record has been handed to the icon, since `own` points into this very
            // list.
            unused.removeAt(int(own - unused.begin()));
        }
        icons.add(icon);
    }
    return icons;
}

Array<MultiIcon2::Argument> IconsOf(const PrizeCells& prizes, const Array<Array<int64_t>>& wears) {
    return IconsOf(prizes, parts_cl_wear_data_singlelist(wears));
}

void ShowWithDetail(PrizeCell& cell, MultiIcon2::Argument& shown) {
    // Set in the caller's argument itself, so the flag stays there after the call.
    shown.mIsWearTapDetail = true;
    cell.Show(shown);
}

}  // namespace Palvo::Scenes::Shared
