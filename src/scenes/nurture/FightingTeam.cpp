// The opponents of a training match, and what can be won against them.
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "model/open/Match.h"
#include "scenes/nurture/Missions.h"
#include "scenes/nurture/Run.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchRewardList.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::StarChallenge::TrainingMatch::FightingTeam {
namespace {

// Shows the opponents of the next match with the points, missions and prizes that it offers.
// Load() asks the server for them and keeps the reply, Show() fills the view from it, and the Next
// button reads it once more to choose the kind of match. Auto-progress taps that same button, so
// both ways start the match through one handler.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::FightTeamInfo, mFightTeamInfo);
    ELEMENT(PointsWon, mPoints);
    ELEMENT(Shared::MatchRewardStage, mMatchRewardList);
    ELEMENT(MissionLabelsView, mMissionLabels);
    ELEMENT(Button, mNextBtn, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadBackgroundAndMusic(*this);
        AddJob(EventNurtureCellNormalMatchTopRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    // Runs on the kept reply, so the job of Load() must have stored it before.
    void Show() override {
        // Should the server tell nothing of the match, it can still begin.
        auto info = mResponseCache->match_info ? mResponseCache->match_info : New<SSvEventNurtureCellMatchInfo>();
        mView->mFightTeamInfo->Show({.mTitle = info->team_name,
            .mDescription = info->team_description,
            .mEmblemId = info->emblem_country_id,
            .mEmblemNationFlg = info->emblem_country_type == GameDef::TEAM_SYMBOL_TYPE_FLAG,
            .mTacticsId = info->tactics_id,
            .mTeamGradeScore = info->npc_team_score});

        mView->mPoints->Show(T("event_starchallenge_match_win_pt_title"), info->win_point);
        mView->mMissionLabels->Show(T("event_starchallenge_match_mission_title"), mResponseCache->task_list);
        mView->mMatchRewardList->SetTitle(T("event_starchallenge_match_info_item_title"));
        mView->mMatchRewardList->Show(info->match_prize_list);

        mView->mNextBtn->onClick = bind(this, [this] {
            auto match = New<MatchTop::Builder>();
            match->mGameEvent = GameEvent::Star;
            // Only the value 1 makes the match a special one; any other value starts a training
            // match.
            match->mSceneMode = mResponseCache->is_special == 1 ? Shared::Match::SceneMode::StarSpecialMatch
                                                                : Shared::Match::SceneMode::StarTrainingMatch;
            match->ChangeScene();
        });
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mNextBtn); }

    // Set by the job in Load(). Show() and the handler of the Next button use it without a null
    // check.
    Ref<EventNurtureCellNormalMatchTopResponse> mResponseCache;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_fighting_team", .top = Header::StarChallenge, .footer = false, .players = true,
    .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::TrainingMatch::FightingTeam
