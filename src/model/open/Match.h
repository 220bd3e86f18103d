#pragma once

#include "engine/Array.h"
#include "model/SceneMode.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPrizeDialogCell;
struct SSvSkitRanking;
namespace Common { struct SSvEventMenu; }
namespace Match { struct SSvCupInfo; }
}  // namespace Palvo::HttpRequest

// Matches, and what comes of them.
namespace Palvo::Scenes {

using MatchTop::GameEvent;
template <Palvo::Open::Id id>
struct FixturePage : Page<id> {
    GameEvent mGameEvent = GameEvent::None;
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
};

// What there is to know before a match; then it is played.
namespace MatchTop {
struct Builder : FixturePage<"MatchTop"> {
    const char* sceneId() const override;            // a story that is due is told first
    int mSelectedInstructionID = -1, mActiveDeckId = -1;     // -1: as the server has them
    bool mBackDirectHome = false, mCanBack = true;
    // Of an event.
    int AreaID = 0, StageID = 0;                     // of a tower
    int StageNo = 0;                                 // of a trial tower
    int ArenaID = 0;                                 // against the computer
    Ref<HttpRequest::Common::SSvEventMenu> SSvEventMenu;
};
}  // namespace MatchTop
namespace LeagueAndCupSelect { using Builder = FixturePage<"LeagueAndCupSelect">; }
namespace SpMatchSelect { using Builder = FixturePage<"SpMatchSelect">; }
namespace SpMatchSelectDetail { using Builder = FixturePage<"SpMatchSelectDetail">; }
namespace SpMatchFinalConfirm { struct Builder : Page<"SpMatchFinalConfirm"> {}; }
namespace IntlcTop { struct Builder : Page<"IntlcTop"> {}; }

// What stops the league while it goes on by itself, and which cups it enters.
namespace AutoSetting {
struct Builder : Overlay<"AutoSetting"> {
    Array<Ref<HttpRequest::Match::SSvCupInfo>> mCupInfoList;
    Callback<> mButtonOk;
};
}  // namespace AutoSetting

namespace MatchConfirmResult { struct Builder : Overlay<"MatchConfirmResult"> { Ref<HttpRequest::SSvSkitRanking> mSkitRanking; }; }

namespace MatchDialog {
enum class GetTxtID { PT_MAX, CLEAR, STEP, SUPPORT, STAR_CHALLENGE, CHAMPION_ROAD };
struct Builder : Overlay<"MatchDialog"> {
    int mBasePt = 0;                                 // the points that have been reached
    GetTxtID mDialobType = GetTxtID::PT_MAX;
    Array<Ref<HttpRequest::SSvPrizeDialogCell>> mItemList;
    String mTitle, mInfo;                            // of the star challenge
    Callback<> mOnClose;                             // it has gone
};
}  // namespace MatchDialog

}  // namespace Palvo::Scenes
