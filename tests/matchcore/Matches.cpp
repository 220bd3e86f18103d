/*
 * Plays a match without a screen and records what the core reports. The constructor sets the match
 * up and starts it; playToTheEnd then advances it, and watch samples the positions after every
 * update. Meanwhile the callbacks add to the event text and the counters that the tests compare.
 */
#include "tests/matchcore/Matches.h"

#include "engine/engine.h"

NotingCore::NotingCore(const MatchToShow& shown) : mPlans(shown.match.work->plan) {
    SetupMatchInfo(*shown.header);
    MatchInit();
    MainMatchStart();
}

void NotingCore::playToTheEnd() {
    // Thirty minutes of sixty seconds at thirty steps make 54000 steps at time scale 1, and half
    // of that at scale 2. Reaching the limit raises no error, so callers have to check
    // m_palvo_match_end.
    int limit = int(30 * 60 * 30 / GetTimeScale());
    while (!m_palvo_match_end && steps < limit) {
        Palvo_ExecUpdate_Once();
        ++steps;
        watch();
    }
}

void NotingCore::watch() {
    CWKMatchStatus now = getWorkMatchStatus();
    // Mixes the exact bits, and the multiplication makes the order count, so the smallest
    // difference in a position changes the trace.
    auto mix = [&](float value) { trace = (trace ^ std::bit_cast<uint32_t>(value)) * 1099511628211u; };
    for (float value : {now.ballPosition.x, now.ballPosition.y, now.ballPosition.z}) mix(value);
    for (int side : {0, 1})
        for (int ridx = 0; ridx < 11; ++ridx) {
            const MTC_PlayerStatus& player = now.playerStatus[side][ridx];
            for (float value : {player.position.x, player.position.z, player.orientationY}) mix(value);
            // A restart moves players to new places at once, which is no run. The flag also starts
            // out true, because the first step has no earlier one to compare with.
            if (!mRestarts)
                farthestRun = std::max(farthestRun, (player.position - mLast.playerStatus[side][ridx].position).length());
        }
    mLast = now;
    mRestarts = false;
}

void NotingCore::note(const char* what, int which) { events += Format::text("{0} {1}\n", what, which); }

void NotingCore::HalfTime() {
    MatchManager_Core::HalfTime();
    // Asks for the next half at once, as no screen is there to end the wait.
    changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
}

// Answers as the directors do.
void NotingCore::OnReqRestartJudgement() {
    // Substitutions planned for this stoppage are made before the base class answers the request.
    for (auto& plan : mPlans)
        if (plan->step == m_req_restart_oopstep && plan->koutai_in >= 0 && plan->koutai_out >= 0)
            ExecChangePlayer(MTC_TEAM_SIDE(plan->team_side), plan->koutai_in, plan->koutai_out);
    MatchManager_Core::OnReqRestartJudgement();
}

void NotingCore::OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) {
    note("restart", restart.restartID);
    if (phases.empty() || phases.back() != restart.clock.phase) phases.push_back(restart.clock.phase);
}

void NotingCore::OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) {
    note("out", info.outofplayID);
    ++outs[info.outofplayID];
    // The kicker is known by his side of the pitch, which has to be turned into his team before
    // the goal is counted.
    if (info.outofplayID == MTC_OUTOFPLAY_PKMATCH_GOAL)
        ++shootOut[getWorkMatch().getCurrentTeamSide(info.lastTouchPlayer.pos_side)];
}

void NotingCore::OnRequestKick(MTC_KICK_TYPE kick) {
    note("kick", int(kick));
    ++kicks;
}

void NotingCore::OnPlaysetPlayStart(const PALVO_MatchHistory& step, const HistoryPlayInfo& info) { note("scene", step.step()); }
