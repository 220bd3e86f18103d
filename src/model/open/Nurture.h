#pragma once

#include "model/open/Page.h"

// The player-nurture event.
namespace Palvo::Scenes {

namespace StarChallenge::Main {
struct Builder : Page<"StarChallenge.Main"> {};
}  // namespace StarChallenge::Main

// The player is finished.
namespace StarChallenge::EventPlayerFinalAnim {
struct Builder : Overlay<"StarChallenge.EventPlayerFinalAnim"> {
    Callback<> mOnFinish;
};
}  // namespace StarChallenge::EventPlayerFinalAnim

namespace StarChallenge::EventSkillObtain {
struct InfoPlaystyle {
    int playstyle_id = 0, playstyle_master_lv = 0;
    bool wasLimitBreak = false;
};
struct Builder : Overlay<"StarChallenge.EventSkillObtain"> {
    InfoPlaystyle mInfoPlaystyle;
};
}  // namespace StarChallenge::EventSkillObtain

}  // namespace Palvo::Scenes
