/*
 * Fills a prize window that the caller has created with a translated title, the reward cells and
 * the gear made from the id lists; opening the window and setting further options stay with the
 * caller.
 */
#include "scenes/mission/Rewards.h"

#include "api/Prize.h"
#include "engine/T.h"
#include "model/ClWearData.h"
#include "model/ext/Wear.h"

namespace Palvo::Scenes::Mission {

using namespace HttpRequest;

void ListRewards(
    ReceivedPrizes& window, const char* titleKey, const Array<Ref<SSvPrizeDialogCell>>& rewards, const WearList& wears) {
    window.mPrizeDialog = New<SSvPrizeDialog>();
    window.mPrizeDialog->name = T(titleKey);
    window.mPrizeDialog->info = "";
    window.mPrizeDialog->cell_list = rewards;
    window.mWearDataList = parts_cl_wear_data_singlelist(wears);
    window.mIsPlayerTouchable = window.mIsManagerTouchable = true;
}

}  // namespace Palvo::Scenes::Mission
