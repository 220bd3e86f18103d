#pragma once

#include "engine/Array.h"
#include "engine/ui/ListPlace.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
struct SSvPrizeDialogCell;
struct SSvPvPCSResultWatchInfo;
namespace Common {
struct HomeResponse;
struct SSvEventMenu;
}  // namespace Common
namespace Home {
struct SSvLoginStampAllItem;
struct SSvLoginStampResult;
}  // namespace Home
namespace TeamInfo {
struct SSvDivisionAndLeagueReveal;
}
}  // namespace Palvo::HttpRequest

// The home screen, and what belongs to it.
namespace Palvo::Scenes {

// Opens the home screen, after the stories that are due on the way.
namespace HomeTop {
struct Builder : Page<"HomeTop"> {
    const char* sceneId() const override;
    bool mIsSkipLoginRewardDetail = false;  // a login bonus is shown without the window about its prizes
};
}  // namespace HomeTop

// Tells what the user has been given, and why.
namespace TutorialReward {
enum class Type { Normal, Limited, Drama };  // a usual gift, one for a short time, one that a story gives
struct Builder : Overlay<"TutorialReward"> {
    Type mType = Type::Normal;
    Array<Ref<HttpRequest::SSvPrize>> mPrizeList;
    Array<Ref<HttpRequest::SSvPrizeDialogCell>> mPrizeDialog_list;  // instead of mPrizeList, when a story gives them
    Array<String> mOrigenItemInfoText;                              // replaces the usual words about each of them
    String mUpdateTitle, mUpdateInfo;                               // replace the usual title and message
    Callback<> mBtnEndCb;                                           // called once the window has closed
};
}  // namespace TutorialReward

// The season's fixtures, and the way to the next one.
namespace ScheduleProgressCalendar {
struct Builder : Overlay<"ScheduleProgressCalendar"> {
    Ref<HttpRequest::Common::HomeResponse> mHome;
};
}  // namespace ScheduleProgressCalendar
// Says why the league can't go on by itself yet.
namespace HomeAutoLockDialog {
struct Builder : Overlay<"HomeAutoLockDialog"> {};
}  // namespace HomeAutoLockDialog

// What the user gets for coming back today. Shows one stamp card, or the cards of all passes.
namespace LoginBonus::New_ {  // not New, which is a function
struct Builder : Overlay<"LoginBonus.New"> {
    Array<Ref<HttpRequest::Home::SSvLoginStampResult>> mStampResultList;
    bool mIsSkipLoginRewardDetail = false;
    Callback<> mOnCloseClickedCb;
};
}  // namespace LoginBonus::New_
namespace LoginBonusItemList {
enum class LOGINBONUS_TYPE { ITEMLIST, GET_ITEMLIST };  // what any day brings, what today has brought
struct Builder : Overlay<"LoginBonusItemList"> {
    Ref<HttpRequest::Home::SSvLoginStampAllItem> mDay;
    LOGINBONUS_TYPE mDialogType = LOGINBONUS_TYPE::ITEMLIST;
    Callback<> mCloseDelegate;
};
}  // namespace LoginBonusItemList

// How the last season went.
namespace ReviewYear {
struct Builder : Page<"ReviewYear"> {
    const char* sceneId() const override;
    int mPlayPhase = 0;  // the phase of the story that led here, for the request
    // The server has refused a review. Until the program ends, the story that leads to it is passed over.
    static inline bool isRefused = false;
};
}  // namespace ReviewYear

namespace Home {

// The mission that comes next.
namespace BeginnerMissonDialog {
struct Builder : Overlay<"Home.BeginnerMissonDialog"> {
    Ref<HttpRequest::Common::HomeResponse> mResponseCache;
};
}  // namespace BeginnerMissonDialog

// Leagues that the season has opened. The review of the year uses the newer of these two windows.
namespace DivisionAndLeagueOpen {
struct Builder : Overlay<"Home.DivisionAndLeagueOpen"> {
    Ref<HttpRequest::TeamInfo::SSvDivisionAndLeagueReveal> mSSvDivisionAndLeagueReveal;
};
}  // namespace DivisionAndLeagueOpen
namespace DivisionAndLeagueOpen_v420 {
struct Builder : DivisionAndLeagueOpen::Builder {
    static constexpr const char* kSceneId = "Home.DivisionAndLeagueOpen_v420";
    const char* sceneId() const override { return kSceneId; }
};
}  // namespace DivisionAndLeagueOpen_v420

// The events that are open now, and the arenas of the day.
namespace EventSelect {
enum class TabType { Main, Daily, Num };
struct Builder : Page<"Home.EventSelect"> {
    TabType mInitTab = TabType::Num;  // Num opens the one that has events
    int mDivisionResultFlg = 0;       // 1: the arena has a result to show first
    Ref<ListPlace> mScrollSnapshot = New<ListPlace>();
};
}  // namespace EventSelect

// Asks whether to see a result of the championship or to play the match first.
namespace Top::TROVEXResultConfirmDialog {
struct Builder : Overlay<"Home.Top.TROVEXResultConfirmDialog"> {
    Callback<> mNextSeneResult, mNextSeneMatch;
    String mTitleText, mMatchText;
};
}  // namespace Top::TROVEXResultConfirmDialog

}  // namespace Home
}  // namespace Palvo::Scenes
