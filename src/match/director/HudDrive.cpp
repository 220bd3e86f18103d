// What MatchManagerBase shows on the HUD: the large words, the shoot-out, and the end.
#include "api/Replay.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "match/director/MatchManagerBase.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/BroadcastPanel.h"
#include "match/hud/LoadingMask.h"
#include "match/hud/MainPanel.h"
#include "match/hud/PkMatch.h"
#include "match/hud/Players.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "ui/Waits.h"

using DaskExtensions::Answered;
using enum Palvo::se_match;

namespace {

constexpr float kApplauseDelay = .5f, kMissedKickShown = 1;  // seconds

}  // namespace

void MatchManagerBase::SetMatchUIMode(MATCH_UI_MODE mode) { m_ui_ctrl->SetMatchUIMode(mode); }

void MatchManagerBase::Palvo_DrawUpdate() {
    bool countsFrames = !m_is_pause() || m_is_pause_slow_effect;  // other pauses go by time, or wait for the user
    if (countsFrames) engine::Window::LeaveOutIfLate();
    m_ui_ctrl->m_main_ui->m_broadcast_panel->ChangeBroadDraw(*this);
    if (is_waiting_playset) return;  // the clock stands still until the words about a half's kick-off have gone
    m_ui_ctrl->DrawUpdate();
    UpdatePKPanel();
}

// ---- Words

void MatchManagerBase::PlayTextAnim(TextAnim text, const Callback<>& on_finish) {
    m_ui_ctrl->m_text_anim->StopAnim();  // whoever waits for the last words goes on
    m_is_pause_text_anim = true;
    Callback<> ended = bind(this, [this, on_finish] {
        m_is_pause_text_anim = false;
        on_finish();
    });
    m_ui_ctrl->m_text_anim->Play(text, ended);
}

void MatchManagerBase::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    MatchManager_Core::OnInplayToOutofPlay(info);
    m_ui_ctrl->DrawUpdate();
    m_ui_ctrl->ClearPlayerNamePlate();

    // Here only the words of a shoot-out. All others depend on the view, so each director shows them itself.
    if (!m_HistorySkipMode && IS_PKMATCH_MATCH_PHASE(info.clock.phase)) OutofPlayTextAnim(info);
}

void MatchManagerBase::OutofPlayTextAnim(const MTC_OutOfPlayInfo& info) {
    bool isGrave = IS_FOUL_RED_CARD(info.foulDegree) || IS_FOUL_INJURY(info.foulDegree);
    if (IS_OUTOFPLAY_GOAL(info.outofplayID)) PlayTextAnim(goalText());
    else if (IS_OUTOFPLAY_FOUL(info.outofplayID) && isGrave) PlayTextAnim(MatchUITextAnim::FOUL);
    else if (info.outofplayID == MTC_OUTOFPLAY_PKMATCH_FAIL) WaitPKMatchFailWait();
}

// A missed kick has no words. The match only stands still for a moment.
Routine MatchManagerBase::WaitPKMatchFailWait() {
    m_is_pause_text_anim = true;
    co_await seconds(kMissedKickShown);
    m_is_pause_text_anim = false;
}

void MatchManagerBase::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    MatchManager_Core::OnMatchRestartExec(restart, outofplay_step);
    m_ZevoriPlayMode = false;
    checked_out_of_goalline = in_goal = false;

    if (restart.restartID == MTC_RESTART_FREEKICK || restart.restartID == MTC_RESTART_PENALTYKICK) {
        RequestPKDraw(outofplay_step);  // does nothing unless it is a kick of the shoot-out
        PlayMatchSE(SE_MATCH_REFEREE_1);
    }

    if (restart.restartID != MTC_RESTART_KICKOFF || m_HistorySkipMode) return;
    MTC_OUTOFPLAY_ID before = getWorkMatch().outofplayInfo.outofplayID;
    bool beginsHalf = before == MTC_OUTOFPLAY_MATCHSTART || before == MTC_OUTOFPLAY_TIMEUP;
    if (beginsHalf) is_waiting_playset = true;
    PlayMatchSE(SE_MATCH_REFEREE_1);
    SetControlSituatoinByScore();  // how loud the crowd is
    PlayMatchCheerSEWait(SE_MATCH_CHEER_APPLAUSE, kApplauseDelay);
}

// With the first scene of a half come the words of its kick-off. They begin in this call, since a routine that waited for the
// scene could miss it: a match from above plays many in one frame.
void MatchManagerBase::OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) {
    MatchManager_Core::OnPlaysetPlayStart(step, info);
    bool areWordsShown = m_is_pause_text_anim;  // by an earlier scene: this one doesn't begin them anew
    if (is_waiting_playset && !areWordsShown) KICKOFF_TextAnim();
}

void MatchManagerBase::KICKOFF_TextAnim() {
    m_ui_ctrl->DrawUpdate();  // the board has this half's clock, which stands still until the words have gone
    if (m_HistorySkipMode || IsPkMatchPhase()) is_waiting_playset = false;  // nobody kicks off a shoot-out
    else PlayTextAnim(MatchUITextAnim::KICK_OFF, bind(this, [this] { is_waiting_playset = false; }));
}

void MatchManagerBase::OnMatchModeChange() {
    if (!m_HistorySkipMode && NextSequenceRequest == SEQUENCE_ID_MAIN_HALFTIME) OnBeforeHalfTimeRequest();
}

// The clock with which the next half begins; its phase is invalid when there is none.
MTC_MatchClock MatchManagerBase::comingClock() const {
    // The newest step that is being played. It is the last one of its half, since those of the next half aren't begun yet.
    int last = getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_CALC).getCurrentStep();
    const PALVO_MatchHistory* next = HistoryDataLoader::GetCachedHistory(last + 1);
    return next ? next->matchContext.clock : MTC_MatchClock{.phase = MTC_MATCH_PHASE_INVALID};
}

void MatchManagerBase::OnBeforeHalfTimeRequest() {
    MTC_MATCH_PHASE coming = comingClock().phase;
    PlayMatchSE(SE_MATCH_REFEREE_1);
    PlayMatchCheerSEWait(SE_MATCH_CHEER_APPLAUSE, kApplauseDelay);
    PlayTextAnim(coming == MTC_MATCH_PHASE_EX_1ST_HALF ? MatchUITextAnim::EXTRA_TIME
                 : IS_PKMATCH_MATCH_PHASE(coming)      ? MatchUITextAnim::TIME_UP
                                                       : MatchUITextAnim::HALF_TIME);
}

// ---- The shoot-out. Its score is counted here, from the kicks that are shown.

bool MatchManagerBase::RequestPKDraw(int outofplay_step) {
    // The kick is the step after the one that ended the play.
    const PALVO_MatchHistory* kick = outofplay_step < 0 ? nullptr : HistoryDataLoader::GetCachedHistory(outofplay_step + 1);
    if (!kick || !IS_PKMATCH_MATCH_PHASE(kick->matchContext.clock.phase)) return false;

    MTC_MatchPlayerIndex kicker = kick->matchContext.mainContext.mainActor.mpIdx;
    // The kick's own step tells which team stands where: before the first kick, the core still has the sides of extra time.
    MTC_TEAM_SIDE team = uint32_t(kicker.pos_side) < 2 ? kick->matchContext.teamSide[kicker.pos_side] : MTC_TEAM_SIDE_INVALID;

    SetMatchUIMode(MatchUIController::PK_MATCH);  // first: the kicker's panel goes by it
    if (GetTeamData(team)) {
        bool isGoal = kick->matchContext.pkmatchResultInfo.resultType == PKMATCH_RESULT_TYPE_SUCCESS;
        SetPKUIPlayerInfo(team, kicker.ridx);
        if (isGoal && kicker.ridx >= 0) {  // a replay may fail to name the kicker
            SetPkScores(team, GetPkScores()[team] + 1);
            SetPlayerGoalMemo_Ridx(team, kicker.ridx);
        }

        MatchUIPKMatch& board = *m_ui_ctrl->m_pk_2d;
        // At high speed, no frame may have seen the ball of the last kick land.
        if (board.IsPk2dRequesting()) board.ExecPk2dBoardScore();
        board.SetPK2dRequest(team, isGoal);
        board.ChangePageIfBoardFull();
    }
    return true;
}

void MatchManagerBase::SetPKUIPlayerInfo(MTC_TEAM_SIDE team_side, int ridx) { m_ui_ctrl->ShowPlayerEvent(team_side, ridx); }

void MatchManagerBase::UpdatePKPanel() {
    MatchUIPKMatch& board = *m_ui_ctrl->m_pk_2d;
    if (!board.IsPk2dRequesting()) return;
    bool isKickOver = m_palvo_match_end || IsPkGoalFailed_WkBall();
    if (!isKickOver) return;

    board.ExecPk2dBoardScore();
    if (isMatchEndEnable()) board.AddRemainColumnWithCancel();  // nobody has to take the other kicks
}

// Whether the kick is over, also after a goal: the ball is in, wide or away, or it has come to rest before the goal. To be asked
// once a frame, as it notes where the ball is, and compares that with the last time.
bool MatchManagerBase::IsPkGoalFailed_WkBall() {
    constexpr float kPastTheSpot = Pitch::PALVO_PENALTY_SPOT_Z + .5f;
    Vec3 ball = getWorkBall().position;
    float along = std::abs(ball.z);
    if (along > Pitch::PALVO_PITCH_Z || along < Pitch::PALVO_PENALTY_AREA_Z || std::abs(ball.x) > Pitch::PALVO_GOAL_MOUTH_X)
        return true;
    if (along <= kPastTheSpot) return false;  // the ball hasn't been kicked yet
    bool rests = ball == m_tmp_pkball_pos;
    m_tmp_pkball_pos = rests ? Vec3() : ball;  // a ball at rest is forgotten, so that the next kick begins anew
    return rests;
}

// ---- The end

static MatchManagerBase::MATCH_WIN_LOSE_DRAW resultOf(int own, int other) {
    return own > other ? MatchManagerBase::WIN : own < other ? MatchManagerBase::LOSE : MatchManagerBase::DRAW;
}

MatchManagerBase::MATCH_WIN_LOSE_DRAW MatchManagerBase::GetMatchResultOfHomeNonPK() const {
    return resultOf(GetSumScores(MTC_TEAM_SIDE_HOME), GetSumScores(MTC_TEAM_SIDE_AWAY));
}

MatchManagerBase::MATCH_WIN_LOSE_DRAW MatchManagerBase::GetMatchResultOfUserNonPK() const {
    if (GetTeamSideFromViewerSide() == MTC_TEAM_SIDE_HOME) return GetMatchResultOfHomeNonPK();
    return resultOf(GetSumScores(MTC_TEAM_SIDE_AWAY), GetSumScores(MTC_TEAM_SIDE_HOME));
}

bool MatchManagerBase::IsTrophyPerformance() const { return m_res_init_param && m_res_init_param->is_trophy_scene > 0; }

Routine MatchManagerBase::TimeUpPerformance() {
    PlayMatchSE(SE_MATCH_REFEREE_3);
    PlayMatchCheerWinLoseDrawSE();
    SetMatchUIMode(MatchUIController::TIME_UP);
    co_await Answered([this](const Callback<>& ended) { PlayTextAnim(MatchUITextAnim::TIME_UP, ended); });
}

Routine MatchManagerBase::WinningPerformance() {
    m_ui_ctrl->m_ui_touch_2d->SetActive(false);                        // there is no scene that a touch could skip
    auto side = MTC_TEAM_SIDE(m_res_init_param->is_trophy_scene - 1);  // 1 and 2 tell who has won
    const TEAM_DATA* team = GetTeamData(side);
    if (!team) co_return logError("予期されない数値のため演出を終了");
    MatchUIWinners& panel = *m_ui_ctrl->m_winners;
    panel.SetWinner({m_res_init_param->trophy_title, team->team_name, team->team_emblem, m_ui_ctrl->isNational(),
        m_ui_ctrl->colors().of(side)});
    co_await Answered([&](const Callback<>& closed) { panel.ShowWith(m_AutoScheduleCb_TrophyWindow, closed); });
}
