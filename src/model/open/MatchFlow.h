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
struct SSvZMMatchMissionInfo;
namespace Common { struct SSvSponserBase; }
namespace Event { struct SSvEventLeagueRanking; }
namespace Match { struct MatchCoachingSetResponse; struct MatchLeagueListResponse; struct SSvLeagueInfo; }
namespace ZIzavMatch { struct SSvZMLeagueInfo; }
}  // namespace Palvo::HttpRequest

// From the fixture to the result.
namespace Palvo::Scenes {

namespace MatchTop {

// A match on its way: each screen hands it on to the next.
struct MatchRepeatPackage : Object {
    enum Type { NotChosen, Full, Digest, Flat };     // how it is watched

    Ref<MatchTopModel> mModel;                       // none in the tutorial
    Ref<MatchResultModel> mResultModel;              // once the result is known
    int mActiveDeckNo = 1, mMatchType = NotChosen;
    bool mIsSkip = false;                            // nobody watches it
    bool mCanRematch = false;
    int mEventId = -1, mDivision = -1, mGroupIdx = -1;                // between people

    int m_category = 0, m_arena_id = -1;             // as the server filed it
    int64_t m_log_uid = 0;
};

template <Palvo::Open::Id id>
struct MatchPage : Page<id> { Ref<MatchRepeatPackage> mMatch = New<MatchRepeatPackage>(); };

namespace FeatureActivationListDialog {
struct Builder : Overlay<"MatchTop.FeatureActivationListDialog"> { Ref<HttpRequest::SSvMatchTeam> mMatchTeam; };
}

}  // namespace MatchTop

// What the team is told before it, and what comes of that.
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
    Callback<> mToMatchCb;
};
}  // namespace InstructionEffect

// Of the second mode: what the opponents ask for.
namespace ZIzavMissionInfo {
struct Builder : Overlay<"ZIzavMissionInfo"> {
    Ref<HttpRequest::SSvMatchTeam> mSSvMatchTeam;
    Ref<HttpRequest::SSvZMMatchMissionInfo> mSSvZMMatchMissionInfo;
    bool mUseAnim = false, mFlg_NextBtn = false;     // some are new; it leads on
    Callback<> mOnCloseClickedCb;
};
}  // namespace ZIzavMissionInfo

// ---- The match

namespace FootballMatch { struct Builder : MatchTop::MatchPage<"FootballMatch"> { bool goal_replay = false; }; }
namespace FootballMatch2D { using Builder = MatchTop::MatchPage<"FootballMatch2D">; }

// ---- Its settings

namespace MatchSetting { struct Builder : Overlay<"MatchSetting"> { Callback<> mSetMatchSettingCb; }; }

// Leads on to all that makes a team.
namespace DetailSetting {
enum class SettingMenu { Tactics, Formation, Role, Keyman, PositionEdit, GamePlan, HeadCoach, UniformNumber };
struct Builder : Overlay<"DetailSetting"> {
    Ref<OrganizationModel> mModel;
    Callback<SettingMenu> mBtnClick;                 // it stays open
    bool mCanChangemanager = true;
};
}  // namespace DetailSetting

// ---- Beside the result

namespace MatchResultRanking { struct Builder : Page<"MatchResultRanking"> { Ref<MatchResultModel> mResultModel; }; }
namespace MatchResultCommentarySummary {
struct Builder : Page<"MatchResultCommentarySummary"> {
    Ref<MatchResultModel> mModel;
    String match_title_text;
};
}  // namespace MatchResultCommentarySummary
namespace MatchResultChampionship {
struct Builder : Overlay<"MatchResultChampionship"> {
    Callback<> m_end_animation_action;
    String m_match_info, m_team_info;
    int m_team_color = 0, m_team_emblem_id = 0;
    Shared::Match::SceneMode m_match_scenemode = Shared::Match::SceneMode::Normal;
};
}  // namespace MatchResultChampionship

// The whole competition around a match, before or after it.
namespace MatchOverallInfo {
struct Builder : Page<"MatchOverallInfo"> {
    Ref<MatchTopModel> mTopModel;                    // one of them
    Ref<MatchResultModel> mResultModel;
    int mSetPrevID = -1, mActiveDeckId = -1;         // what has been chosen before the match, for the way back
};
}  // namespace MatchOverallInfo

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
    Ref<HttpRequest::Match::MatchLeagueListResponse> mCachedLeagueResponse;      // that has a guide for the first time
    Ref<HttpRequest::Match::SSvLeagueInfo> mSelectedLeagueInfo;
    Ref<HttpRequest::ZIzavMatch::SSvZMLeagueInfo> mSelectedZMLeagueInfo;         // in the second mode
};
}  // namespace SponsorSelect
namespace SponsorSelectDetail {
struct Builder : Overlay<"SponsorSelectDetail"> {
    int mLeagueID = 0;
    Ref<HttpRequest::Common::SSvSponserBase> mSponsporBase;
};
}  // namespace SponsorSelectDetail

}  // namespace Palvo::Scenes
