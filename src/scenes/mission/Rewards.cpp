#include "scenes/mission/Rewards.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/T.h"
#include "model/ClWearData.h"

namespace Palvo::Scenes::Mission {

using namespace HttpRequest;

Array<Ref<ClWearData>> WearsOf(const WearList& wears) {
    return wears.map([](auto& wear) { return New<ClWearData>(wear); });
}

Shared::MultiIcon2::Argument IconOf(const SSvPrizeDialogCell& reward, const WearList& wears) {
    Shared::MultiIcon2::Argument icon = {.mPrize = reward.prize, .mPlayer = reward.player, .mManager = reward.headcoach};
    auto* wear = wears.find([&](auto& ids) { return ids.get(1) == reward.prize->id; });
    if (wear && reward.prize->type == GameDef::PRIZE_TYPE_WEAR) icon.mWearData = New<ClWearData>(*wear);
    return icon;
}

void ListRewards(
    ReceivedPrizes& window, const char* titleKey, const Array<Ref<SSvPrizeDialogCell>>& rewards, const WearList& wears) {
    window.mPrizeDialog = New<SSvPrizeDialog>();
    window.mPrizeDialog->name = T(titleKey);
    window.mPrizeDialog->info = "";
    window.mPrizeDialog->cell_list = rewards;
    window.mWearDataList = WearsOf(wears);
    window.mIsPlayerTouchable = window.mIsManagerTouchable = true;
}

}  // namespace Palvo::Scenes::Mission
