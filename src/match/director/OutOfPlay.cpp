// The 3D match between two stretches of play: words, replay, the scenes of a foul, the restart, and half time.
#include "api/Replay.h"
#include "engine/Clock.h"
#include "match/DigestController.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchOffsideLine.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/MatchCameras.h"
#include "match/cutscene/MatchEventScenes.h"
#include "match/cutscene/MatchHighlights.h"
#include "match/director/MatchManager.h"
#include "match/hud/BetweenPlay.h"
#include "match/sound/MatchSoundController.h"
#include "match/stadium/MatchStadium.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"

using enum Palvo::se_match;

static constexpr float kReplayAim = Pitch::PALVO_PITCH_Z + .5f;  // half a metre behind the goal line
static constexpr float kBallFliesOn = .5f;                       // seconds for which a ball behind the goal line is still shown
static constexpr int kOffsideReddens = 7, kOffsideShown = 60;    // frames

void MatchManager::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    MatchManagerBase::OnInplayToOutofPlay(info);
    MTC_OUTOFPLAY_ID kind = info.outofplayID;
    is_shooting = false;

    // The viewer has seen what happened if it was part of a highlight, or if the match hasn't run ahead.
    bool endsHighlight = mHighlights->state() == MatchHighlights::PLAYING;
    if (endsHighlight) m_ZevoriPlayMode = true;  // set anew, since a set piece within the highlight has ended this mode
    bool isLeftOut = IsDigestSkipMode() && !m_ZevoriPlayMode;
    bool isSeen = endsHighlight || (!m_HistorySkipMode && !isLeftOut);

    if (IS_OUTOFPLAY_NONPK_GOAL(kind) && isSeen)
        mScenes->RequestGoalScenePlay(info, bind(this, [this, endsHighlight] {
            if (!endsHighlight) return;
            SetMatchUIMode(MatchUIController::MATCH_INPLAY);
            mStadium->AudienceSitdown();  // the kick-off, at which it usually does so, was run through unseen
        }));

    if (m_HistorySkipMode) return;
    if (IS_OUTOFPLAY_NONPK_GOAL(kind))
        mStadium->AudienceStandup(kind == MTC_OUTOFPLAY_GOAL_HOME ? MTC_TEAM_SIDE_HOME : MTC_TEAM_SIDE_AWAY);
    if (kind == MTC_OUTOFPLAY_OFFSIDE) PlayTextAnim(MatchUITextAnim::OFFSIDE);
    if (IS_OUTOFPLAY_FOUL(kind)) PlayTextAnim(MatchUITextAnim::FOUL);

    bool isBehindGoalLine = IS_OUTOFPLAY_GK_KICK(kind) || IS_OUTOFPLAY_CORNER_KICK(kind);
    if (isBehindGoalLine && !m_ZevoriPlayMode && !IsDigestSkipMode()) WaitForOutOfPlay(kBallFliesOn);
}

Routine MatchManager::WaitForOutOfPlay(float time) {
    m_is_pause_outofplay_waittime = time * GetCurrentMatchTimeFactor_Ext();  // seconds: fewer when the match runs fast
    while (m_is_pause_outofplay_waittime > 0) {
        co_await nextFrame();
        if (!m_is_pause_menu) m_is_pause_outofplay_waittime = std::max(m_is_pause_outofplay_waittime - Clock::deltaTime(), 0.f);
    }
}

// ---- The replay

// Once play has stopped: ends the replay that is over, or begins one if there is something worth it.
void MatchManager::switchMatchPlayMode() {
    if (IsMatchPlayModeReplay()) {
        if (!isWaitingForReplayEnd()) setMatchPlayMode(MTC_MATCH_PLAY_MODE_REALTIME);
        return;
    }
    if (getReplayCountThisOutofplay() > 0) return;  // one is enough

    const MTC_OutOfPlayInfo& info = getWorkMatch().outofplayInfo;
    bool isOffside = info.outofplayID == MTC_OUTOFPLAY_OFFSIDE;
    bool isBooking =
        IS_OUTOFPLAY_FOUL(info.outofplayID) && (IS_FOUL_YELLOW_CARD(info.foulDegree) || IS_FOUL_RED_CARD(info.foulDegree));
    if (isOffside) {
        m_sound_ctrl->SetControlExcite_Offside();
        PlayMatchCheerSE(SE_MATCH_REFEREE_4);
    }

    is_shooting = false;
    m_sound_ctrl->SetControlExcite_AfterShoot();
    bool isWorthIt = IS_OUTOFPLAY_NONPK_GOAL(info.outofplayID) || isBooking || isOffside;
    if (isWorthIt && !m_HistorySkipMode && !IsDigestOn()) setMatchPlayMode(MTC_MATCH_PLAY_MODE_REPLAY);
}

void MatchManager::OnBeforeReplayStart() {
    mStadium->ResetStadium3DEffs();
    SetMatchUIMode(MatchUIController::MATCH_REPLAY);
    const MTC_OutOfPlayInfo& info = getWorkMatch().outofplayInfo;
    mCameras->m_req_replay_cam_change = info.outofplayID;
    bool isFoul = IS_OUTOFPLAY_FOUL(info.outofplayID);
    if (isFoul || IS_OUTOFPLAY_GOAL(info.outofplayID)) {
        Vec3 place = isFoul ? info.foulPos : getWorkBall().position;
        constexpr float kMiddleOfGoal = 0;
        mCameras->SetReplayCameraLookatPos(kMiddleOfGoal, place.z > 0 ? kReplayAim : -kReplayAim);
    }
    PlayMatchCheerSE(CTRL_CAMERA_MODE3);  // makes no sound itself: tells the mixer where the camera is
}

void MatchManager::OnReplayEnd() {
    m_ui_ctrl->m_replay_mark->SetActive(false);
    PlayCameraSEByState();
}

void MatchManager::SkipEventPlay() {
    mScenes->SkipScene();
    mHighlights->SkipZevoriPlayIfExist();
    if (!IsMatchPlayModeReplay()) return;
    DisableOffsideLine();
    requestForceEndReplay();
}

float MatchManager::OffsideLineOf(std::span<const float> defenders, MTC_POSITION_SIDE side) {
    float back = side == MTC_POSITION_SIDE_RIGHT ? 1 : -1;  // the direction of their own goal
    float deepest = 0;                                      // where the last defender is
    float line = 0;                                         // where the last but one is
    for (float z : defenders) {
        line = std::max(line, std::min(z * back, deepest));
        deepest = std::max(deepest, z * back);
    }
    return line * back;
}

// Lets the line follow the defence until the pass is played. Then everything stands still for a while: true when that begins.
bool MatchManager::OnUpdateOffsideReplay() {
    const HistoryRing& ring = getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_REPLAY);
    bool isReplayOn = isWaitingForReplayEnd();
    bool isBeforePass = !m_offside_set;
    const PALVO_MatchHistory* pass = isReplayOn && isBeforePass ? ring.findHistoryForOffsideKick() : nullptr;
    auto offside = pass ? getOffsideLinePosition(ring, *pass) : std::nullopt;
    if (!offside) return false;

    // Where the line is now.
    MTC_TEAM_SIDE defence = getWorkMatch().getCurrentTeamSide(offside->defendingSide);
    std::vector<float> places;
    for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
        if (GetTeamData(defence)->isInPitch(ridx)) places.push_back(GetMatchPlayer(defence, ridx)->GetBipPos().z);
    m_offside_line->SetSctive(true);
    m_offside_line->SetLinePositionZ(OffsideLineOf(places, offside->defendingSide));

    // Whether the pass has begun.
    const HistoryPlayInfo* latest = getHistManager().getLatestPlayedHistoryPlayInfo();
    if (!latest || latest->historyStep < pass->step()) return false;
    m_offside_set = m_is_pause_offside_line = true;
    m_offside_line->StartColorChange(kOffsideReddens, kOffsideShown, bind(this, [this] { m_is_pause_offside_line = false; }));
    return true;
}

void MatchManager::DisableOffsideLine() {
    m_offside_set = m_is_pause_offside_line = false;
    m_offside_line->ResetColor();
    m_offside_line->SetSctive(false);
}

// ---- The restart

void MatchManager::ReqRestart() {
    MTC_OutOfPlayInfo info = getWorkMatch().outofplayInfo;
    Callback<> goOn = bind(this, &MatchManager::backToPlay);
    Callback<> showCard = bind(this, [this, info, goOn] { mScenes->PlayCardSceneIfExist(info, goOn); });

    // A foul is followed by the injury, the card, and then play.
    if (IS_OUTOFPLAY_FOUL(info.outofplayID) && !m_HistorySkipMode) mScenes->PlayInjurySceneIfExist(info, showCard);
    else backToPlay();

    MatchManagerBase::ReqRestart();
}

void MatchManager::execChangePlayerIfExist(int step, RESTART_TYPE restart_type, const Callback<>& on_finish) {
    bool isWithinHalf = restart_type == RESTART_TYPE_IN_MODE;
    mScenes->execChangePlayerIfExist(step, isWithinHalf, on_finish);
}

// After a highlight, the display waits for the end of the scene that follows.
void MatchManager::backToPlay() {
    if (!IsRequestingScenePlay()) SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    is_shooting = false;
    m_sound_ctrl->SetControlExcite_AfterShoot();
}

// Everybody stands ready for the restart while a new game plan is announced, so that is what the camera shows meanwhile.
void MatchManager::OnReqRestartJudgement() {
    MatchManagerBase::OnReqRestartJudgement();
    if (m_is_pause_game_plan) mCameras->m_req_restart_cam_change = getHistManager().getRestartInfo().restartID;
}

void MatchManager::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    MatchManagerBase::OnMatchRestartExec(restart, outofplay_step);

    // Before a penalty the ball lies near the goal anyway, which is no attack to cheer.
    if (restart.restartID == MTC_RESTART_PENALTYKICK) in_penaltyArea_right = in_penaltyArea_left = true;

    mStadium->ResetStadium3DEffs();
    mStadium->AudienceSitdown();
    mCameras->m_req_restart_cam_change = restart.restartID;
    m_reset_ball_rotation = true;
    GetMatchBall()->SetTrailEnable(false);  // so that none leads to where the ball is put
    GetMatchBall()->SetTrailEnable(true);
    if (m_digest_controller) m_digest_controller->OnMatchRestart(restart);  // sets the speed of a digest
    else restoreCurrentMatchSpeed_3D();
}

// ---- Half time

void MatchManager::HalfTime() {
    MatchManagerBase::HalfTime();
    if (m_HistorySkipMode) return ExitInterval();
    PlayMatchCheerSE(CTRL_CAMERA_HALFTIME);
    m_sound_ctrl->SetControlExcite_HalfTime();
    SetMatchUIMode(MatchUIController::DISABLE);

    auto phases = MatchConnection::GetIntervalInfoFromCache();
    auto phase = phases.find([this](auto& data) { return data && data->last_phase == getWorkMatch().clock.phase; });
    m_ui_ctrl->m_interval_ui->SetIntervalInfo(phase ? phase->get() : nullptr);
    m_ui_ctrl->m_interval_ui->Show(true);
    m_is_pause_menu = true;  // until ExitInterval()
}

void MatchManager::ExitInterval() {
    if (NextSequenceRequest != SEQUENCE_ID_MAIN_HALFTIME_UI_WAIT) return;  // a second tap does nothing
    if (!m_HistorySkipMode) {
        m_ui_ctrl->DrawClock(comingClock());  // until the kick-off, the core keeps the clock of the last half
        is_waiting_playset = true;            // until the words about the kick-off have gone
    }
    SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    m_ui_ctrl->m_interval_ui->Hide();
    m_is_pause_menu = false;
    SetControlSituatoinByScore();
    PlayStadiumSound();
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
}
