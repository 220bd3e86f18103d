#pragma once

#include "model/open/Players.h"

namespace Palvo {
struct ZIzavMissionModel;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetailDisplay;
struct SSvZMAgentInfo;
struct SSvZMMatchMissionInfo;
struct SSvZMPlayerSellPrice;
namespace ZIzavHumanRsrc {
struct ZIzavHRAgentProvisionPercentageResponse;
}
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::TeamInfo {
struct TeamInfoLastYearResultFromDramaResponse;
}  // namespace Palvo::HttpRequest::TeamInfo

// Screens that only the second career has.
namespace Palvo::Scenes {

namespace AthleteDevelopmentTop2pt2 {
struct Builder;
}
namespace ZIzavHumanResource {
class TeamPlayerSlotModel;
}

// ---- Agents

// Tells that another agent has taken over.
namespace AgentAutoChange {
struct Builder : Overlay<"AgentAutoChange"> {
    Ref<HttpRequest::SSvZMAgentInfo> mOldAgentInfo, mNewAgentInfo;
    Callback<> mCloseStepNext;  // called when the window has closed
};
}  // namespace AgentAutoChange

// The agent, and whom he can find.
namespace ZIzavAgentDetails {
using Lineup = Array<Ref<HttpRequest::SSvPlayerDetailDisplay>>;
struct Builder : Overlay<"ZIzavAgentDetails"> {
    Ref<HttpRequest::SSvZMAgentInfo> mSSvZMAgentInfo;

    // What the screen below is told, to open this window again when the user comes back from a player's detail.
    Callback<> mOnClickedCb;                       // called when he leaves for that
    Callback<int> mContentListTab;                 // called with each tab that he opens in the line-up
    Callback<const Lineup&> mBackLineup_listSave;  // called when the line-up has been fetched

    // Set when he comes back.
    bool mBackScene = false;
    int mTabDat = -1;
    Lineup mBackLineup_list;
};
}  // namespace ZIzavAgentDetails

// The players whom an agent can find, by rarity.
namespace ZIzavLineup {
struct Builder : Overlay<"ZIzavLineup"> {
    String mCautionText = "";
    ZIzavAgentDetails::Lineup scout_list;
    int mTabDat = 0;                 // the tab that is shown; the first has the players of five stars
    Callback<> mBackSceneCb;         // called when the user leaves for a player's detail
    Callback<int> mTabSaveDelegate;  // called with each tab that he opens
};
}  // namespace ZIzavLineup

// How likely an agent brings which player.
namespace ZIzavScoutProvisionPercentage {
struct Builder : Overlay<"ZIzavScoutProvisionPercentage"> {
    Ref<HttpRequest::ZIzavHumanRsrc::ZIzavHRAgentProvisionPercentageResponse> mProvisionPercentage;
};
}  // namespace ZIzavScoutProvisionPercentage

// The club's agent, and those who could take his place.
namespace ZModAgentContract {
enum class TabIndex {
    GB,     // agents who are paid with CP
    NOMAL,  // agents who are paid with money
};
struct Builder : Page<"ZModAgentContract"> {
    TabIndex mInitTabIndex = TabIndex::GB;
    int mContentListTab = 0;  // the tab that was last open in the line-up of the current agent
    Ref<ListPlace> mLineupScrollPosSnapshots[2] = {New<ListPlace>(), New<ListPlace>()};  // one for each tab
    Ref<Open::Builder> mBackContentList;  // the window that was left for a player's detail
};
}  // namespace ZModAgentContract

// The user compares the club's agent with a new one, and signs the new one.
namespace ZIzavAgentConfirm {
struct Builder : Page<"ZIzavAgentConfirm"> {
    Ref<HttpRequest::SSvZMAgentInfo> mBeforeBaseDate, mAfterBaseDate;  // the present agent, and the one to sign
    Ref<Open::Builder> mBackContentList;                               // the window that was left for a player's detail
};
}  // namespace ZIzavAgentConfirm

// The hub of staff and scouts. With a redirect it only passes the user on.
namespace ZizavHumanResourceTop {
enum class RedirectScene { None, ScoutList, AgentList };
struct Builder : Page<"ZizavHumanResourceTop"> {
    int mTotalSalary = 0;
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace ZizavHumanResourceTop

// ---- Players whom one career borrows from the other. Only these screens are in the main career, too

// The slots for borrowed players.
namespace ZIzavTeamPlayerSlot {
struct Builder : Page<"ZIzavTeamPlayerSlot"> {
    Ref<ZIzavHumanResource::TeamPlayerSlotModel> mModel;
    Ref<ScrollPosSnapshot> mPlace = New<ScrollPosSnapshot>();
};
}  // namespace ZIzavTeamPlayerSlot

// The players of the other career, one of whom the user borrows for a slot.
namespace ZIzavPlayerRental {
struct Builder : Page<"ZIzavPlayerRental"> {
    Ref<ZIzavHumanResource::TeamPlayerSlotModel> mModel;
    int mSelectedSlot = 0;  // the number of the slot to which the chosen player comes
    Ref<PlayersPlace> mPlace = New<PlayersPlace>();
};
}  // namespace ZIzavPlayerRental

// The user borrows this player, looks at his details, or closes the window.
namespace ThreeButtonDialog {
struct Builder : Overlay<"ThreeButtonDialog"> {
    Ref<AthleteDevelopmentTop2pt2::Builder> mDetailBuilder;
    Callback<> mPositiveBtnCb;
};
}  // namespace ThreeButtonDialog

// ---- Tasks

namespace ZIzavMissionList {
enum class TabType {
    Match,  // the tasks against each club
    Total,  // what the medals for those tasks open
};
struct Builder : Page<"ZIzavMissionList"> {
    TabType mSelectTabType = TabType::Match;
    int mSelectTeamId = -1;  // the team whose window is open
    Ref<ListPlace> mPlace = New<ListPlace>();
};
}  // namespace ZIzavMissionList

namespace ZIzavMissionDetail {
struct Builder : Overlay<"ZIzavMissionDetail"> {
    Ref<HttpRequest::SSvZMMatchMissionInfo> mSSvZMMatchMissionInfo;
    Ref<ZIzavMissionModel> mZIzavMissionModel;
};
}  // namespace ZIzavMissionDetail

namespace ZIzavPrizeDetail {
struct Builder : Overlay<"ZIzavPrizeDetail"> {
    int mType = 0, mId = 0;  // those of the prize
};
}  // namespace ZIzavPrizeDetail

// ---- The year's end: who must go, and which clubs move up and down

namespace ZIzavYearEndPlayerRelease {
enum class Operation {
    Annual,   // the user pays the salaries of the year
    Release,  // the user lets players go
};
struct Builder : Page<"ZIzavYearEndPlayerRelease"> {
    int mShieldDispMode = 2;  // a PlayerDetailShield::DisplayMode: MixMode
    Operation mOperation = Operation::Annual;
    Array<int64_t> mDObjsSelOrder = Array<int64_t>(0);  // the players who are chosen, in that order
    Ref<ListPlace> mScrollerSnapshot = New<ListPlace>();
};
}  // namespace ZIzavYearEndPlayerRelease

namespace ZIzavSellConfirm {
struct Builder : Overlay<"ZIzavSellConfirm"> {
    PlayerDetails mPlayerList;
    Array<Ref<HttpRequest::SSvZMPlayerSellPrice>> mSellPrice;
    bool mIsSalePlayer = true;  // they are sold during the season, and not released at its end
    // Shows the user this message, and takes over the server's reply. Then the window closes.
    Callback<const String&, const Ref<wire::Record>&> mOnSold;
};
}  // namespace ZIzavSellConfirm

namespace LiftUpDownResult {
struct Builder : Page<"LiftUpDownResult"> {
    Ref<HttpRequest::TeamInfo::TeamInfoLastYearResultFromDramaResponse> mReviewYearModel;
};
}  // namespace LiftUpDownResult

}  // namespace Palvo::Scenes
