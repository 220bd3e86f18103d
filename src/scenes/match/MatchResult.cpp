// The result, the first screen after a match. Next leads through the screens that tell what else the match has brought, Skip past
// most of them.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/MatchModel.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/NpcArena.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "framework/scene/Manager.h"
#include "match/MatchModeExec.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "model/open/NpcArena.h"
#include "scenes/match/ResultFlow.h"
#include "scenes/match/ResultPanels.h"
#include "shell/Guide.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Panel.h"
#include "shell/auto/Rewards.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/MatchBg.h"

namespace Palvo::Scenes::MatchResult {
namespace {

using namespace HttpRequest;
using AutoScheduling::AutoStatus;
using PALVO::Server::Define::GameDef;
using enum SceneMode;

struct View : DaskExtensions::ViewBase {
    ELEMENT(ResultStage, mStage, top);
    ELEMENT(ManOftheMatch, mMOM, body);
    ELEMENT(ResultHistory, mHistory, body);
    ELEMENT(Button, mReplayBtn, text("league_result_goal_replay"), bottom, span(.25f));
    ELEMENT(Button, mCommentaryBtn, text("league_result_report"), bottom, span(.25f));
    ELEMENT(Button, mMatchInfoBtn, bottom, span(.25f));
    ELEMENT(Button, mRankingBtn, text("league_result_ranking"), bottom, span(.25f));
    ELEMENT(RematchBtn, mRematch, bottom);
    ELEMENT(Button, mSkipBtn, text("drama_skip"), bottom, span(.4f));
    ELEMENT(Button, mNextBtnPi, text("league_result_next"), bottom, span(.6f), filled);
};

class Scene : public Screen<Builder, View> {
    // ---- The result is asked for once: whoever comes back from another page has it already.

    void Load() override {
        mMatch = mBuilder->mMatch;
        AddJobLoadSe(AbName::SE::MatchResult);

        // Each rematch leads here anew, which must not lengthen the way back.
        Util::SceneStack::AggregationLoop(Builder::kSceneId);
        Util::SceneStack::AggregationLoop(MatchDetail::Builder::kSceneId);

        if (mMatch->mResultModel) {
            mBuilder->mJingleEnable = false;  // whoever has watched the goals again comes back with a new builder
            return LoadBackgroundAndMusic();
        }

        const MatchTopModel& played = *mMatch->mModel;
        MatchCallData fields;
        fields.league_year = played.leagueYear;
        fields.league_sche_idx = played.leagueScheduleIdx;
        fields.cup_uid = played.cupUniqId;
        fields.round_idx = played.cupRoundIdx;
        fields.match_idx = played.matchIdx;
        fields.stage_id = played.TE_StageId;
        fields.stage_no = played.TrialTowerStageNo;
        fields.arena_id = mMatch->m_arena_id;

        auto& competition = MatchTop::CompetitionOf(played.sceneMode, played.gameEvent);
        AddJob(MatchTop::Send(competition.result, fields), [this](auto reply) { SetResponse(reply); });
    }

    void SetResponse(const Ref<RORUR::Http::Response>& reply) {
        TakeResult(*mMatch, reply);
        LoadBackgroundAndMusic();
    }

    void LoadBackgroundAndMusic() {
        SetSceneBG(AbName::Match::Bg(model().sceneMode, model().gameEvent, model().bgName));
        AddJob(music() + ".cue");
        AddJob(music() + ".wave");
    }

    String music() const {
        return IsStarChallenge(model().sceneMode) ? String("bgm_star_challenge") : AbName::BGM::MainFromClubHouse();
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override { SetHeader(settings, mMatch->mModel->gameEvent); }

    MatchResultModel& model() const { return *mMatch->mResultModel; }

    // ---- What is seen

    void Show() override {
        bool isFirst = std::exchange(mBuilder->mJingleEnable, false);
        bool announcesOutcome = isFirst && !showsTrophy();  // the trophy says it, too
        mView->mStage->Show(model(), announcesOutcome);
        mView->mMOM->Set(model());
        mView->mHistory->Show(model().historyList, goalReplay());
        ShowButtons();

        if (isFirst) Celebrate();
        PlayBgmAfter(isFirst ? kJingleTime : 0, music());

        if (AutoScheduling::GetAutoStatus() == AutoStatus::EVENT_MATCH) {
            int feverMatchesLeft = model().IsNpcArenaEventFever() ? model().NpcArena_FeverInfo->fever_match_cnt : 0;
            AutoScheduling::Panel::UpdateFeverMode(feverMatchesLeft);
        }

        // Only the league explains its result.
        auto guide = model().GetGameGuilde(Builder::kSceneId);
        if (!guide || model().gameEvent != GameEvent::League) return;
        model().ClearGameGuilde(Builder::kSceneId);
        mView->StartRoutine(PlayGuide(guide));
    }

    bool isLeagueOf(SceneMode career) const { return model().gameEvent == GameEvent::League && model().sceneMode == career; }

    bool isInfoLocked() const { return isLeagueOf(SceneMode::Normal) && Context::IsLock(GameDef::MENU_LOCK_TYPE_LEAGUE_INFO); }

    bool isRankingLocked() const {
        if (isLeagueOf(SceneMode::Normal)) return Context::IsLock(GameDef::MENU_LOCK_TYPE_LEAGUE_RANKING);
        return !isLeagueOf(DEvazad);  // only leagues have a ranking
    }

    Callback<> goalReplay() const {
        return unbound([match = mMatch] { ReplayGoals(match); });
    }

    void ShowButtons() {
        mView->mReplayBtn->onClick = goalReplay();
        mView->mCommentaryBtn->SetActive(!MatchConnection::s_commentaries.empty());
        mView->mCommentaryBtn->onClick = bind(this, [this] { mView->StartRoutine(NavigateToCommentarySummary(mMatch)); });

        bool isLeague = model().gameEvent == GameEvent::League;
        bool hasStandings = HasInfo(model().sceneMode);  // a table or a bracket
        mView->mMatchInfoBtn->SetText(T(isLeague ? "league_result_league_info" : "league_result_competition_info"));
        mView->mMatchInfoBtn->SetActive(hasStandings);
        mView->mMatchInfoBtn->SetInteractable(!isInfoLocked());
        mView->mMatchInfoBtn->onClick = bind(this, [this] { OpenWithResult<MatchOverallInfo::Builder>(); });
        mView->mRankingBtn->SetActive(hasStandings);
        mView->mRankingBtn->SetInteractable(!isRankingLocked());
        mView->mRankingBtn->onClick = bind(this, [this] { OpenWithResult<MatchResultRanking::Builder>(); });

        mView->mRematch->Set(mMatch->mResultModel, mMatch->mCanRematch);
        mView->mSkipBtn->onClick = bind(this, [this] { Skip(*this, mMatch->mResultModel); });
        mView->mNextBtnPi->onClick = bind(this, &Scene::NextBtnClick);
    }

    // ---- How it is celebrated, the first time

    void Celebrate() {
        if (showsTrophy()) return PlayChampionEffect();
        if (hasSpecialMatchCome()) AnnounceSpecialMatch();
    }

    // A champion is shown the trophy here, unless he has seen it while he watched the match, or a guide is due.
    bool showsTrophy() const { return model().winChampionShip && mMatch->mIsSkip && !model().HasGameGuide(Builder::kSceneId); }

    bool hasSpecialMatchCome() const { return model().NpcArena_FeverInfo && model().NpcArena_FeverInfo->is_switched_spmatch; }

    // Whoever lets the matches repeat themselves may want to play this one himself.
    void AnnounceSpecialMatch() {
        mIsAnnouncing = true;
        auto fanfare = New<Scenes::NpcArena::SPMatchAnim::Builder>();
        fanfare->mCloseCb = bind(this, [this] {
            using namespace AutoScheduling;
            mIsAnnouncing = false;
            bool stops = Get(AutoStatus::EVENT_MATCH, Option::StopSpecial);  // the user's choice for such runs
            if (stops) OnTerminateRequest(REASON::OCCURED_SPECIAL);
        });
        fanfare->AddScene();
    }

    void PlayChampionEffect() {
        auto& match = model();
        auto& own = match.teamInfoHome->is_own == 1 ? match.teamInfoHome : match.teamInfoAway;
        auto trophy = New<MatchResultChampionship::Builder>();
        trophy->m_match_info = Shared::MatchUtil::GetMatchOnlyName(
            {match.sceneMode, match.gameEvent, match.leagueId, match.leagueScheduleIdx, match.cupId});
        trophy->m_team_info = own->name;
        trophy->m_team_color = own->team_color;
        trophy->m_team_emblem_id = own->emblem_country_id;
        trophy->m_match_scenemode = match.sceneMode;
        trophy->AddScene();
        mView->mStage->PlayJingle(Won);
    }

    // ---- Where it leads

    template <class PageBuilder>
    void OpenWithResult() {
        auto page = New<PageBuilder>();
        page->mResultModel = mMatch->mResultModel;
        page->ChangeScene();
    }

    void NextBtnClick() {
        // Goals and commentary can't be seen again from the next screens.
        MatchConnection::ClearCacheOnly();  // forgets the replay
        MatchConnection::s_commentaries = nullptr;

        // In the main career, the gear that was won is shown before the next screen.
        Callback<> goOn = bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mMatch->mResultModel); });
        if (GameMode::isMainCareer()) return ShowWears(mMatch->mResultModel, goOn);

        // In the second career, the tasks that this match has fulfilled are shown instead.
        auto& missions = model().mission;
        bool hasNews = missions && missions->mission_list.find([](auto& mission) { return mission->new_flg == 1; });
        if (!hasNews) return goOn();
        auto news = New<ZIzavMissionInfo::Builder>();
        news->mSSvMatchTeam = model().teamInfoHome->is_own == 1 ? model().teamInfoAway : model().teamInfoHome;
        news->mSSvZMMatchMissionInfo = missions;
        news->mUseAnim = true;
        news->mFlg_NextBtn = true;
        news->mOnCloseClickedCb = goOn;
        news->AddScene();
    }

    // ---- Played by itself

    // The button that a run taps, to come to its next match soon.
    Button* NextBtnGo() const {
        using enum AutoStatus;
        AutoStatus run = AutoScheduling::GetAutoStatus();
        switch (run) {
            case KLD_LEAGUE:
            case EVENT_STAR: return mView->mSkipBtn;
            case EVENT_MATCH:
            case EVENT_DAILY_MATCH:
            case TOWER_REPEAT:
            case TRIAL_TOWER_REPEAT: return mView->mRematch->mRematchBtn;
            case TOWER_PROGRESS:
            case TRIAL_TOWER_PROGRESS: {
                // Skip leads to the page of the rewards. There, a run goes on after a victory, and otherwise ends. If the user doesn't
                // want it to end, a match that wasn't won is played again.
                bool stopsAfterDefeat = AutoScheduling::Get(run, AutoScheduling::Option::StopProgress);
                bool playsAgain = model().matchResult != Won && !stopsAfterDefeat;
                return playsAgain ? mView->mRematch->mRematchBtn : mView->mSkipBtn;
            }
            default: return mView->mNextBtnPi;  // the matches of other runs have result screens of their own
        }
    }

    Routine CoAutoScheduling() override {
        co_await until([this] { return !mIsAnnouncing; });
        co_await AutoScheduling::Tap(NextBtnGo());
    }

    bool mIsAnnouncing = false;  // whether the fanfare for a special match lies over the result
    Ref<MatchTop::MatchRepeatPackage> mMatch;
};

SCREEN("Prefabs/Match/match_result", .footer = false, .menu = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchResult
