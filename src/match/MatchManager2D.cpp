/*
 * Plays the replay of a match on the flat pitch, from loading to leaving. InitMatchLoad() fetches
 * the replay, Prepare() sets up core, HUD and pitch, and KickOff() sets mIsRunning, after which
 * OnFrame() moves the core on and draws. The core reports fouls, goals, restarts and half time
 * through the overridden hooks, which show texts and panels and raise a separate m_is_pause flag
 * for each kind of interruption. The final whistle leads through AwardTrophy() to Leave(), which
 * ends everything once.
 */
#include "match/MatchManager2D.h"

#include "api/NpcArena.h"
#include "api/Replay.h"
#include "match/AbPackage.h"
#include "match/Commentary.h"
#include "match/DigestController.h"
#include "match/Match2D.h"
#include "match/hud/LoadingMask.h"
#include "match/hud/MainPanel.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/PausePanel.h"
#include "match/hud/Players.h"
#include "match/hud/Scenes.h"
#include "matchcore/LogicTableFile.h"
#include "matchcore/Predicates.h"
#include "model/ext/Clubs.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"

using namespace Palvo;
using Palvo::Scenes::MatchTop::MatchRepeatPackage;

constexpr float kLoading = 5, kEventShown = 2.5f, kSubstitutionsShown = 3, kTeamsShown = 5;

// ---- Before kick-off

Routine MatchManager2D::InitMatchLoad(Ref<MatchRepeatPackage> match, MatchExecMode mode) {
    mMatch = match;
    mHud = MatchUIController::Create(&node());
    mHud->m_ui_loading_mask->StartFakeLoadingBar(kLoading, match->mModel.get());
    // No callback is needed, as the routine polls IsReqFinish() below. The `false` keeps the
    // replay in the cache, from which Prepare(), HalfTime() and AwardTrophy() still read.
    mConnection->GetAnimRequest(match->mMatchType, mode, match->m_category, match->m_log_uid, {}, false);
    co_await until([this] { return mConnection->IsReqFinish(); });
    auto header = MatchConnection::GetInitInfoFromCache();
    if (!header) co_return Leave();  // the user has been told why
    // The logic tables come out of this package, so it has to be there before InitLogicTables().
    co_await LoadAbPackage(MATCH_LOGIC_PACKAGE);
    HistoryDataLoader::InitLogicTables();
    // The history must be handed over before Prepare() starts the match.
    HistoryDataLoader::CacheSMpHistory(MatchConnection::GetHistoryFromCache());
    Prepare(*header);
    m_AfterMatchInitCb();
}

void MatchManager2D::Prepare(const HttpRequest::SMpMatchHeader& header) {
    auto& model = mMatch->mModel;
    mSubstitutions = Substitutions(MatchConnection::GetGamePlan());
    SetupMatchInfo(header);
    MatchInit();
    MainMatchStart();
    Palvo_ExecUpdate_Once();  // they take their places
    mHud->SetMatch(*this, header, model ? model->sceneMode : SceneMode::Normal,
        model && model->npcArenaInfo ? model->npcArenaInfo->arena_grade : 0);
    // Once mView is set, OnFrame() draws HUD and pitch, but the core stands still until KickOff()
    // sets mIsRunning.
    mView = Match2DController::Create(mHud->node());
    mView->Load(*this, mHud->colors(), HttpRequest::ExtGetPitchId(MatchConnection::GetInitInfoFromCache()) + ".png");
    if (mMatch->mMatchType == MatchRepeatPackage::Digest) PrepareDigest();
    ConnectButtons();
    bool isFlat = mMatch->mMatchType == MatchRepeatPackage::Flat;
    // Flat skips the presentation of the teams and kicks off as soon as the loading bar is done.
    mHud->m_ui_loading_mask->ReqEndFakeLoadingBar(bind(this, isFlat ? &MatchManager2D::KickOff : &MatchManager2D::Introduce));
}

void MatchManager2D::PrepareDigest() {
    mDigest = node().AddComponent<DigestController>();
    // Returns to the speed that the user chose last with the button, which mSpeed keeps.
    mDigest->onUsualSpeed = bind(this, [this] { SetSpeed(mSpeed); });
    mDigest->Init(*this, *mHud, MatchConnection::GetDigest());
}

void MatchManager2D::ConnectButtons() {
    mHud->m_main_ui->m_btn_camera->SetActive(false);
    mHud->m_main_ui->m_btn_match_speed->SetInteractable(mMatch->mMatchType != MatchRepeatPackage::Flat);
    // Goes round through 0, 1 and 2: from 2, (2 + 1) % 3 gives 0. The choice is stored in mSpeed
    // and applied at once.
    mHud->m_main_ui->m_btn_match_speed->onClick = bind(this, [this] { SetSpeed(mSpeed = (mSpeed + 1) % 3); });
    mHud->m_main_ui->m_btn_pause->onClick = bind(this, [this] { Pause(true); });
    mHud->m_pause_ui->m_btn_resume->onClick = bind(this, [this] { Pause(false); });
    mHud->m_pause_ui->m_btn_exit->onClick = bind(this, &MatchManager2D::Leave);
    mHud->m_ui_touch_2d->m_btn_skip->onClick = bind(this, [this] { mHud->m_ui_event_2d->Hide(); });
    // HalfTime() asks for no new sequence when it shows this panel, so the second half starts only
    // from here.
    mHud->m_interval_ui->onResume = bind(this, [this] {
        mHud->m_interval_ui->Hide();
        changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
    });
}

void MatchManager2D::Introduce() {
    mHud->m_versus_ui->SetMode(MatchUIVersusPanel::RADAR_CHART);
    mHud->m_versus_ui->Show(true);
    mHud->m_versus_ui->m_btn_skip->Show(MatchUINextButton::Skip, bind(this, &MatchManager2D::KickOff), kTeamsShown);
}

void MatchManager2D::KickOff() {
    mHud->m_versus_ui->Hide();
    mHud->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    // The speed is set before play runs, so that the first step already has it.
    SetSpeed(usualSpeed());
    mIsRunning = true;
    Tell(MatchUITextAnim::KICK_OFF);
}

// ---- While play goes on

void MatchManager2D::OnFrame() {
    // Nothing is drawn before Prepare() has made the view, nor after Leave().
    if (!mView || mHasLeft) return;
    if (mIsRunning) Palvo_ExecUpdate();
    mHud->DrawUpdate();
    mView->DrawUpdate();
    // Checked after drawing, so the last positions are on screen. The exchange lets the end be
    // told only once; HUD and pitch are still drawn afterwards, while the core rests.
    if (m_palvo_match_end && std::exchange(mIsRunning, false))
        Tell(MatchUITextAnim::TIME_UP, bind(this, &MatchManager2D::AwardTrophy));
}

int MatchManager2D::usualSpeed() const {
    // Flat has a fixed speed, which is why ConnectButtons() disables its speed button.
    return mMatch->mMatchType == MatchRepeatPackage::Flat ? int(MTC_MATCH_SPEED_RESULT) : mSpeed;
}

void MatchManager2D::SetSpeed(int speed) {
    getWorkMatch().setMatchSpeed(MTC_MATCH_SPEED(speed));
    // The core gets the speed as it is, while the display is capped at the highest one it is
    // given.
    mHud->m_main_ui->SetMatchSpeed(MTC_MATCH_SPEED(std::min<int>(speed, MTC_MATCH_SPEED_HIGHEST)));
}

void MatchManager2D::Pause(bool isOn) {
    m_is_pause_menu = isOn;
    // Filled in at each opening, so the panel shows the teams as they are at this moment.
    if (isOn) mHud->m_pause_ui->SetPauseUIPlayerInfo(*GetTeamData(MTC_TEAM_SIDE_HOME), *GetTeamData(MTC_TEAM_SIDE_AWAY));
    mHud->m_pause_ui->Show(isOn);
}

void MatchManager2D::OnAndroidBackKeyPressed() {
    // Toggles the menu, but only between kick-off and the end of the match.
    if (mIsRunning) Pause(!m_is_pause_menu);
}

// Play waits meanwhile.
void MatchManager2D::Tell(MatchUITextAnim::MATCH_UI_TEXT_ANIM_SPRITE what, Callback<> then) {
    m_is_pause_text_anim = true;
    mHud->m_text_anim->Play(what, bind(this, [this, then] {
        // Lowered before then() is called: if then() tells something itself, that text's pause
        // must not be undone here. Whatever else then() starts has to hold play with a flag of its
        // own, as ShowEvent() does.
        m_is_pause_text_anim = false;
        then();
    }));
}

void MatchManager2D::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    // In this hook and the next two the core does its part first. OnReqRestartJudgement() turns
    // the order round.
    MatchManager_Core::OnHistoryPlayJustStart(step, source);
    onStep(step);
    if (mDigest) mDigest->OnHistoryPlayJustStart(step);
}

void MatchManager2D::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    MatchManager_Core::OnMatchRestartExec(restart, outofplay_step);
    if (mDigest) mDigest->OnMatchRestart(restart);
}

void MatchManager2D::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    MatchManager_Core::OnInplayToOutofPlay(info);
    bool isGoal = IS_OUTOFPLAY_NONPK_GOAL(info.outofplayID), hasCard = !IS_FOUL_NO_CARD(info.foulDegree);
    // Stands before the return below, so a goal is told even in a Flat match or while a digest
    // skips. `info` is captured by value, because the text ends long after this call.
    if (isGoal) Tell(MatchUITextAnim::GOAL, bind(this, [this, info] { ShowEvent(info.lastTouchPlayer, true); }));
    if (mMatch->mMatchType == MatchRepeatPackage::Flat || (mDigest && mDigest->IsSkip())) return;
    if (IS_OUTOFPLAY_FOUL(info.outofplayID))
        Tell(MatchUITextAnim::FOUL, bind(this, [this, info, hasCard] {
            if (hasCard) ShowEvent(info.foulPlayer, false);
        }));
    if (info.outofplayID == MTC_OUTOFPLAY_OFFSIDE) Tell(MatchUITextAnim::OFFSIDE);
}

// A goal, or else a card.
Routine MatchManager2D::ShowEvent(MTC_MatchPlayerIndex who, bool isGoal) {
    // The event names a side of the pitch, not a team, so it is translated to the team that plays
    // there now.
    MTC_TEAM_SIDE team = getWorkMatch().getCurrentTeamSide(who.pos_side);
    auto player = GetPlayerData_Ridx(team, who.ridx);
    m_is_pause_event_scene = true;
    mHud->SetMatchUIMode(MatchUIController::EVENT_SCENE);
    mHud->ShowPlayerEvent(team, who.ridx);
    if (isGoal) mHud->m_ui_event_2d->SetInfoGoal(GetCurrentPlayerGoalsToday_Ridx(team, who.ridx));
    else if (player) mHud->m_ui_event_2d->SetInfoCard(player->card_yellow, player->card_red);
    mHud->m_ui_event_2d->ShowFor(kEventShown);
    if (isGoal) mHud->m_score_ui->ShowFor(kEventShown);
    // Waits for the panel and not for a fixed time, since the skip button may hide it earlier.
    co_await until([this] { return mHud->m_ui_event_2d->state() == MatchUIBehaviour::OUT; });
    mHud->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    m_is_pause_event_scene = false;
}

void MatchManager2D::OnReqRestartJudgement() {
    // The substitutions are made for every type of match, but shown only in a Full one. With three
    // at the same stop, the first opens the panel and empties it, and all three add their line.
    mSubstitutions.makeUntil(m_req_restart_oopstep, *this, bind(this, [this](MTC_TEAM_SIDE team, int out, int in) {
        if (mMatch->mMatchType != MatchRepeatPackage::Full) return;
        if (!m_is_pause_substitution) ShowSubstitutions();
        mHud->AddSubstitutionInfo(team, out, in);
    }));
    MatchManager_Core::OnReqRestartJudgement();
}

Routine MatchManager2D::ShowSubstitutions() {
    // Also tells OnReqRestartJudgement() that the panel is open, so that further substitutions
    // don't clear it.
    m_is_pause_substitution = true;
    mHud->m_substitution->ClearSubstitutionInfo();
    mHud->m_substitution->Show(true);
    co_await seconds(kSubstitutionsShown);
    mHud->m_substitution->Hide();
    m_is_pause_substitution = false;
}

void MatchManager2D::HalfTime() {
    MatchManager_Core::HalfTime();
    // Nobody is there to press resume in a Flat match, so it asks for the next half itself.
    if (mMatch->mMatchType == MatchRepeatPackage::Flat) return changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
    auto phases = MatchConnection::GetIntervalInfoFromCache();
    // Looks for the interval that follows the phase just played. If the replay has none, the panel
    // gets null.
    auto phase = phases.find([this](auto& data) { return data->last_phase == getWorkMatch().clock.phase; });
    mHud->m_interval_ui->SetIntervalInfo(phase ? phase->get() : nullptr);
    mHud->m_interval_ui->Show(true);
}

// ---- Afterwards

void MatchManager2D::AwardTrophy() {
    auto header = MatchConnection::GetInitInfoFromCache();
    // The header is asked for again and may be gone, as any connection can clear the shared cache.
    if (!header || header->is_trophy_scene <= 0) return Leave();
    bool isHome = GetSumScores(MTC_TEAM_SIDE_HOME) > GetSumScores(MTC_TEAM_SIDE_AWAY);
    auto& team = *GetTeamData(isHome ? MTC_TEAM_SIDE_HOME : MTC_TEAM_SIDE_AWAY);
    mHud->m_winners->SetWinner({header->trophy_title, team.team_name, team.team_emblem, mHud->isNational(),
        isHome ? mHud->colors().home : mHud->colors().away});
    mHud->m_winners->ShowWith({}, bind(this, &MatchManager2D::Leave));
}

void MatchManager2D::Leave() {
    // The exit button, the end of the match and a failed load all lead here, and m_OnMatchEnd must
    // be called only once.
    if (std::exchange(mHasLeft, true)) return;
    mIsRunning = false;
    // After a failed load there is no view and no match to quote, so the commentaries kept before
    // stay as they are.
    if (mView) {
        MatchConnection::s_commentaries = Commentary::GetResultDataList(*this);
        mView->Disable2DDraw();
    }
    mHud->SetMatchUIMode(MatchUIController::DISABLE);
    m_OnMatchEnd();
}
