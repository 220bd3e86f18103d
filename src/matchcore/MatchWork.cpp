/*
 * Keeps the running match's state in step with restarts and answers questions about goals and
 * sides from it. Sides come from the parity of team plus phase, so both lookups depend on the
 * clock that restart() sets.
 */
#include "matchcore/MatchWork.h"

#include <algorithm>

void CWKMatch::restart(const MTC_RestartInfo& info) {
    clock = info.clock;
    restartInfo = info;
    matchState = MTC_MATCH_STATE_BEFORE_RESTART;
    restartReq = false;
}

void CWKMatch::setMatchSpeed(MTC_MATCH_SPEED wanted) {
    speed = std::clamp(wanted, MTC_MATCH_SPEED_NORMAL, MTC_MATCH_SPEED_RESULT);
}

int CWKMatch::getCurrentPlayerGoalsToday(MTC_TEAM_SIDE team, int pidx) const {
    return int(std::count_if(player_goal_memo.begin(), player_goal_memo.end(),
        [&](const PlayerGoalMemo& goal) { return goal.TeamSide == team && goal.Pidx == pidx; }));
}

// The home team starts on the left, and both teams change sides with each phase.
MTC_POSITION_SIDE getPositionSideForPhase(MTC_TEAM_SIDE team, MTC_MATCH_PHASE phase) {
    if (uint32_t(team) > 1) return MTC_POSITION_SIDE_INVALID;
    return MTC_POSITION_SIDE((int(team) + int(phase)) & 1);
}

MTC_POSITION_SIDE CWKMatch::getCurrentPositionSide(MTC_TEAM_SIDE team) const {
    return getPositionSideForPhase(team, clock.phase);
}

MTC_TEAM_SIDE CWKMatch::getCurrentTeamSide(MTC_POSITION_SIDE side) const {
    // Adding the phase again undoes the parity: in phase 1, team 0 has side 1, and side 1 gives (1
    // + 1) & 1, team 0.
    return uint32_t(side) > 1 ? MTC_TEAM_SIDE_INVALID : MTC_TEAM_SIDE((int(side) + int(clock.phase)) & 1);
}
