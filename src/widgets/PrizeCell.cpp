#include "widgets/PrizeCell.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/ui/Label.h"
#include "model/ClWearData.h"
#include "model/ext/Prizes.h"

WIDGET(Palvo::Scenes::Shared::PrizeCell)

using PALVO::Server::Define::GameDef;
using Palvo::HttpRequest::SSvPrizeDialogCell;

namespace Palvo::Scenes::Shared {

void PrizeCell::Show(const SSvPrizeDialogCell& cell, const Ref<ClWearData>& wear) {
    Show({.mPrize = cell.prize, .mPlayer = cell.player, .mManager = cell.headcoach, .mWearData = wear, .mIsWearTapDetail = true});
}

void PrizeCell::Show(const MultiIcon2::Argument& shown) {
    auto& prize = shown.mPrize;
    mIcon->SetUp(shown);
    bool isNamed = prize->type != GameDef::PRIZE_TYPE_PLAYER && prize->type != GameDef::PRIZE_TYPE_HEADCOACH &&
                   prize->type != GameDef::PRIZE_TYPE_WEAR;
    mNameTxt->SetText(isNamed ? HttpRequest::GetPrizeName(prize) : String(""));
}

Ref<ClWearData> WearOf(const Array<Ref<SSvPrizeDialogCell>>& cells, int index, const Array<Array<int64_t>>& wears) {
    auto isWear = [&](int i) { return cells[i]->prize->type == GameDef::PRIZE_TYPE_WEAR; };
    int place = 0;
    for (int i = 0; i < index; ++i) place += isWear(i);
    return isWear(index) && wears.get(place) ? New<ClWearData>(wears[place]) : nullptr;
}

}  // namespace Palvo::Scenes::Shared
