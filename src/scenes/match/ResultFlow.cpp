#include "scenes/match/ResultFlow.h"

#include "api/Club.h"
#include "api/MasterWear.h"
#include "api/Match.h"
#include "api/MatchTeam.h"
#include "api/NpcArena.h"
#include "api/Prize.h"
#include "api/Replay.h"
#include "engine/ui/Palette.h"
#include "framework/ConstUrl.h"
#include "match/Commentary.h"
#include "match/MatchModeExec.h"
#include "match/ResultMatchCalculator.h"
#include "model/AutoScheduling.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/ext/Wear.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "model/open/NpcArena.h"
#include "model/open/Tower.h"
#include "model/open/Wear.h"
#include "scenes/match/ResultPanels.h"
#include "shell/Context.h"
#include "shell/Resource.h"
#include "shell/StaminaRecovery.h"
#include "shell/StepFlow.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Rewards.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "widgets/NpcArenaDifficultView.h"

namespace Palvo::Scenes::MatchResult {

using namespace HttpRequest;
using namespace AutoScheduling;
using enum SceneMode;

void SetHeader(Palvo::Scene::ScreenSettings& settings, GameEvent event) {
    bool isStar = event == GameEvent::Star;
    if (isStar) settings.top = Header::StarChallenge;
    settings.canTopUp = isStar;  // its header tops up energy and CP; the usual one doesn't during a result
}

void ShowDifficulty(Scenes::NpcArena::NpcArenaDifficultView& label, const MatchResultModel& match) {
    bool isArena = (match.sceneMode == NpcArenaDaily || match.sceneMode == NpcArenaEvent) && match.npcArenaInfo;
    label.SetActive(isArena);
    if (isArena) label.Show(match.npcArenaInfo->arena_grade);
}

void TakeResult(MatchTop::MatchRepeatPackage& match, const Ref<wire::Record>& reply) {
    match.mResultModel = New<MatchResultModel>(reply, match.mModel->sceneMode, *match.mModel);
    auto& model = match.mResultModel;
    if (model->resourceInfo) Context::SetResourceInfo(model->resourceInfo);

    Context::SetDramaPlayPhase(model->drama_play_phase_list);
    Context::SetZIzavDramaPlayPhase(model->zizav_drama_play_phase_list);

    // For the list of all that a run has won. Each prize is marked with the screen that shows it.
    if (auto& prize = model->matchPrize) {
        AddRewardItems(prize->prize_list, RewardMatch);
        AddRewardItems(prize->win_prize_list, RewardMatch);
        AddRewardWears(WonWears(*model), WearDialog);
        AddRewardAudiencePrice(prize->audience_price, RewardMatch);
    }

    // Each of these prizes has a window of its own. A run passes over it, so the prize counts as shown with the others.
    for (auto& reached : model->NpcArena_GainGaugePrizeList) AddRewardCells(reached->prize_cell_list, RewardMatch);
    bool hasClearedArena = model->NpcArena_IsFirstClear == 1 && model->npcArenaInfo && model->npcArenaInfo->first_prize;
    if (hasClearedArena) AddRewardCells({model->npcArenaInfo->first_prize}, RewardMatch);
    AddRewardCells(model->TrialTowerFirstReward, RewardMatch);
}

// ---- On to the next screen

Wears WonWears(const MatchResultModel& match) {
    constexpr int64_t kNobody = 0;
    const HttpRequest::WearEquips noneWorn = {};
    return HttpRequest::all_cl_wear_data_list(match.matchPrize ? match.matchPrize->wear_prize_list : nullptr, noneWorn, kNobody);
}

void ShowWears(const Ref<MatchResultModel>& match, const Callback<>& then) {
    Wears wears = WonWears(*match);
    EnableDisplayPrizes(DisplaySceneType::WearDialog);  // from now on, the list of a run may name them
    bool wereShown = match->isShowRewardWear;
    if (wears.empty() || wereShown) return then();

    match->isShowRewardWear = true;
    auto window = New<Scenes::Wear::GetConfirm::Builder>();
    window->mWears = match->matchPrize->wear_prize_list;
    window->isSendPresentbox = match->matchPrize->is_exist_present == 1;
    window->skipCb = then;  // called however the window is closed
    window->AddScene();
}

void Skip(Palvo::Scene::Base& scene, const Ref<MatchResultModel>& match) {
    ShowWears(match, bind(&scene, [&scene, match] { Shared::MatchUtil::SkipResult(scene, match); }));
    EnableDisplayPrizes(DisplaySceneType::RewardMatch);  // the list that comes at the end of a run names the other prizes, too
}

void ReplayGoals(const Ref<MatchTop::MatchRepeatPackage>& match) {
    auto replay = New<FootballMatch::Builder>();
    replay->mMatch = match;
    replay->goal_replay = true;
    // Goals are shown as a digest, for which the server sends a replay of its own. It is kept if the match was watched as one.
    replay->use_cache = !match->mIsSkip && match->mMatchType == MatchTop::MatchRepeatPackage::Digest;
    replay->ChangeSceneNoReturn();
}

static Routine recallCommentaries(Ref<MatchTop::MatchRepeatPackage> match) {
    StepFlow::Blocker blocker;
    // Has no value until the server has answered. After a failed call, the value is none. It is shared with the callback, which may
    // come after this routine has ended.
    auto answer = std::make_shared<std::optional<Ref<HttpRequest::Match::MatchExecResponseBase>>>();
    MatchConnection::GetMatchAnimReq(match->mMatchType, MatchTop::GetMode(match->mModel->sceneMode, match->mModel->gameEvent),
        match->m_category, match->m_log_uid, [answer](const Connection::Reply& reply, int code, auto&) {
            Context::ValidateNetworkError(code);
            answer->emplace(code == 0 ? reply.as<HttpRequest::Match::MatchExecResponseBase>() : nullptr);
        });

    co_await until([answer] { return answer->has_value(); });
    auto replay = answer->value();
    if (!replay) co_return;

    auto calculator = New<ResultMatchCalculator>();
    co_await calculator->InitMatchLoad(
        replay->header, replay->work, unbound([](Array<Ref<CommentaryData>> pages) { MatchConnection::s_commentaries = pages; }));
}

Routine NavigateToCommentarySummary(Ref<MatchTop::MatchRepeatPackage> match) {
    if (MatchConnection::s_commentaries.empty()) co_await recallCommentaries(match);
    if (MatchConnection::s_commentaries.empty()) co_return;
    auto summary = New<MatchResultCommentarySummary::Builder>();
    summary->mModel = match->mResultModel;
    summary->match_title_text = Shared::MatchUtil::GetMatchName(*match->mResultModel);
    summary->ChangeScene();
}

// ---- Once more

static bool canRepeat(SceneMode mode) {
    return mode == EventTower || mode == NpcArenaDaily || mode == NpcArenaEvent || mode == EventTrialTower;
}

// Some runs end when the energy does. Everybody else is offered more of it, and a run up the tower (TOWER_PROGRESS) waits for the
// answer.
static void offerEnergy(const Ref<MatchResultModel>& match) {
    AutoStatus run = GetAutoStatus();
    if (run == AutoStatus::EVENT_DAILY_MATCH || run == AutoStatus::EVENT_MATCH || run == AutoStatus::TOWER_REPEAT ||
        run == AutoStatus::TRIAL_TOWER_PROGRESS || run == AutoStatus::TRIAL_TOWER_REPEAT)
        return OnTerminateRequest(REASON::STAMINA);
    Shared::RecoverStamina(match->RecoveryInfo);
    if (run != AutoStatus::DISABLE) ExecVibration(REASON::STAMINA, run);  // the run waits for the user
}

template <class Interval>
static void playAfterStory(int64_t story, const Ref<MatchTop::Builder>& again) {
    auto interval = New<Interval>();
    interval->mDramaUniqId = story;
    // The match takes the place of the story's page, so the way back leads to the result here, too.
    interval->mChangeSceneCb = unbound([again] { again->ChangeSceneNoReturn(); });
    interval->ChangeScene();
}

// The story that the match has led to, or 0.
static int64_t storyAfter(const MatchResultModel& match) {
    if (match.sceneMode == EventTower) return match.TE_DramaUniqId;
    if (match.sceneMode == EventTrialTower) return match.TrialTowerDramaUniqId;
    return 0;
}

static void playAgain(const Ref<MatchResultModel>& match) {
    auto& offer = match->RecoveryInfo;
    if (Context::GetResourceInfo()->sche_en < offer->need_sche_en) return offerEnergy(match);

    auto again = New<MatchTop::Builder>();
    again->mGameEvent = GameEvent::League;  // all matches in towers and arenas have this event
    again->mSceneMode = match->sceneMode;
    again->AreaID = match->TE_AreaId;
    again->StageID = match->TE_StageId;
    again->StageNo = match->TrialTowerStageNo;
    if (match->npcArenaInfo) again->ArenaID = match->npcArenaInfo->arena_id;
    again->SSvEventMenu = match->NpcArena_EventMenu;

    int64_t story = storyAfter(*match);
    match->ResetTE_DramaUniqId();  // it isn't told again to a user who comes back to this result
    match->TrialTowerDramaUniqId = 0;

    EnableDisplayPrizes(DisplaySceneType::Rematch);  // whoever plays again counts as having seen all prizes

    // The story comes before the match.
    bool hasStory = story > 0;
    if (!hasStory) return again->ChangeScene();
    if (match->sceneMode == EventTower) playAfterStory<EventTower::MatchEnd::Interval::Builder>(story, again);
    else playAfterStory<EventTrialTower::MatchEnd::Interval::Builder>(story, again);
}

void RematchBtn::Set(const Ref<MatchResultModel>& match, bool isOffered) {
    bool isLocked = Palvo::Base::ConstUrl::IsRematchBtnLock();
    bool canPlay = isOffered && canRepeat(match->sceneMode) && match->RecoveryInfo && !isLocked;
    SetActive(canPlay);
    if (!canPlay) return;
    mRematchBtn->SetText(T("league_result_match_repeating_btn") +
                         Format::text("  [cus icon=icon_stamina] {0}", match->RecoveryInfo->need_sche_en));
    mRematchBtn->onClick = unbound([match] { playAgain(match); });
}

}  // namespace Palvo::Scenes::MatchResult
