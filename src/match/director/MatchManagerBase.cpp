#include "match/director/MatchManagerBase.h"

#include "api/NpcArena.h"
#include "api/Replay.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "framework/Options.h"
#include "match/AbPackage.h"
#include "match/Commentary.h"
#include "match/effects/MatchEffect.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/Formation.h"
#include "match/hud/MainPanel.h"
#include "match/hud/PausePanel.h"
#include "match/sound/MatchSoundController.h"
#include "matchcore/LogicTableFile.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "shell/Context.h"
#include "ui/Tween.h"
#include "ui/Waits.h"

using namespace Palvo;
using HttpRequest::SMpMatchZevoriPlay;
using Scenes::MatchTop::GameEvent;

namespace {

// With these codes the server refuses a match: the line-up has somebody who is suspended, injured or on loan.
constexpr int kFirstLineUpRefusal = 600001, kLastLineUpRefusal = 600003;
constexpr int kSkipStepsAFrame = 2000;  // a few milliseconds

Label* addLine(Node& mask, const char* name, float y) {
    using namespace engine::kit;
    auto* label = dock(box(mask, name), {.5f, .5f}, {0, y}, {700, 50}).AddComponent<Label>();
    label->SetStyle(text(28, kSoft, kCenter));
    return label;
}

constexpr float kClear = 0, kBlack = 1;  // how opaque the mask is

TweenAlpha& fadeOf(Node& mask) { return TweenAlpha::Get(mask, "Darken", kClear, kBlack); }

}  // namespace

void MatchManagerBase::OnCreate() {
    m_ui_ctrl = MatchUIController::Create(&node());
    m_sound_ctrl = node().AddComponent<MatchSoundController>();
    m_black_mask = Node::Create("BlackMask", &m_ui_ctrl->node());
    m_black_mask->Fill();
    m_black_mask->AddComponent<Image>()->SetColor({0, 0, 0, 1});
    m_black_mask->SetSiblingIndex(m_ui_ctrl->m_loading_mark->siblingIndex());  // the mark stays in sight over it
    m_black_mask_title = addLine(*m_black_mask, "Title", 30);
    m_black_mask_progress = addLine(*m_black_mask, "Progress", -30);
}

// A match that has ended is released already, but the application may also restart in the middle of one.
void MatchManagerBase::OnDestroy() {
    if (m_is_finalize) return;
    m_is_finalize = true;
    release();
}

MatchTopModel* MatchManagerBase::GetMatchTopModel() const { return m_match->mModel.get(); }
GameEvent MatchManagerBase::GetGameEvent() const { return m_match->mModel ? m_match->mModel->gameEvent : GameEvent::None; }
SceneMode MatchManagerBase::GetSceneMode() const { return m_match->mModel ? m_match->mModel->sceneMode : SceneMode::Normal; }

int MatchManagerBase::difficulty() const {
    MatchTopModel* model = GetMatchTopModel();
    return model && model->npcArenaInfo ? model->npcArenaInfo->arena_grade : 0;
}

MTC_TEAM_SIDE MatchManagerBase::GetTeamSideFromViewerSide() const {
    switch (m_viewer_side) {  // the server's numbers: 0 and 1 are home, 2 is away
        case 0:
        case 1: return MTC_TEAM_SIDE_HOME;
        case 2: return MTC_TEAM_SIDE_AWAY;
        default: return MTC_TEAM_SIDE_INVALID;
    }
}

// ---- Loading

Routine MatchManagerBase::MatchInfoRequest() {
    if (!use_cache || !MatchConnection::GetInitInfoFromCache()) {
        m_match_connecter->GetAnimRequest(
            match_type, match_mode, m_match->m_category, m_match->m_log_uid, bind(this, &MatchManagerBase::OnMatchInfoResponse));
        co_await until([this] { return m_match_connecter->IsReqFinish(); });
    }

    m_res_init_param = MatchConnection::GetInitInfoFromCache();
    m_viewer_side = MatchConnection::GetViewerSide();
    m_plans = MatchPlans(MatchConnection::GetGamePlan());
    m_res_formation_combo = FormationComboHistStep::Group(MatchConnection::GetFormationCombo());

    m_res_zevori_play = Array<Ref<SMpMatchZevoriPlay>>(0);
    for (auto& play : MatchConnection::GetZevoriPlay())
        if (play) m_res_zevori_play.add(play);
    m_res_zevori_play = m_res_zevori_play.sorted([](auto& a, auto& b) { return a->st < b->st; });  // by the step of their start
}

// After a failure the user has been told what went wrong, so this only leads him on. Below 0, the game has restarted already.
void MatchManagerBase::OnMatchInfoResponse(int code) {
    bool hasReplay = Context::ValidateNetworkError(code);
    if (hasReplay) return;
    MatchConnection::ClearCacheOnly();
    if (code >= kFirstLineUpRefusal && code <= kLastLineUpRefusal) {
        // Whatever match it was, he can change the line-up on the page of the league match. From there, the way back leads home.
        auto fixture = New<Scenes::MatchTop::Builder>();
        fixture->mGameEvent = GameEvent::League;
        fixture->mSceneMode = SceneMode::Normal;
        fixture->mBackDirectHome = true;
        fixture->ChangeSceneNoReturn();
    } else if (code > 0) {
        Palvo_Finalize();
    }
}

Routine MatchManagerBase::LoadMatchLogic() {
    m_has_logic = true;
    co_await LoadAbPackage(MATCH_LOGIC_PACKAGE);
    HistoryDataLoader::ClearMotionInfo();
    HistoryDataLoader::InitLogicTables();
    HistoryDataLoader::CacheSMpHistory(MatchConnection::GetHistoryFromCache());
}

void MatchManagerBase::SetupMatchInfo(const HttpRequest::SMpMatchHeader& header) {
    MatchManager_Core::SetupMatchInfo(header);
    constexpr int kStart = 0;
    SetParamUpdate(kStart);
}

void MatchManagerBase::LoadMatch2DUI() {
    m_ui_ctrl->SetMatch(*this, *m_res_init_param, GetSceneMode(), difficulty());
    m_ui_ctrl->m_main_ui->m_btn_pause->onClick = bind(this, &MatchManagerBase::PauseMatch);
    m_ui_ctrl->m_pause_ui->m_btn_resume->onClick = bind(this, &MatchManagerBase::ResumeMatchFromPause);
    m_ui_ctrl->m_pause_ui->m_btn_exit->onClick = bind(this, &MatchManagerBase::ExitMatch);
    m_ui_ctrl->DrawUpdate();  // the board is seen before anything moves
}

void MatchManagerBase::SetActiveBlackMask(bool isActive) { m_black_mask->SetActive(isActive); }

void MatchManagerBase::RiseFromBlack() {
    constexpr float kRise = .2f;  // seconds
    TweenAlpha& fade = fadeOf(*m_black_mask);
    fade.FromTo(kBlack, kClear, kRise);
    fade.SetEndCb(bind(this, [this] {
        SetActiveBlackMask(false);
        fadeOf(*m_black_mask).Init(kBlack);  // as the mask has to be at the end of the match
    }));
}

void MatchManagerBase::SetMsgBlackMask(const String& title) { m_black_mask_title->SetText(title); }

void MatchManagerBase::SetProgressBlackMask(int current, int maximum) {
    m_black_mask_progress->SetText(maximum < 1 ? String("") : Format::text("{0}%", current * 100 / maximum));
}

void MatchManagerBase::ShowDialog(const String& message, const Callback<>& on_ok, bool is_cancellable) {
    if (m_OnShowDialog) m_OnShowDialog(message, on_ok, is_cancellable);
    else if (!is_cancellable) on_ok();  // nobody can read it, and there is nothing to decide
}

// ---- Steps

void MatchManagerBase::SetParamUpdate(int step) {
    for (auto& update : MatchConnection::GetParam()) {
        if (!update || update->step != step) continue;
        PLAYER_DATA* player = GetPlayerData_Ridx(MTC_TEAM_SIDE(update->team_side), update->ridx);
        if (!player) continue;
        switch (update->type) {
            case 0: player->param_power = update->val; break;
            case 1: player->param_speed = update->val; break;
            case 2: player->param_stamina = update->val; break;
        }
    }
}

void MatchManagerBase::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    MatchManager_Core::OnHistoryPlayJustStart(step, source);
    SetParamUpdate(step.step());
    SMpMatchZevoriPlay* next = GetNextZevoriPlay();
    if (next && next->st == step.step()) m_ZevoriPlayMode = true;
}

SMpMatchZevoriPlay* MatchManagerBase::GetNextZevoriPlay() const { return m_res_zevori_play.get(m_next_zevori_index).get(); }

Routine MatchManagerBase::CalcHistorySkip(int end_step, SKIP_RANGE range) {
    m_HistorySkipMode = true;
    for (int steps = 1; !IsHistoryEndTillStep(end_step, range); ++steps) {
        Palvo_ExecUpdate_Once();
        UpdatePKPanel();  // sees where the ball of a penalty ends, which must not be missed
        if (steps % kSkipStepsAFrame == 0) co_await nextFrame();
    }
    m_HistorySkipMode = false;
}

bool MatchManagerBase::IsHistoryEndTillStep(int step, SKIP_RANGE range) const {
    // HALFTIME only asks for the break, which hasn't begun yet.
    bool isPlay = NextSequenceRequest == SEQUENCE_ID_MAIN_MATCH_PLAY || NextSequenceRequest == SEQUENCE_ID_MAIN_HALFTIME;
    bool isHalfOver = range == WITHIN_HALF && !isPlay;

    // While it is paused, and once it is over, the match makes no more steps: waiting for them would never end.
    if (m_is_pause() || m_palvo_match_end || isHalfOver) return true;

    // The play list keeps the two steps that have begun last. Once even its first one is later than `step`, `step` is over.
    return getHistManager().getHistoryPlayInfo(0).historyStep > step;
}

// ---- Restarts

void MatchManagerBase::MainMatchStart() {
    MatchManager_Core::MainMatchStart();
    ExecRestartPopupIfExist(lastBegunStep(), RESTART_TYPE_AFTER_HENSEI);
}

// While something is shown the restart stays pending, and this is called again afterwards.
void MatchManagerBase::OnReqRestartJudgement() {
    if (m_req_restart_oopstep >= 0) ExecRestartPopupIfExist(m_req_restart_oopstep, RESTART_TYPE_IN_MODE);
    if (m_is_pause()) return;
    m_plans.execKeyPlayer(m_req_restart_oopstep, *this);  // without a restart the step is -1, at which nothing is due
    MatchManager_Core::OnReqRestartJudgement();
}

// First the plans, then the substitutions, then the combos: each waits until the one before has been shown. The last comes first
// here, since each is told what follows it.
void MatchManagerBase::ExecRestartPopupIfExist(int step, RESTART_TYPE restart_type) {
    auto showCombos = bind(this, [this, step] { execFormationComboIfExist(step); });
    auto changePlayers =
        bind(this, [this, step, restart_type, showCombos] { execChangePlayerIfExist(step, restart_type, showCombos); });
    execGamePlanIfExist(step, changePlayers);
}

void MatchManagerBase::execGamePlanIfExist(int step, const Callback<>& on_finish) {
    std::vector<GamePlanDetail> plans = m_plans.execGamePlans(step, *this);
    if (m_HistorySkipMode || plans.empty()) on_finish();
    else execGamePlan(std::move(plans), on_finish);
}

Routine MatchManagerBase::execGamePlan(std::vector<GamePlanDetail> plans, Callback<> on_finish) {
    m_is_pause_game_plan = true;
    for (const GamePlanDetail& plan : plans)
        co_await DaskExtensions::Answered([&](const Callback<>& shown) {
            m_ui_ctrl->m_game_plan->Play(plan.plan_id, m_ui_ctrl->colors().of(plan.side), shown);
        });
    m_is_pause_game_plan = false;
    on_finish();
}

void MatchManagerBase::execChangePlayerIfExist(int step, RESTART_TYPE, const Callback<>& on_finish) {
    m_plans.execChangePlayers(step, *this);
    on_finish();
}

void MatchManagerBase::execFormationComboIfExist(int step) {
    for (FormationComboHistStep& combos : m_res_formation_combo) {
        if (combos.hist_step > step || combos.is_finish) continue;
        combos.is_finish = true;
        if (!m_HistorySkipMode) combos.Announce(*m_ui_ctrl->m_formation_combo);
        combos.Tell(m_broadcasting);
    }
}

// ---- Pausing

bool MatchManagerBase::IsPauseExecable() const {
    return !m_startwait && !m_HistorySkipMode && !m_palvo_match_end && m_ui_ctrl->m_main_ui->IsPauseable();
}

void MatchManagerBase::PauseMatch() {
    MatchUIPausePanel& panel = *m_ui_ctrl->m_pause_ui;
    m_is_pause_menu = true;
    panel.SetPauseUIPlayerInfo(*GetTeamData(MTC_TEAM_SIDE_HOME), *GetTeamData(MTC_TEAM_SIDE_AWAY));
    panel.Show(true);

    // The pause button can still be tapped while its panel goes. Then the match can be paused, but not left.
    panel.m_btn_exit->SetInteractable(m_ui_ctrl->m_main_ui->IsPauseable());

    PlayMatchCheerSE(se_match::CTRL_CAMERA_HALFTIME);  // the stadium sounds as during the break
}

void MatchManagerBase::ResumeMatchFromPause() {
    m_is_pause_menu = false;
    m_ui_ctrl->m_pause_ui->Hide();
}

void MatchManagerBase::OnAndroidBackKeyPressed() {
    if (IsPauseExecable()) return m_is_pause_menu ? ResumeMatchFromPause() : PauseMatch();

    // The match may wait for one of these buttons, which the key then presses.
    for (MatchUINextButton* button : {m_ui_ctrl->m_interval_ui->m_btn_resume.get(), m_ui_ctrl->m_winners->m_ok_button.get(),
             m_ui_ctrl->m_winners_3d->m_ok_button.get()})
        if (button->running()) return button->Press();

    m_OnBackDisabled();
}

// ---- The end

void MatchManagerBase::ExitMatch() {
    ForceEndPause();
    Palvo_Finalize();
}

void MatchManagerBase::Palvo_MatchBroadcastingCheck(bool is_result_replay) {
    if (!is_result_replay) MatchConnection::s_commentaries = Commentary::GetResultDataList(*this);
}

void MatchManagerBase::Palvo_Finalize() {
    if (m_is_finalize) return;
    m_is_finalize = true;
    logInfo("#### Match End #### Finalize");
    OnMatchEndExec();
}

void MatchManagerBase::OnMatchEndExec() {
    release();

    // The mask comes without words.
    SetProgressBlackMask(0, 0);
    SetMsgBlackMask("");
    SetActiveBlackMask(true);
    if (m_seconds_to_black > 0) fadeOf(*m_black_mask).FromTo(kClear, kBlack, m_seconds_to_black);

    m_OnMatchEnd();
    StopAllRoutines();  // they would go on with what has been released
}

void MatchManagerBase::release() {
    MatchEffect::UnloadAllEffects();
    if (m_sound_ctrl) m_sound_ctrl->UnloadMatchSound(GoToMatch2D);
    if (m_has_logic) {
        UnloadAbPackage(MATCH_LOGIC_PACKAGE);
        HistoryDataLoader::ClearCachedHistory();
        HistoryDataLoader::ClearLogicTables();
        HistoryDataLoader::ClearMotionInfo();
    }

    // The other screens have a frame rate of their own.
    if (auto options = Option::Manager::Instance()) Clock::SetTargetFrameRate(options->FrameRateSim());
    Clock::SetTimeScale(1);
}
