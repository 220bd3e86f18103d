#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest::EventNurture {
struct SSvEventNurtureCellChallengeInfo;
}

// The player-nurture event.
namespace Palvo::Scenes {

namespace StarChallenge::Main {
struct Builder : Page<"StarChallenge.Main"> {};
}  // namespace StarChallenge::Main

// A match against a club of the user's choice, for an ability.
namespace StarChallenge::ChallengeMatch {
namespace ClubSelect {
struct Builder : Page<"StarChallenge.ChallengeMatch.ClubSelect"> {
    int nurturePt = 0;
};
}  // namespace ClubSelect
namespace ConfirmDialog {
struct Builder : Overlay<"StarChallenge.ChallengeMatch.ConfirmDialog"> {
    Ref<HttpRequest::EventNurture::SSvEventNurtureCellChallengeInfo> mInfo;
    int mPosPt = 0;  // the points that the user has
    Callback<> mOnClickConfirm;
};
}  // namespace ConfirmDialog
}  // namespace StarChallenge::ChallengeMatch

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
