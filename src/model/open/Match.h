#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "model/SceneMode.h"
#include "model/open/Page.h"

namespace Palvo {
class MatchResultModel;
class MatchTopModel;
class OrganizationModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvMatchTeam;
struct SSvPrizeDialogCell;
struct SSvSkitRanking;
struct SSvZMMatchMissionInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvEventMenu;
struct SSvSponserBase;
}  // namespace Palvo::HttpRequest::Common
namespace Palvo::HttpRequest::Event {
struct SSvEventLeagueRanking;
}  // namespace Palvo::HttpRequest::Event
namespace Palvo::HttpRequest::Match {
struct MatchCoachingSetResponse;
struct MatchLeagueListResponse;
struct SSvCupInfo;
struct SSvLeagueInfo;
}  // namespace Palvo::HttpRequest::Match
namespace Palvo::HttpRequest::ZIzavMatch {
struct SSvZMLeagueInfo;
}  // namespace Palvo::HttpRequest::ZIzavMatch

// Matches, and what comes of them.
namespace Palvo::Scenes {

using MatchTop::GameEvent;

// A page that is about matches of one kind.
template <Palvo::Open::Id id>
struct FixturePage : Page<id> {
    GameEvent mGameEvent = GameEvent::None;
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
};

// The page before a match, from which it is played.
namespace MatchTop {
struct Builder : FixturePage<"MatchTop"> {
    const char* sceneId() const override;                 // leads to a story first, when one is due in a season
    int mSelectedInstructionID = -1, mActiveDeckId = -1;  // -1: as the server has them
    bool mBackDirectHome = false;                         // the way back leads to the home screen
    bool mCanBack = true;
    // For a match of an event.
    int AreaID = 0, StageID = 0;  // its place in a tower
    int StageNo = 0;              // its place in a trial tower
    int ArenaID = 0;              // the arena against the computer
    Ref<HttpRequest::Common::SSvEventMenu> SSvEventMenu;
};
}  // namespace MatchTop

// The user says what stops the league while it goes on by itself, and which cups it enters.
namespace AutoSetting {
struct Builder : Overlay<"AutoSetting"> {
    Array<Ref<HttpRequest::Match::SSvCupInfo>> mCupInfoList;
    Callback<> mButtonOk;
};
}  // namespace AutoSetting

// How the club has ended a competition, as a story tells it.
namespace MatchConfirmResult {
struct Builder : Overlay<"MatchConfirmResult"> {
    Ref<HttpRequest::SSvSkitRanking> mSkitRanking;
};
}  // namespace MatchConfirmResult

// Hands over prizes, and says what they are for.
namespace MatchDialog {
enum class GetTxtID {
    PT_MAX,          // the points of an arena have filled the gauge
    CLEAR,           // the first win in an arena
    STEP,            // the points have reached a mark on the gauge
    SUPPORT,         // the club that the user has backed in the championship has won
    STAR_CHALLENGE,  // mTitle and mInfo say it
    CHAMPION_ROAD,   // the first win on a stage of the trial tower
};
struct Builder : Overlay<"MatchDialog"> {
    int mBasePt = 0;  // how many points have been reached
    GetTxtID mDialobType = GetTxtID::PT_MAX;
    Array<Ref<HttpRequest::SSvPrizeDialogCell>> mItemList;
    String mTitle, mInfo;  // the words of a window of the star challenge
    Callback<> mOnClose;   // called once the window has gone
};
}  // namespace MatchDialog

// The screens of a match, from the fixture to the result.
namespace MatchTop {

// A match on its way: each screen hands it on to the next.
struct MatchRepeatPackage : Object {
    enum Type { NotChosen, Full, Digest, Flat };  // how it is watched: in 3D, as highlights, or from above

    Ref<MatchTopModel> mModel;           // none in the tutorial
    Ref<MatchResultModel> mResultModel;  // once the result is known
    int mActiveDeckNo = 1, mMatchType = NotChosen;
    bool mIsSkip = false;                               // nobody watches it
    bool mCanRematch = false;                           // the result may offer to play it again
    int mEventId = -1, mDivision = -1, mGroupIdx = -1;  // for a match between users

    int m_category = 0, m_arena_id = -1;  // where the server keeps the replay of the match
    int64_t m_log_uid = 0;
};

template <Palvo::Open::Id id>
struct MatchPage : Page<id> {
    Ref<MatchRepeatPackage> mMatch = New<MatchRepeatPackage>();
};

// The traits of a team that count in this match.
namespace FeatureActivationListDialog {
struct Builder : Overlay<"MatchTop.FeatureActivationListDialog"> {
    Ref<HttpRequest::SSvMatchTeam> mMatchTeam;
};
}  // namespace FeatureActivationListDialog

}  // namespace MatchTop

// What the team is told before a match, and what comes of that.
namespace InstructionSelect {
struct Builder : Overlay<"InstructionSelect"> {
    MatchTop::GameEvent mGameEvent = MatchTop::GameEvent::None;
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    int mSelectedID = 0;
    Callback<int> mSetInstructionCb;
};
}  // namespace InstructionSelect
namespace InstructionEffect {
struct Builder : Overlay<"InstructionEffect"> {
    Ref<HttpRequest::Match::MatchCoachingSetResponse> mResInfo;
    Callback<> mToMatchCb;  // called once the window has closed
};
}  // namespace InstructionEffect

// The tasks against a club, in the second career.
namespace ZIzavMissionInfo {
struct Builder : Overlay<"ZIzavMissionInfo"> {
    Ref<HttpRequest::SSvMatchTeam> mSSvMatchTeam;
    Ref<HttpRequest::SSvZMMatchMissionInfo> mSSvZMMatchMissionInfo;
    bool mUseAnim = false;      // shows which tasks are newly done
    bool mFlg_NextBtn = false;  // the window has a button that leads on
    Callback<> mOnCloseClickedCb;
};
}  // namespace ZIzavMissionInfo

// ---- The match

namespace FootballMatch {
struct Builder : MatchTop::MatchPage<"FootballMatch"> {
    bool goal_replay = false;  // watched again from the result, as a digest
    bool use_cache = false;    // the replay that was fetched last belongs to this match
    // Switches for developers.
    bool force_on_gui = false;      // shows the developers' overlay
    bool force_dbg_draw = false;    // draws markers on the pitch
    bool force_skip_scene = false;  // leaves out the staged scenes
    bool force_pitch_only = false;  // leaves out the stands
    int skip_step = -1;             // the match begins after this step of its replay
};
}  // namespace FootballMatch
namespace FootballMatch2D {
struct Builder : MatchTop::MatchPage<"FootballMatch2D"> {
    bool use_cache = false;
    // The match goes on where the user left it in 3D.
    bool from_3d_match = false;
    int skip_step = -1;  // the last step that he has seen there
    float bgm_volume = 0;
};
}  // namespace FootballMatch2D

// ---- What can be set before a match

namespace MatchSetting {
struct Builder : Overlay<"MatchSetting"> {
    Callback<> mSetMatchSettingCb;
};
}  // namespace MatchSetting

// A menu of all that makes a team.
namespace DetailSetting {
enum class SettingMenu { Tactics, Formation, Role, Keyman, PositionEdit, GamePlan, HeadCoach, UniformNumber };
struct Builder : Overlay<"DetailSetting"> {
    Ref<OrganizationModel> mModel;
    Callback<SettingMenu> mBtnClick;  // called with each choice, while the window stays open
    bool mCanChangemanager = true;
};
}  // namespace DetailSetting

// ---- Beside the result

namespace MatchResultRanking {
struct Builder : Page<"MatchResultRanking"> {
    Ref<MatchResultModel> mResultModel;
};
}  // namespace MatchResultRanking
namespace MatchResultCommentarySummary {
struct Builder : Page<"MatchResultCommentarySummary"> {
    Ref<MatchResultModel> mModel;
    String match_title_text;
};
}  // namespace MatchResultCommentarySummary
// The club has won a competition.
namespace MatchResultChampionship {
struct Builder : Overlay<"MatchResultChampionship"> {
    Callback<> m_end_animation_action;  // called when the winners have been celebrated
    String m_match_info, m_team_info;
    int m_team_color = 0, m_team_emblem_id = 0;
    Shared::Match::SceneMode m_match_scenemode = Shared::Match::SceneMode::Normal;
};
}  // namespace MatchResultChampionship

// The whole competition around a match, before or after it.
namespace MatchOverallInfo {
struct Builder : Page<"MatchOverallInfo"> {
    Ref<MatchTopModel> mTopModel;  // before the match mTopModel is set, after it mResultModel
    Ref<MatchResultModel> mResultModel;
    // What the user has chosen before the match, for when he comes back.
    int mSetPrevID = -1;  // the instruction to the team
    int mActiveDeckId = -1;
};
}  // namespace MatchOverallInfo

// The ranking of a league in an event, and what its places bring.
namespace MatchLeagueRankingInfo {
enum class Tab { Reward, Ranking };
struct Builder : Page<"MatchLeagueRankingInfo"> {
    Tab mTab = Tab::Reward;
    Ref<HttpRequest::Event::SSvEventLeagueRanking> mData;
};
}  // namespace MatchLeagueRankingInfo

// ---- The way into a league

namespace SponsorSelect {
struct Builder : Page<"SponsorSelect"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    int mLeagueID = 0;
    Ref<HttpRequest::Match::MatchLeagueListResponse> mCachedLeagueResponse;  // holds the guide for a first visit
    Ref<HttpRequest::Match::SSvLeagueInfo> mSelectedLeagueInfo;
    Ref<HttpRequest::ZIzavMatch::SSvZMLeagueInfo> mSelectedZMLeagueInfo;  // the league in the second career
};
}  // namespace SponsorSelect
namespace SponsorSelectDetail {
struct Builder : Overlay<"SponsorSelectDetail"> {
    int mLeagueID = 0;
    Ref<HttpRequest::Common::SSvSponserBase> mSponsporBase;
};
}  // namespace SponsorSelectDetail

// A screen that tells a part of what a match has brought. `MatchUtil::ChangeNextScene` knows which one follows.
template <Palvo::Open::Id id>
struct ResultPage : Page<id> {
    Ref<MatchResultModel> mModel;
};

// The first screen after a match, which asks the server for the result.
template <Palvo::Open::Id id>
struct OutcomePage : MatchTop::MatchPage<id> {
    bool mJingleEnable = true;  // off once it has been heard
};
namespace MatchResult {
using Builder = OutcomePage<"MatchResult">;
}
namespace PvPMatchResult {
using Builder = OutcomePage<"PvPMatchResult">;
}
namespace MatchDetail {
using Builder = ResultPage<"MatchDetail">;
}
namespace MatchExp {
struct Builder : ResultPage<"MatchExp"> {
    bool isReturnFromOtherScene = false;  // the user comes back from a player's page
    int64_t mLastSelectPlayer = 0;        // the unique id of that player
    int mPenaltiesTold = 0;               // of how many cards and injuries he has been told already
};
}  // namespace MatchExp
namespace SpMatchNationalExp {
using Builder = ResultPage<"SpMatchNationalExp">;
}
namespace MatchReward {
using Builder = ResultPage<"MatchReward">;
}
namespace MatchPoint {
using Builder = ResultPage<"MatchPoint">;
}

namespace PvPReward {
using Builder = ResultPage<"PvPReward">;
}
namespace MatchPvP::TROVEX::Reward {
using Builder = ResultPage<"MatchPvP.TROVEX.Reward">;
}
namespace EventTower::MatchReward {
using Builder = ResultPage<"EventTower.MatchReward">;
}
namespace EventCCT::MatchResult {
struct Builder : OutcomePage<"EventCCT.MatchResult"> {
    bool mShowMatchDialog = false;  // becomes true when the window about the match closes
    bool mItemGet = false;          // becomes true when the window about the prizes closes
};
}  // namespace EventCCT::MatchResult

namespace StarChallenge {
namespace MatchReward {
using Builder = ResultPage<"StarChallenge.MatchReward">;
}
namespace NationalMatch::Result {
using Builder = ResultPage<"StarChallenge.NationalMatch.Result">;
}
namespace TrainingMatch::SpecialBonus {
using Builder = ResultPage<"StarChallenge.TrainingMatch.SpecialBonus">;
}
namespace ChallengeMatch::SpecialBonus {
using Builder = ResultPage<"StarChallenge.ChallengeMatch.SpecialBonus">;
}
}  // namespace StarChallenge

}  // namespace Palvo::Scenes
