// What the core keeps beside the play itself: goals, stamina and squads, and its own part of what the directors override.
#include "matchcore/MatchManager_Core.h"

#include "engine/Log.h"

// ---- Score, stamina and squads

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
            if (source == HISTORY_BUFFER_SOURCE_ID_CALC)
                m_broadcasting.setBroadcastingHistPlayInfo(team, hp, ridx, step, mHpCheckPhaseData == phase);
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
    bool isDone = uint32_t(team) < 2 && m_teams[team].changePlayer(bidx_in, ridx_out);
    if (!isDone) logError("MatchManagerBase::execChangePlayerIfExist : tidx error!\n");
}

void MatchManager_Core::ExecGKRidxChange(MTC_TEAM_SIDE team, int ridx_new_gk) {
    if (uint32_t(team) > 1) return;
    if (auto keeper = GetPlayerData_Ridx(team, ridx_new_gk)) keeper->is_special_gk = true;
    m_teams[team].gk_ridx = ridx_new_gk;
}

static bool isKeyman(int style) { return style == KEYMAN_OF || style == KEYMAN_DF; }

void MatchManager_Core::SetKeyPlayerRidx(MTC_TEAM_SIDE team, int ridx, int style) {
    if (uint32_t(team) < 2 && isKeyman(style)) m_teams[team].key_player_ridx[size_t(style - KEYMAN_OF)] = ridx;
}

int MatchManager_Core::GetKeyPlayerRidx(MTC_POSITION_SIDE side, int style) const {
    const TEAM_DATA* team = GetTeamData(m_wkMatch.getCurrentTeamSide(side));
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
    m_broadcasting.setBroadcastingHistPlayInfoJustStarted(step.matchContext.clock, step, source);
    m_broadcasting.setBroadcastingHeal();
    m_broadcasting.setBroadcastingHP();
}

void MatchManager_Core::OnExecStackList(float frames) { m_broadcasting.execDelayList(frames); }

void MatchManager_Core::OnActorPlaysetStart(const MPlaysetPlayer_Core::PlaysetEntry& entry, int role) {
    auto actor = PLAYSET_ACTORTYPE_ID(role);
    if (actor != PLAYSET_ACTORTYPE_ID::BLH && actor != PLAYSET_ACTORTYPE_ID::PSR) return;
    m_last_blh_side = entry.actorAssign[role].pos_side;
    m_last_blh_ridx = entry.actorAssign[role].ridx;
}
