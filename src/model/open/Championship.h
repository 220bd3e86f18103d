#pragma once

#include "engine/Array.h"
#include "engine/Geometry.h"
#include "model/open/Page.h"

namespace Palvo {
struct TROVEXModel;
}
namespace Palvo::HttpRequest {
struct PvPCSFinalVoteInfo;
struct SSvMatchJoinTeam;
struct SSvPrize;
struct SSvPvPCSDivisionInfo;
struct SSvPvPCSEntryDivisionInfo;
struct SSvPvPCSInfo;
struct SSvPvPCSLimitOverInfo;
struct SSvSkitPvPCSFinalVoteResult;
struct SSvSkitPvPCSInfo;
namespace PvPChampionship {
struct SSvPvpTournamentDivInfo;
}
}  // namespace Palvo::HttpRequest

// The championship.
namespace Palvo::Scenes::MatchPvP::TROVEX {

// The sections of a championship, by their numbers in requests. The entry comes first, and the play-off before the final.
enum SectionType { QualifyPre = 1, QualifyLast, Final, EntryPeriod, Playoff };
template <Palvo::Open::Id id>
struct SectionPage : Page<id> {
    int mEventId = -1, mSectionType = -1;  // whoever opens the page sets both
    bool mSkipTROVEX = false;              // opens the bracket of the final at once
};
namespace Top {
using Builder = SectionPage<"MatchPvP.TROVEX.Top">;
}
namespace ExtendTop {
using Builder = SectionPage<"MatchPvP.TROVEX.ExtendTop">;
}

// A window about one of the two championships.
template <Palvo::Open::Id id>
struct Window : Overlay<id> {
    bool mIsTrovexExtend = false;  // the second one, whose pages are called Extend…
    Ref<HttpRequest::SSvPvPCSInfo> mTrovexInfo;
};

// ---- Divisions and their limits

struct SquadValue {
    Array<int> mEvaluateGraph;  // none: no radar
    int mTeamPower = 0;
    int mGraphType = 0;      // the scale of the radar
    Array<int> mRaisedAxes;  // 1 for each axis that a buff raises
};

namespace Entry::DivisionSelectDialog {
struct Builder : Window<"MatchPvP.TROVEX.Entry.DivisionSelectDialog"> {
    // Called once the window has closed:
    Callback<> mChangeTabCb;  // leads to another tab, if the user had no division before
    Callback<> mRefreshCb;    // asks the server again, if he has entered one now
};
}  // namespace Entry::DivisionSelectDialog
namespace Entry::ConfirmDialog {
struct Builder : Window<"MatchPvP.TROVEX.Entry.ConfirmDialog"> {
    Ref<HttpRequest::SSvPvPCSEntryDivisionInfo> mEntryDivisionInfo;
    Callback<> mRefreshCb;  // closes the choice of divisions below this window, and asks the server again
};
}  // namespace Entry::ConfirmDialog
namespace Entry::ResultDialog {
struct Builder : Window<"MatchPvP.TROVEX.Entry.ResultDialog"> {};
}  // namespace Entry::ResultDialog

// Why a deck may not play in a division: it exceeds the limits.
namespace LimitOverDialog {
struct Builder : Overlay<"MatchPvP.TROVEX.LimitOverDialog"> {
    bool mIsTrovexExtend = false;
    Ref<HttpRequest::SSvPvPCSDivisionInfo> mDivisionInfo;
    Ref<HttpRequest::SSvPvPCSLimitOverInfo> mLimitOverInfo;
    SquadValue mSquad;
};
}  // namespace LimitOverDialog

// ---- Rankings and brackets

// Where a bracket was left.
struct BracketPlace {
    int mInitTab = 0;                         // the part of the bracket that is shown
    Vec2 mTournamentScrollPosCache = {0, 1};  // how far it is scrolled; {0, 1} is its upper left corner
};

namespace OverallInfo {
enum GradeTypes { Qualify_Normal = 1, Qualify_Final, PlayoffT, FinalT };  // …T: a tournament, shown as a bracket
enum class Tab { PlayoffT, FinalT, Reward, Ranking, RankReward };
struct Builder : Page<"MatchPvP.TROVEX.OverallInfo">, BracketPlace {
    Ref<TROVEXModel> mModel;                   // from the top page of a section; tells what to show
    int mType = Qualify_Normal, mEventId = 0;  // without a model, these tell it; mType is one of GradeTypes
    bool mIsTrovexExtend = false;
    bool mIsShowRankingViewForFinalT = false;  // shows the ranking of the qualifying, although that is over
    // The tab that opens, by section: the two qualifiers, and the brackets.
    Tab mInitTabPre = Tab::Ranking, mInitTabLast = Tab::Ranking, mInitTabFinal = Tab::FinalT;
};
}  // namespace OverallInfo

// One team of a bracket.
template <Palvo::Open::Id id>
struct TeamWindow : Window<id> {
    String mDialogTitle;
    String mOpDeckInfo;  // a sentence of the server about the team's deck
    Ref<HttpRequest::SSvMatchJoinTeam> mTeam;
    Ref<HttpRequest::PvPCSFinalVoteInfo> mVoteInfo;
    int mGroupIdx = 0;
    Callback<> mOnClose;
};

// The matches of one group, to vote for or to watch.
template <Palvo::Open::Id id>
struct GroupPage : Page<id>, BracketPlace {
    int mEventId = 0, mGroupIdx = 0;
    Ref<HttpRequest::SSvPvPCSDivisionInfo> mDivisionInfo;
    int mDialogTeamIdx = -1;  // the team whose window was open when the user left; -1 when none was
};

// Support: the user votes for the team that he expects to win the final.
namespace Support::Top {
struct Builder : Page<"MatchPvP.TROVEX.Support.Top"> {
    int mEventId = 0;
};
}  // namespace Support::Top
namespace Support::Tournament {
using Builder = GroupPage<"MatchPvP.TROVEX.Support.Tournament">;
}
namespace Support::TeamDetailDialog {
struct Builder : TeamWindow<"MatchPvP.TROVEX.Support.TeamDetailDialog"> {
    Array<Ref<HttpRequest::SSvPrize>> mPrizes;
    int mIsVoteTerm = 0;     // 1 while votes are taken
    int mIsInvalidVote = 0;  // 1 when this user can't vote here, or has done so
};
}  // namespace Support::TeamDetailDialog

namespace Watch::DivisionSelectDialog {
struct Builder : Window<"MatchPvP.TROVEX.Watch.DivisionSelectDialog"> {
    Array<Ref<HttpRequest::PvPChampionship::SSvPvpTournamentDivInfo>> mTournamentInfos;
};
}  // namespace Watch::DivisionSelectDialog
namespace Watch::TournamentSelectDialog {
struct Builder : Window<"MatchPvP.TROVEX.Watch.TournamentSelectDialog"> {
    Ref<HttpRequest::PvPChampionship::SSvPvpTournamentDivInfo> mTournamentInfo;
};
}  // namespace Watch::TournamentSelectDialog
namespace Watch::Tournament {
enum TabType { Playoff, Final, Max };  // the brackets of these two sections
struct Builder : GroupPage<"MatchPvP.TROVEX.Watch.Tournament"> {
    String mTournamentName;
    int mInitTournamentTab = Max;  // Max opens the one that is being played
    bool mIsTrovexExtend = false;
};
}  // namespace Watch::Tournament
namespace Watch::TeamDetailDialog {
using Builder = TeamWindow<"MatchPvP.TROVEX.Watch.TeamDetailDialog">;
}

// ---- Results, told as stories. In the middle of each, an Effect shows the result in great words.

namespace ResultDrama {
struct Builder : Page<"MatchPvP.TROVEX.ResultDrama"> {
    int mEventId = 0;
    int mOpenAllResult = 0;  // 1: afterwards, all results count as seen
};
}  // namespace ResultDrama
namespace ResultDrama::Effect {
struct Builder : Overlay<"MatchPvP.TROVEX.ResultDrama.Effect"> {
    Ref<HttpRequest::SSvSkitPvPCSInfo> mSkitPvPCSInfo;
};
}  // namespace ResultDrama::Effect

namespace Support::ResultDrama {
struct Builder : Page<"MatchPvP.TROVEX.Support.ResultDrama"> {
    int mEventId = 0;
};
}  // namespace Support::ResultDrama
namespace Support::ResultDrama::Effect {
struct Builder : Overlay<"MatchPvP.TROVEX.Support.ResultDrama.Effect"> {
    Ref<HttpRequest::SSvSkitPvPCSFinalVoteResult> mSkitPvPCSFinalVoteResult;
    Callback<> mNextDialog;  // called once the window has closed, if there are prizes
};
}  // namespace Support::ResultDrama::Effect

}  // namespace Palvo::Scenes::MatchPvP::TROVEX

// For developers: the final of a championship, to take a picture of.
namespace Palvo::Scenes::TournamentViewer {
struct Builder : Page<"TournamentViewer"> {
    int mEventGroupId = 2000251;  // the championship that is shown if the developer names none
};
}  // namespace Palvo::Scenes::TournamentViewer
