#include "scenes/shop/Received.h"

#include "api/GameDef.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "model/ClWearData.h"

namespace Palvo::Scenes {

// Prizes of one kind of wear take the records of that kind one after the other.
static Ref<ClWearData> GetWearData(const ReceivedPrizes& received, int index) {
    auto& cells = received.mPrizeDialog->cell_list;
    int id = cells[index]->prize->id;
    int before = 0;
    for (int i = 0; i < index; ++i) before += cells[i]->prize->type == GameDef::PRIZE_TYPE_WEAR && cells[i]->prize->id == id;
    return received.mWearDataList.where([&](auto& wear) { return wear->ssvWear && wear->ssvWear->id == id; }).get(before);
}

Shared::MultiIcon2::Argument IconOf(const ReceivedPrizes& received, int index, bool isWearTouchable) {
    auto& cell = *received.mPrizeDialog->cell_list[index];
    Shared::MultiIcon2::Argument icon = {.mPrize = cell.prize, .mPlayer = cell.player, .mManager = cell.headcoach};
    switch (cell.prize->type) {
        case GameDef::PRIZE_TYPE_PLAYER: icon.mIsTouchable = received.mIsPlayerTouchable; break;
        case GameDef::PRIZE_TYPE_HEADCOACH: icon.mIsTouchable = received.mIsManagerTouchable; break;
        case GameDef::PRIZE_TYPE_WEAR: icon.mIsTouchable = isWearTouchable; icon.mWearData = GetWearData(received, index);
    }
    return icon;
}

}  // namespace Palvo::Scenes
