// The frames of the 3D match: how many steps each plays, at which speed, and when it waits.
#include "framework/Options.h"
#include "match/DigestController.h"
#include "match/actors/MatchBall.h"
#include "match/camera/MatchCameras.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchEventScenes.h"
#include "match/cutscene/MatchHighlights.h"
#include "match/director/MatchManager.h"
#include "match/effects/MatchPlaysetShow.h"
#include "match/hud/MainPanel.h"
#include "match/hud/Players.h"
#include "match/stadium/MatchStadium.h"
#include "matchcore/Predicates.h"

Routine MatchManager::Palvo_MatchMain() {
    if (m_HistorySkipMode) co_await CalcHistorySkip(skip_step);
    while (!m_palvo_match_end) {
        if (mHighlights->IsRequestingZevoriScene()) {
            co_await mHighlights->PlayZevoriScene();
        } else if (canBeginScene()) {
            co_await mScenes->PlayEventScene();
        } else {
            if (m_is_playing) playFrame();
            // A scene that this frame has asked for begins at once, or the pitch would flash up between it and the one before.
            if (!canBeginScene()) co_await nextFrame();
        }
    }
    co_await playEnd();
}

bool MatchManager::canBeginScene() const {
    return m_is_pause_outofplay_waittime <= 0 && !m_is_pause_digest_change && IsRequestingScenePlay();
}

// Whether no more steps are played for now: the ball has just gone out, or a scene or a highlight is to begin.
bool MatchManager::isInterrupted() const {
    return m_is_pause_outofplay_waittime > 0 || IsRequestingScenePlay() || mHighlights->IsRequestingZevoriScene();
}

void MatchManager::playFrame() {
    // While the match waits after the ball has gone out, the ball flies on.
    if (m_is_pause_outofplay_waittime > 0 && !m_is_pause_menu) getActionBall().calc_Free(getWorkBall(), GetTimeScale());

    for (int left = GetCurrentMatchSpeedRate_Ext(); left > 0 && !isInterrupted(); --left) Palvo_ExecUpdate_Once();
    while (isBetweenScenes()) Palvo_ExecUpdate_Once();
    Palvo_DrawUpdate();
}

// Whether the next step leads on to a replay, a scene or the restart. This moment isn't drawn: all players would stand upright
// until the camera cuts.
bool MatchManager::isBetweenScenes() const {
    // Play has stopped, and nobody acts any more. A replay of an offside isn't over with that: it goes on after the forbidden pass.
    bool isStopped = getWorkMatch().matchState == MTC_MATCH_STATE_AFTER_OUTOFPLAY;
    bool isOver = isStopped && getPlaysetPlayer().isEmpty() && !isWaitingForReplayEnd();
    bool isRestartDue = m_req_restart_oopstep >= 0;

    bool isPlaying = NextSequenceRequest == SEQUENCE_ID_MAIN_MATCH_PLAY && !m_startwait && !m_is_pause();
    return (isOver || isRestartDue) && isPlaying && !isInterrupted();
}

Routine MatchManager::playEnd() {
    // After a shoot-out, the camera stays with the last kicker: the usual one would look at an empty part of the pitch.
    bool isAfterShootOut = IsPkMatchPhase();
    if (!isAfterShootOut) mCameras->RequestCameraChange(MatchCameras::ConstantCamera, mCameras->m_default_camera_type);

    m_ui_match_spd = MTC_MATCH_SPEED_NORMAL;
    m_ui_ctrl->m_main_ui->SetMatchSpeed(m_ui_match_spd);
    restoreCurrentMatchSpeed_3D();

    if (IsDigestOn() && !isAfterShootOut) Disable3DDraw();  // a digest ends with an empty pitch
    co_await TimeUpPerformance();
    Disable3DDraw();
    co_await mScenes->EndPerformance();
    if (IsTrophyPerformance()) co_await WinningPerformance();

    Palvo_MatchBroadcastingCheck(goal_replay);  // keeps the commentary for the summary
    Palvo_Finalize();
}

Routine MatchManager::WinningPerformance() { return mScenes->WinningPerformance(); }

void MatchManager::Palvo_DrawUpdate() {
    Palvo_DrawModels();
    serveCameraRequests();

    // The net of a goal swings only while the ball is near it, if the options let nets swing at all.
    if (mStadium->m_stadium_ctrl && Palvo::Option::Manager::Instance()->MatchGoalNet() > 0)
        mStadium->m_stadium_ctrl->UpdateSolverActive(getWorkBall().position);

    MatchManagerBase::Palvo_DrawUpdate();
}

void MatchManager::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    MatchManagerBase::OnHistoryPlayJustStart(step, source);
    if (source != HISTORY_BUFFER_SOURCE_ID_CALC) return;  // a step that a replay shows once more
    mHighlights->OnHistoryPlayJustStart(step.step());
    if (m_digest_controller && mHighlights->state() == MatchHighlights::IDLE) m_digest_controller->OnHistoryPlayJustStart(step);
    onStep(step);
}

void MatchManager::DrawPlayerInfo(const MTC_OutOfPlayInfo& info) {
    MTC_TEAM_SIDE team = getWorkMatch().getCurrentTeamSide(info.lastTouchPlayer.pos_side);
    int ridx = info.lastTouchPlayer.ridx;
    if (!GetPlayerData_Ridx(team, ridx)) return;
    m_ui_ctrl->ShowPlayerEvent(team, ridx);
    if (IS_OUTOFPLAY_GOAL(info.outofplayID)) m_ui_ctrl->m_ui_event_2d->SetInfoGoal(GetCurrentPlayerGoalsToday_Ridx(team, ridx));
}

// ---- Speed

void MatchManager::OnChangeMatchSpeedBtn() {
    m_ui_match_spd = MTC_MATCH_SPEED((m_ui_match_spd + 1) % (MTC_MATCH_SPEED_HIGHEST + 1));
    mScenes->scenePlayer().m_play_speed = GetMatchSpeedRate_Ext(m_ui_match_spd);
    if (!IsDigestSkipMode()) restoreCurrentMatchSpeed_3D();
    m_ui_ctrl->m_main_ui->SetMatchSpeed(m_ui_match_spd);
}

void MatchManager::setMatchSpeed_3D(MTC_MATCH_SPEED speed) {
    int before = GetCurrentMatchSpeedRate_Ext();
    getWorkMatch().setMatchSpeed(speed);
    int now = GetCurrentMatchSpeedRate_Ext();

    // The ball that has gone out flies on for the same way, so a faster match waits for a shorter time.
    m_is_pause_outofplay_waittime = float(before) * m_is_pause_outofplay_waittime / float(now);
    if (m_pause_frame > 0)
        SetPauseFrame(now * m_pause_frame / before);  // a pause is counted in steps, and lasts as long as before
    if (m_pause_frame <= 0) GetMatchBall()->UpdateBallTrailTime();
    if (IsMatchUiSpeed(speed)) mScenes->scenePlayer().m_play_speed = now;
}

void MatchManager::SetPauseFrame(int frames) {
    MatchManagerBase::SetPauseFrame(frames);
    if (frames > 0) GetMatchBall()->FreezeBallTrail();
    else GetMatchBall()->UpdateBallTrailTime();
}

void MatchManager::ExePauseFrame() {
    MatchManagerBase::ExePauseFrame();
    mShow->ExecSkillReqQueueIfExist();  // the next skill waits for the end of this pause
}

// ---- Pausing

void MatchManager::PauseMatch() {
    MatchManagerBase::PauseMatch();
    mScenes->scenePlayer().m_pause_flag = true;
}

void MatchManager::ResumeMatchFromPause() {
    MatchManagerBase::ResumeMatchFromPause();
    mScenes->scenePlayer().m_pause_flag = false;
    PlayStadiumSound();
}

void MatchManager::PlayStadiumSound() {
    if (IsDigestOn()) PlayMatchCheerSE(se_match::CTRLL_CAMERA_MATCH_DIGEST);
    else PlayCameraSEByState();
}

void MatchManager::OnPause(bool paused) {
    if (paused && IsPauseExecable() && !m_is_pause_tutorial && !m_is_pause_menu && !m_block_suspend_resume_autopause)
        PauseMatch();
}
