#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvClubInfo;
struct SSvDivisionAndLeagueReveal;
struct SSvGameGuide;
struct SSvPrize;
struct SSvPrizeDialogCell;
struct SSvScheEnRecoveryInfo;
namespace Common { struct HomeResponse; }
namespace Home { struct SSvLoginStampResult; }
namespace TeamInfo { struct SSvDivisionAndLeagueReveal; }
}  // namespace Palvo::HttpRequest

// The home screen, and what belongs to it.
namespace Palvo::Scenes {

// Story skits that are due on the way are played first.
namespace HomeTop {
struct Builder : Page<"HomeTop"> {
    const char* sceneId() const override;
    bool mIsSkipLoginRewardDetail = false;
};
}  // namespace HomeTop

// What has been given, and why.
namespace TutorialReward {
enum class Type { Normal, Limited, Drama };
struct Builder : Overlay<"TutorialReward"> {
    Type mType = Type::Normal;
    Array<Ref<HttpRequest::SSvPrizeDialogCell>> mPrizeDialog_list;
    Array<String> mOrigenItemInfoText;           // instead of what is said of each elsewhere
    String mUpdateTitle, mUpdateInfo;
    Callback<> mBtnEndCb;                        // it has closed
};
}  // namespace TutorialReward

}  // namespace Palvo::Scenes
