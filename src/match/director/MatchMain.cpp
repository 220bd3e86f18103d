// The frames of the 3D match: how many steps each plays, at which speed, and when it waits.
#include "match/DigestController.h"
#include "match/director/MatchManager.h"
#include "match/hud/MainPanel.h"
#include "match/hud/Players.h"
#include "matchcore/Predicates.h"

Routine MatchManager::Palvo_MatchMain() {
    if (m_HistorySkipMode) co_await CalcHistorySkip(skip_step, true);
    while (!m_palvo_match_end) {
        playFrame();
        co_await nextFrame();
    }
    co_await playEnd();
}

void MatchManager::playFrame() {
    if (m_is_pause_outofplay_waittime > 0) getActionBall().calc_Free(getWorkBall(), GetTimeScale());
    for (int steps = GetCurrentMatchSpeedRate_Ext(); steps-- && m_is_pause_outofplay_waittime <= 0;) Palvo_ExecUpdate_Once();
    Palvo_DrawUpdate();
}

Routine MatchManager::playEnd() {
    m_ui_match_spd = MTC_MATCH_SPEED_NORMAL;
    m_ui_ctrl->m_main_ui->SetMatchSpeed(m_ui_match_spd);
    restoreCurrentMatchSpeed_3D();
    co_await TimeUpPerformance();
    if (IsTrophyPerformance()) co_await WinningPerformance();
    Palvo_MatchBroadcastingCheck(goal_replay);
    Palvo_Finalize();
}

void MatchManager::Palvo_DrawUpdate() { MatchManagerBase::Palvo_DrawUpdate(); }

void MatchManager::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    MatchManagerBase::OnHistoryPlayJustStart(step, source);
    if (m_digest_controller) m_digest_controller->OnHistoryPlayJustStart(step);
    if (source == HISTORY_BUFFER_SOURCE_ID_CALC) onStep(step);
}

void MatchManager::DrawPlayerInfo(const MTC_OutOfPlayInfo& info) {
    MTC_TEAM_SIDE team = getWorkMatch().getCurrentTeamSide(info.lastTouchPlayer.pos_side);
    int ridx = info.lastTouchPlayer.ridx;
    if (!GetPlayerData_Ridx(team, ridx)) return;
    MatchUIPlayerEventScene& panel = *m_ui_ctrl->m_ui_event_2d;
    m_ui_ctrl->ShowPlayerEvent(team, ridx);
    if (IS_OUTOFPLAY_GOAL(info.outofplayID)) panel.SetInfoGoal(GetCurrentPlayerGoalsToday_Ridx(team, ridx));
    panel.Hide(false);
    panel.Show(true);
}

// ---- Speed

void MatchManager::OnChangeMatchSpeedBtn() {
    m_ui_match_spd = MTC_MATCH_SPEED((m_ui_match_spd + 1) % (MTC_MATCH_SPEED_HIGHEST + 1));
    if (!IsDigestSkipMode()) restoreCurrentMatchSpeed_3D();
    m_ui_ctrl->m_main_ui->SetMatchSpeed(m_ui_match_spd);
}

void MatchManager::setMatchSpeed_3D(MTC_MATCH_SPEED speed) {
    int before = GetCurrentMatchSpeedRate_Ext();
    getWorkMatch().setMatchSpeed(speed);
    int now = GetCurrentMatchSpeedRate_Ext();
    m_is_pause_outofplay_waittime = float(before) * m_is_pause_outofplay_waittime / float(now);
    if (m_pause_frame > 0) SetPauseFrame(now * m_pause_frame / before);  // they are counted in steps, and last as long as before
}

// ---- Pausing

void MatchManager::PauseMatch() { MatchManagerBase::PauseMatch(); }

void MatchManager::ResumeMatchFromPause() {
    MatchManagerBase::ResumeMatchFromPause();
    playViewSE();
}

void MatchManager::playViewSE() {
    if (IsDigestOn()) PlayMatchCheerSE(se_match::CTRLL_CAMERA_MATCH_DIGEST);
    else PlayCameraSEByState();
}

void MatchManager::OnPause(bool paused) {
    if (paused && IsPauseExecable() && !m_is_pause_tutorial && !m_is_pause_menu && !m_block_suspend_resume_autopause)
        PauseMatch();
}
