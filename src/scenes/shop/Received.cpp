#include "scenes/shop/Received.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "model/ClWearData.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes {

Shared::MultiIcon2::Argument IconOf(const ReceivedPrizes& received, int index, bool isWearTouchable) {
    // Makes the icons of all prizes, since equal wears get their records one after the other.
    auto icon = Shared::IconsOf(received.mPrizeDialog->cell_list, received.mWearDataList)[index];
    switch (icon.mPrize->type) {
        case GameDef::PRIZE_TYPE_PLAYER: icon.mIsTouchable = received.mIsPlayerTouchable; break;
        case GameDef::PRIZE_TYPE_HEADCOACH: icon.mIsTouchable = received.mIsManagerTouchable; break;
        case GameDef::PRIZE_TYPE_WEAR: icon.mIsTouchable = isWearTouchable; break;
    }
    return icon;
}

}  // namespace Palvo::Scenes
