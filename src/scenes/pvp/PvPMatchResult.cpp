// The result of a match against another user, or between two others.
#include "api/Follow.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "framework/scene/Manager.h"
#include "match/MatchModeExec.h"
#include "model/Context.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/ResultFlow.h"
#include "scenes/match/ResultPanels.h"
#include "scenes/pvp/Modes.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::PvPMatchResult {
namespace {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

struct View : DaskExtensions::ViewBase {
    ELEMENT(MatchResult::ResultStage, mStage, top);
    ELEMENT(MatchResult::ManOftheMatch, mMOM, body);
    ELEMENT(MatchResult::ResultHistory, mHistory, body);
    ELEMENT(Button, mOpponentDetailBtn, text("league_top_opponant_detail"), bottom, span(.25f));
    ELEMENT(Button, mFollowBtn, text("pvp_match_result_follow"), bottom, span(.25f));
    ELEMENT(Button, mReplayBtn, text("league_result_goal_replay"), bottom, span(.25f));
    ELEMENT(Button, mCommentaryBtn, text("league_result_report"), bottom, span(.25f));
    ELEMENT(Button, mSkipBtn, text("drama_skip"), bottom, span(.4f));
    ELEMENT(Button, mNextBtnPi, text("league_result_next"), bottom, span(.6f), filled);
};

class Scene : public Screen<Builder, View> {
    const Ref<MatchResultModel>& model() const { return mBuilder->mMatch->mResultModel; }
    SceneMode mode() const { return mBuilder->mMatch->mModel->sceneMode; }
    // The cup event has a screen of its own for its results. From there, this one is opened for the details.
    bool isCupDetail() const { return mode() == SceneMode::PvPEventCCT; }
    String music() const { return MatchPvP::MusicOf(mode(), mBuilder->mMatch->mModel->IsTrovexExtend); }

    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = isCupDetail(); }

    void Load() override {
        AddJobLoadSe(AbName::SE::MatchResult);
        // The music begins after the jingle.
        AddJob(music() + ".cue");
        AddJob(music() + ".wave");
        MatchPvP::SetBackground(*this, mode());

        // Whoever comes back, or looks at the details of a cup match, has heard the jingle and has the result already.
        auto& match = *mBuilder->mMatch;
        if (match.mResultModel) {
            mBuilder->mJingleEnable = false;
            return;
        }

        MatchCallData fields;
        fields.event_id = match.mEventId;
        fields.division = match.mDivision;
        fields.group_idx = match.mGroupIdx;
        fields.room_id = match.mModel->roomId;
        fields.match_log_uid = match.m_log_uid;
        // `League` stands for all events: they have the same calls.
        AddJob(MatchTop::Send(MatchTop::CompetitionOf(mode(), GameEvent::League).result, fields),
            [this](auto reply) { SetResponse(reply); });
    }

    void SetResponse(const Ref<RORUR::Http::Response>& reply) {
        MatchResult::TakeResult(*mBuilder->mMatch, reply);
        if (mode() != SceneMode::PvPArena) return;

        auto rings = New<SSvPrize>();
        rings->type = GameDef::PRIZE_TYPE_ITEM;
        rings->id = ItemDef::RING_ARENA;
        rings->num = model()->addRingNum;
        AutoScheduling::AddRewardItems({rings}, AutoScheduling::RewardMatch);
    }

    void Show() override {
        const MatchResultModel& match = *model();
        bool isFirst = std::exchange(mBuilder->mJingleEnable, false);
        mView->mStage->Show(match, isFirst);
        if (isCupDetail()) mView->mStage->mMatchScore->SetActiveRankPanel(false);
        mView->mMOM->Set(match);
        mView->mHistory->Show(match.historyList, isCupDetail() ? Callback<>() : goalReplay());
        ShowButtons();

        PlayBgmAfter(isFirst ? MatchResult::kJingleTime : 0, music());
    }

    Callback<> goalReplay() const {
        return unbound([match = mBuilder->mMatch] { MatchResult::ReplayGoals(match); });
    }

    void ShowButtons() {
        bool isOwnMatch = !isCupDetail() && !IsWatched(mode());
        auto offer = [](Button& button, bool isShown, const Callback<>& onClick) {
            button.SetActive(isShown);
            button.onClick = onClick;
        };
        offer(*mView->mReplayBtn, !isCupDetail(), goalReplay());
        offer(*mView->mCommentaryBtn, !isCupDetail() && !MatchConnection::s_commentaries.empty(),
            bind(this, [this] { mView->StartRoutine(MatchResult::NavigateToCommentarySummary(mBuilder->mMatch)); }));
        offer(*mView->mOpponentDetailBtn, isOwnMatch, bind(this, &Scene::OpponentDetailBtnClick));
        offer(*mView->mFollowBtn, !isCupDetail(), bind(this, &Scene::FollowBtnClick));
        offer(*mView->mSkipBtn, isOwnMatch, bind(this, &Scene::SkipBtnClick));
        offer(*mView->mNextBtnPi, !isCupDetail(), bind(this, &Scene::NextBtnClick));
        mView->mFollowBtn->SetInteractable(model()->followInfo && model()->followInfo->flag_following != 1);
    }

    void OpponentDetailBtnClick() {
        // The server marks the opponent with is_npc, even if he is a user.
        auto& team = model()->teamInfoHome->is_npc == 1 ? model()->teamInfoHome : model()->teamInfoAway;
        MatchPvP::OpponentOf(mode(), *team, model()->teamGraphType)->ChangeScene();
    }

    void FollowBtnClick() {
        AddIndependentJob(Follow::FollowAddRequest::Create(model()->followInfo->friend_code, GameDef::FOLLOW_TYPE_PVP_MATCH),
            [this] {
                model()->followInfo->flag_following = 1;
                ShowButtons();
            },
            {.stays = true});
    }

    // The screen that the match was started from is opened anew, so the way back to it is dropped.
    void NextBtnClick() {
        MatchConnection::ClearCacheOnly();  // forgets the replay
        RORUR::Scene::Manager::Pop();
        Shared::MatchUtil::ChangeNextScene(*this, model());
    }

    // Passes over the other screens of the result. The replay stays until the home screen or the next match drops it.
    void SkipBtnClick() {
        RORUR::Scene::Manager::Pop();
        MatchResult::Skip(*this, model());
    }

    // Only a run of the arena leads through this screen. That of the cup event goes on from the event's own result screen.
    Routine CoAutoScheduling() override {
        if (AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::EVENT_ARENA)
            co_await AutoScheduling::Tap(mView->mSkipBtn);
    }
};

SCREEN("Prefabs/Match/match_result", .footer = false, .menu = false, .canTopUp = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::PvPMatchResult
