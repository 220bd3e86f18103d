// What the core keeps beside the play itself: goals, stamina and squads. Also what it does in the functions that the directors
// override: they call these first.
#include "matchcore/MatchManager_Core.h"

#include "engine/Log.h"

// ---- Score, stamina and squads

void MatchManager_Core::UpdateScoreData(const PALVO_MatchHistory& step) {
    if (IsPkMatchPhase()) return;  // the directors count the goals of a shoot-out
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
        int goals = step.matchContext.statsInfo.score[team];
        if (m_wkMatch.non_pk_goals[team] == goals) continue;
        m_wkMatch.non_pk_goals[team] = goals;
        // The history names a goal's scorer as the last one who touched the ball.
        int scorer = step.matchContext.outofplayInfo.lastTouchPlayer.ridx;
        SetPlayerGoalMemo_Ridx(team, scorer);
    }
}

void MatchManager_Core::SetPlayerGoalMemo_Ridx(MTC_TEAM_SIDE team, int ridx) {
    int pidx = m_teams[team].getPidx(ridx);
    if (pidx >= 0) m_wkMatch.player_goal_memo.push_back({team, pidx});
}

int MatchManager_Core::GetCurrentPlayerGoalsToday_Ridx(MTC_TEAM_SIDE team, int ridx) const {
    const TEAM_DATA* data = GetTeamData(team);
    return data ? m_wkMatch.getCurrentPlayerGoalsToday(team, data->getPidx(ridx)) : 0;
}

void MatchManager_Core::UpdateHpInfo(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    MTC_MATCH_PHASE phase = step.matchContext.clock.phase;
    bool isSamePhase = mHpCheckPhaseData == phase;
    bool isReplay = source != HISTORY_BUFFER_SOURCE_ID_CALC;
    for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
        for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY}) {
            int hp = step.matchContext.hp[team][ridx];
            if (auto player = GetPlayerData_Ridx(team, ridx)) player->SetHp(hp);
            if (!isReplay) m_broadcasting.setBroadcastingHistPlayInfo(team, hp, ridx, step, isSamePhase);
        }
    mHpCheckPhaseData = phase;
}

CWKPlayerAction* MatchManager_Core::getWorkPlayer(MTC_TEAM_SIDE team, int ridx) {
    bool isOnPitch = ridx >= 0 && ridx < TEAM_DATA::kRegulars;
    return GetTeamData(team) && isOnPitch ? &m_wkPlayers[team][ridx] : nullptr;
}

PLAYER_DATA* MatchManager_Core::GetPlayerData_Pidx(MTC_TEAM_SIDE team, int pidx) {
    TEAM_DATA* data = GetTeamData(team);
    return data ? data->getPlayer(pidx) : nullptr;
}

PLAYER_DATA* MatchManager_Core::GetPlayerData_Ridx(MTC_TEAM_SIDE team, int ridx) {
    TEAM_DATA* data = GetTeamData(team);
    return data ? data->GetRegularPlayerData(ridx) : nullptr;
}

PLAYER_DATA* MatchManager_Core::GetPlayerData_Bidx(MTC_TEAM_SIDE team, int bidx) {
    TEAM_DATA* data = GetTeamData(team);
    return data ? data->getPlayer(data->getPidx_Bench(bidx)) : nullptr;
}

void MatchManager_Core::ExecChangePlayer(MTC_TEAM_SIDE team, int bidx_in, int ridx_out) {
    TEAM_DATA* data = GetTeamData(team);
    bool isDone = data && data->changePlayer(bidx_in, ridx_out);
    if (!isDone) return logError("MatchManagerBase::execChangePlayerIfExist : tidx error!\n");

    // Players get their stamina when a step begins, and the first one after the restart has begun already. Without any, the substitute
    // would stand there exhausted.
    const HistoryRing& ring = m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_CALC);
    if (auto first = ring.findHistoryWithStep(ring.getOldestStep()))
        data->GetRegularPlayerData(ridx_out)->SetHp(first->matchContext.hp[team][ridx_out]);
}

void MatchManager_Core::ExecGKRidxChange(MTC_TEAM_SIDE team, int ridx_new_gk) {
    TEAM_DATA* data = GetTeamData(team);
    if (!data) return;
    PLAYER_DATA* keeper = data->GetRegularPlayerData(ridx_new_gk);
    if (keeper) keeper->is_special_gk = true;  // a field player who has gone in goal
    data->gk_ridx = ridx_new_gk;
}

static bool isKeyman(int style) { return style == KEYMAN_OF || style == KEYMAN_DF; }

void MatchManager_Core::SetKeyPlayerRidx(MTC_TEAM_SIDE team, int ridx, int style) {
    TEAM_DATA* data = GetTeamData(team);
    if (data && isKeyman(style)) data->key_player_ridx[size_t(style - KEYMAN_OF)] = ridx;
}

int MatchManager_Core::GetKeyPlayerRidx(MTC_POSITION_SIDE side, int style) const {
    const TEAM_DATA* team = GetTeamData(m_wkMatch.getCurrentTeamSide(side));  // that plays on this side at present
    return team && isKeyman(style) ? team->key_player_ridx[size_t(style - KEYMAN_OF)] : -1;
}

// ---- What the directors override, and call first

void MatchManager_Core::ReqRestart() {
    m_req_restart_oopstep = m_hist_manager.ring(HISTORY_BUFFER_SOURCE_ID_CALC).GetOldestOutOfPlayStep();
}

void MatchManager_Core::OnReqRestartJudgement() {
    if (m_req_restart_oopstep >= 0) OnMatchRestartExec(m_hist_manager.getRestartInfo(), m_req_restart_oopstep);
    m_req_restart_oopstep = -1;
}

void MatchManager_Core::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    m_broadcasting.setBroadcastingRestart2Inplay(restart, restart.clock);
}

void MatchManager_Core::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    m_broadcasting.setBroadcastingInplay2OutOfPlay(info);
}

void MatchManager_Core::OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) {
    UpdateHpInfo(step, source);

    // The commentary tells in this order what happens, who recovers by it, and who is tired.
    m_broadcasting.setBroadcastingHistPlayInfoJustStarted(step.matchContext.clock, step, source);
    m_broadcasting.setBroadcastingHeal();
    m_broadcasting.setBroadcastingHP();
}

void MatchManager_Core::OnExecStackList(float frames) { m_broadcasting.execDelayList(frames); }

void MatchManager_Core::OnActorPlaysetStart(const MPlaysetPlayer_Core::PlaysetEntry& entry, int role) {
    auto actor = PLAYSET_ACTORTYPE_ID(role);
    bool hasBall = actor == PLAYSET_ACTORTYPE_ID::BLH || actor == PLAYSET_ACTORTYPE_ID::PSR;  // he has it, or receives it
    if (!hasBall) return;
    m_last_blh_side = entry.actorAssign[role].pos_side;
    m_last_blh_ridx = entry.actorAssign[role].ridx;
}
