/*
 * Keeps the substitutions of a replay, without incomplete or repeated ones, as a stack with the
 * earliest on top, and carries out those that are due whenever makeUntil() is called with a step.
 */
#include "match/Substitutions.h"

#include "api/Replay.h"
#include "matchcore/MatchManager_Core.h"

using Palvo::HttpRequest::SMpMatchGamePlan;

static bool isSame(const SMpMatchGamePlan& a, const SMpMatchGamePlan& b) {
    return a.step == b.step && a.team_side == b.team_side && a.koutai_in == b.koutai_in && a.koutai_out == b.koutai_out;
}

// The server may tell one twice.
Substitutions::Substitutions(const Plans& plans) {
    for (auto& plan : plans) {
        bool isOne = plan && plan->koutai_in >= 0 && plan->koutai_out >= 0 && uint32_t(plan->team_side) < 2;
        if (isOne && !mWaiting.find([&](auto& other) { return isSame(*plan, *other); })) mWaiting.add(plan);
    }
    // Latest first, so that the next one can be taken off the end: steps 30, 12, 45 become 45, 30,
    // 12.
    mWaiting = mWaiting.sorted([](auto& a, auto& b) { return a->step > b->step; });
}

void Substitutions::makeUntil(int step, MatchManager_Core& match, const Callback<MTC_TEAM_SIDE, int, int>& before) {
    for (; !mWaiting.empty() && mWaiting.last()->step <= step; mWaiting.removeAt(mWaiting.size() - 1)) {
        const SMpMatchGamePlan& change = *mWaiting.last();
        MTC_TEAM_SIDE side = MTC_TEAM_SIDE(change.team_side);
        const TEAM_DATA& team = *match.GetTeamData(side);
        // Looked up before ExecChangePlayer(), while the one is still on the pitch and the other
        // on the bench.
        int out = team.getPidx(change.koutai_out), in = team.getPidx_Bench(change.koutai_in);
        before(side, out, in);
        match.ExecChangePlayer(side, change.koutai_in, change.koutai_out);
        match.m_broadcasting.ReqKoutai(change.step, side, in, out);
        match.m_broadcasting.BroadcastingDelayRemove(BROAD_CATEGORY_ID::SKILL_BUFF_HP);  // he is fresh, not recovered
    }
}
