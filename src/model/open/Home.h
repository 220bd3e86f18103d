#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPrizeDialogCell;
}

namespace Palvo::Scenes {

namespace HomeTop { struct Builder : Page<"HomeTop"> { bool mIsSkipLoginRewardDetail = false; }; }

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
