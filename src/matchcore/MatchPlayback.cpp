// How the core plays the steps that are in its play list: scenes, the players between them, out of play, and the clock.
#include "matchcore/MatchManager_Core.h"

#include "engine/Log.h"

#include <algorithm>

namespace {

constexpr float kMatchTimePerFrame = 15;             // ninety minutes take six

}  // namespace

void MatchManager_Core::calcRealtime(float frames) {
    // Of a replay's first step only the end is shown.
    const HistoryPlayInfo& first = m_hist_manager.getHistoryPlayInfo(0);
    bool isReplay = IsMatchPlayModeReplay();
    float firstHistTime = isReplay && first.state != HistoryPlayInfo::STATE_EMPTY ? std::max(m_hist_manager.stepOf(first).playTime() - 3, 0.f) : 0;
    float& now = isReplay ? m_wkMatch.replayCount : m_wkMatch.frame_count;
    if (m_hist_manager.advance(frames, firstHistTime)) {
        now += frames;
        playScenes(now);
        orderPlayers(now);
        tellStartedSteps();
        if (!isReplay) {
            judgeOutOfPlay();
            updateClock();
        }
    }
    if (!m_is_pause()) OnExecStackList(frames);
    updateGraphic(now);
}

// ---- Scenes ----

void MatchManager_Core::playScenes(float now) {
    m_actorCtrlMode = {};
    // The newest first: it takes the actors that two scenes want.
    for (int i = m_hist_manager.getCurrentUsedHistoryPlayInfoNum(); i--;) {
        HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        if (info.playHandle >= 0 && info.state != HistoryPlayInfo::STATE_READY) playScene(info, now);
    }
}

void MatchManager_Core::playScene(HistoryPlayInfo& info, float now) {
    const PALVO_MatchHistory& step = m_hist_manager.stepOf(info);
    PlaysetEntry& entry = m_playset_player_core->entry(info.playHandle);
    float frame = info.histTime - step.beforeSceneTime();
    if (frame < 0 || !entry.ready) return;
    if (!entry.playing) {
        m_playset_player_core->play(info.playHandle, getPlaysetMovement(currentRing(), step));
        OnPlaysetPlayStart(step, info);
    }
    m_playset_player_core->updatePlay(info.playHandle, frame);
    bool isOver = true;
    for (int role = 0; role < kActorTypes; ++role)
        if (entry.ActorAssignFlag[role]) isOver &= playActor(info, step, entry, role, now);
    CalcPlayerIllusion(step);
    if (isOver) m_playset_player_core->skip(std::exchange(info.playHandle, -1));
}

// True once he has played his part.
bool MatchManager_Core::playActor(const HistoryPlayInfo& info, const PALVO_MatchHistory& step, PlaysetEntry& entry, int role, float now) {
    const MTC_ObjectPosInfoBase &start = step.playsetResult.actorPosInfo[role].startBase, &end = step.playsetResult.actorPosInfo[role].endBase;
    if (info.histTime < start.histTime) return false;
    if (!std::exchange(entry.actorPlayStart[role], true)) role == 0 ? OnBallPlaysetStart(entry) : OnActorPlaysetStart(entry, role);
    if (entry.actorPlayEnd[role]) return true;

    bool hasEnded = info.histTime >= end.histTime;
    MTC_ACTOR_CTRLMODE_ID* mode = ctrlModeOf(role, entry.actorAssign[role]);
    if (mode && *mode == MTC_ACTOR_CTRLMODE_AI) {
        if (hasEnded) {
            leaveScene(step, entry, role, now - (info.histTime - end.histTime));
        } else {
            *mode = MTC_ACTOR_CTRLMODE_STREAM;
            float part = (info.histTime - start.histTime) / (end.histTime - start.histTime);
            followScene(entry, role, start.posG + (end.posG - start.posG) * part);
        }
    }
    if (hasEnded && role != 0) OnActorPlaysetEnd(entry, role);
    return entry.actorPlayEnd[role] = hasEnded;
}

MTC_ACTOR_CTRLMODE_ID* MatchManager_Core::ctrlModeOf(int role, const MTC_MatchPlayerIndex& player) {
    if (role == 0) return &m_actorCtrlMode.ball;
    MTC_TEAM_SIDE team = m_wkMatch.getCurrentTeamSide(player.pos_side);
    return player.isValid() && m_teams[team].isInPitch(player.ridx) ? &m_actorCtrlMode.player[team][player.ridx] : nullptr;
}

CWKPlayerAction& MatchManager_Core::playerAt(const MTC_MatchPlayerIndex& player) {
    return m_wkPlayers[m_wkMatch.getCurrentTeamSide(player.pos_side)][player.ridx];
}

void MatchManager_Core::followScene(const PlaysetEntry& entry, int role, Vec3 place) {
    if (role == 0) return m_wkBall.setPosition(place);
    CWKPlayerAction& player = playerAt(entry.actorAssign[role]);
    player.position = place;
    player.orientationY = entry.getCurrentPlace().orientation;
}

void MatchManager_Core::leaveScene(const PALVO_MatchHistory& step, const PlaysetEntry& entry, int role, float frame) {
    ScenePlace place = getSceneEndPosInfo(currentRing(), step, role);
    if (role != 0) {
        MTC_PlayerRequest stay{.reqID = MTC_PLAYERREQ_MOVE_IMM, .frameCount = frame, .position = place.position, .orientationY = place.orientation};
        return playerAt(entry.actorAssign[role]).request.add(stay);
    }
    m_wkBall.request.add({.reqID = MTC_BALLREQ_MOVE_IMM, .frameCount = frame, .position = place.position});
    if (auto kick = calcKick(currentRing(), step)) m_wkBall.request.add({.reqID = MTC_BALLREQ_KICK, .frameCount = frame, .kick = *kick});
}

// ---- Between scenes ----

// Players follow the commands of the newest step whose scene has begun; until then those of the step before it.
void MatchManager_Core::orderPlayers(float now) {
    const HistoryPlayInfo* driving = &m_hist_manager.getHistoryPlayInfo(0);
    for (int i = 1; i < m_hist_manager.getCurrentUsedHistoryPlayInfoNum(); ++i) {
        const HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        if (info.state != HistoryPlayInfo::STATE_READY && info.histTime >= m_hist_manager.stepOf(info).beforeSceneTime()) driving = &info;
    }
    const PALVO_MatchHistory& step = m_hist_manager.stepOf(*driving);
    StepWindow window{driving->prevHistTime, driving->histTime, now};
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
            if (m_actorCtrlMode.player[team][ridx] == MTC_ACTOR_CTRLMODE_AI)
                calcPlayerRequest(currentRing(), &step, {m_wkMatch.getCurrentPositionSide(team), ridx}, window, m_wkPlayers[team][ridx].request);
}

void MatchManager_Core::updateGraphic(float frame) {
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            CWKPlayerAction& player = m_wkPlayers[team][ridx];
            if (m_teams[team].isInPitch(ridx))
                m_action_player.calc(player, *m_teams[team].GetRegularPlayerData(ridx), m_actorCtrlMode.player[team][ridx], frame);
            player.request.clear();
        }
    m_action_ball.calc(m_wkBall, m_actorCtrlMode.ball, frame);
}

CWKMatchStatus MatchManager_Core::getWorkMatchStatus() const {
    CWKMatchStatus status{.ballPosition = m_wkBall.position, .ballVelocity = m_wkBall.velocity};
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            const CWKPlayerAction& player = m_wkPlayers[team][ridx];
            status.playerStatus[m_wkMatch.getCurrentPositionSide(team)][ridx] = {
                m_teams[team].isInPitch(ridx), player.position, player.orientationY, player.motframe, player.actorCtrlMode};
        }
    return status;
}

// ---- Judges and clock ----

void MatchManager_Core::tellStartedSteps() {
    for (int i = 0; i < m_hist_manager.getCurrentUsedHistoryPlayInfoNum(); ++i) {
        const HistoryPlayInfo& info = m_hist_manager.getHistoryPlayInfo(i);
        if (!info.justStarted) continue;
        const PALVO_MatchHistory& step = m_hist_manager.stepOf(info);
        if (info.histSourceID == HISTORY_BUFFER_SOURCE_ID_CALC) {
            m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_REPLAY).store(step);
            OnMatchHistoryStepChange(step);
        }
        if (!step.isOutOfPlay()) OnHistoryPlayJustStart(step, info.histSourceID);
    }
}

void MatchManager_Core::judgeOutOfPlay() {
    if (m_wkMatch.matchState == MTC_MATCH_STATE_BEFORE_RESTART) m_wkMatch.matchState = MTC_MATCH_STATE_INPLAY;
    if (m_wkMatch.matchState != MTC_MATCH_STATE_INPLAY || !m_hist_manager.hasPlayedAll()) return;
    const PALVO_MatchHistory& last = *currentRing().getLatestHistory();
    bool isMatchEnd = !HistoryDataLoader::GetCachedHistory(last.step() + 1);
    if (!last.isOutOfPlay() && !isMatchEnd) return;

    const MTC_OutOfPlayInfo& info = last.matchContext.outofplayInfo;
    UpdateScoreData(last);
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        m_teams[team].UpdatePlayerInfo_OutOfPlay(info, getPositionSideForPhase(team, info.clock.phase));
    OnInplayToOutofPlay(info);
    m_wkMatch.outofplayInfo = info;
    m_wkMatch.matchState = isMatchEnd ? MTC_MATCH_STATE_MATCHEND : MTC_MATCH_STATE_AFTER_OUTOFPLAY;
}

// The step's own clock is the base, so that it never drifts from the history.
void MatchManager_Core::updateClock() {
    const HistoryPlayInfo* info = m_hist_manager.getLatestPlayedHistoryPlayInfo();
    const PALVO_MatchHistory& step = m_hist_manager.stepOf(*info);
    m_wkMatch.clock = step.matchContext.clock;
    m_wkMatch.clock.time += kMatchTimePerFrame * std::clamp(info->histTime, 0.f, step.playTime());
}

// ---- Score, stamina and squads ----

void MatchManager_Core::UpdateScoreData(const PALVO_MatchHistory& step) {
    if (IsPkMatchPhase()) return;
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
        int goals = step.matchContext.statsInfo.score[team];
        if (m_wkMatch.non_pk_goals[team] == goals) continue;
        m_wkMatch.non_pk_goals[team] = goals;
        SetPlayerGoalMemo_Ridx(team, step.matchContext.outofplayInfo.lastTouchPlayer.ridx);
    }
}

void MatchManager_Core::SetPlayerGoalMemo_Ridx(MTC_TEAM_SIDE team, int ridx) {
    int pidx = m_teams[team].getPidx(ridx);
    if (pidx >= 0) m_wkMatch.player_goal_memo.push_back({team, pidx});
}

int MatchManager_Core::GetCurrentPlayerGoalsToday_Ridx(MTC_TEAM_SIDE team, int ridx) const {
    return uint32_t(team) < 2 ? m_wkMatch.getCurrentPlayerGoalsToday(team, m_teams[team].getPidx(ridx)) : 0;
}

void MatchManager_Core::UpdateHpInfo(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    MTC_MATCH_PHASE phase = step.matchContext.clock.phase;
    for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
        for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
            int hp = step.matchContext.hp[team][ridx];
            if (auto player = GetPlayerData_Ridx(team, ridx)) player->SetHp(hp);
            if (m_broadcasting && source == HISTORY_BUFFER_SOURCE_ID_CALC)
                m_broadcasting->setBroadcastingHistPlayInfo(team, hp, ridx, step, mHpCheckPhaseData == phase);
        }
    mHpCheckPhaseData = phase;
}

CWKPlayerAction* MatchManager_Core::getWorkPlayer(MTC_TEAM_SIDE team, int ridx) {
    return uint32_t(team) < 2 && uint32_t(ridx) < TEAM_DATA::kRegulars ? &m_wkPlayers[team][ridx] : nullptr;
}

PLAYER_DATA* MatchManager_Core::GetPlayerData_Pidx(MTC_TEAM_SIDE team, int pidx) {
    return uint32_t(team) < 2 ? m_teams[team].getPlayer(pidx) : nullptr;
}

PLAYER_DATA* MatchManager_Core::GetPlayerData_Ridx(MTC_TEAM_SIDE team, int ridx) {
    return uint32_t(team) < 2 ? m_teams[team].GetRegularPlayerData(ridx) : nullptr;
}

PLAYER_DATA* MatchManager_Core::GetPlayerData_Bidx(MTC_TEAM_SIDE team, int bidx) {
    return uint32_t(team) < 2 ? m_teams[team].getPlayer(m_teams[team].getPidx_Bench(bidx)) : nullptr;
}

void MatchManager_Core::ExecChangePlayer(MTC_TEAM_SIDE team, int bidx_in, int ridx_out) {
    if (uint32_t(team) > 1 || !m_teams[team].changePlayer(bidx_in, ridx_out)) logError("MatchManagerBase::execChangePlayerIfExist : tidx error!\n");
}

void MatchManager_Core::ExecGKRidxChange(MTC_TEAM_SIDE team, int ridx_new_gk) {
    if (uint32_t(team) > 1) return;
    if (auto keeper = GetPlayerData_Ridx(team, ridx_new_gk)) keeper->is_special_gk = true;
    m_teams[team].gk_ridx = ridx_new_gk;
}

// ---- What the directors override, and call first ----

void MatchManager_Core::ReqRestart() { m_req_restart_oopstep = m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_CALC).GetOldestOutOfPlayStep(); }

void MatchManager_Core::OnReqRestartJudgement() {
    if (m_req_restart_oopstep >= 0) OnMatchRestartExec(m_hist_manager.getRestartInfo(), m_req_restart_oopstep);
    m_req_restart_oopstep = -1;
}

void MatchManager_Core::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    if (m_broadcasting) m_broadcasting->setBroadcastingRestart2Inplay(restart, restart.clock);
}

void MatchManager_Core::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    UpdateHpInfo(step, source);
    if (!m_broadcasting) return;
    m_broadcasting->setBroadcastingHistPlayInfoJustStarted(step.matchContext.clock, step, source);
    m_broadcasting->setBroadcastingHeal();
    m_broadcasting->setBroadcastingHP();
}

void MatchManager_Core::OnExecStackList(float frames) {
    if (m_broadcasting) m_broadcasting->execDelayList(frames);
}

void MatchManager_Core::OnActorPlaysetStart(const MPlaysetPlayer_Core::PlaysetEntry& entry, int role) {
    auto actor = PLAYSET_ACTORTYPE_ID(role);
    if (actor != PLAYSET_ACTORTYPE_ID::BLH && actor != PLAYSET_ACTORTYPE_ID::PSR) return;
    m_last_blh_side = entry.actorAssign[role].pos_side;
    m_last_blh_ridx = entry.actorAssign[role].ridx;
}
