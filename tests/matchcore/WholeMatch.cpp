#include "tests/matchcore/Matches.h"

#include "engine/engine.h"

#include <gtest/gtest.h>

using namespace sandbox::matches;

static int kicksOf(const Match& match) {
    int kicks = 0;
    for (auto& step : match.work->history) kicks += step->playsetResult->resultInfo->resultKickType >= 0;
    return kicks;
}

// Of forty cup matches some go into extra time, some to a shoot-out, and together they meet everything that stops play.
TEST(WholeMatch, endsWithTheScoreScorersAndClockOfItsReplay) {
    std::array<int, MTC_OUTOFPLAY_NUM> outs{};
    for (int seed = 1; seed <= 40; ++seed) {
        MatchToShow shown = simulate(seed, Kind::Cup);
        NotingCore core(shown);
        core.playToTheEnd();
        SCOPED_TRACE(seed);
        ASSERT_TRUE(core.m_palvo_match_end);
        for (int team : {0, 1}) {
            EXPECT_EQ(core.GetNonPkScores()[team], shown.match.goals[team]);
            EXPECT_EQ(core.shootOut[team], shown.match.shootOut[team]);
        }
        EXPECT_EQ(core.getWorkMatch().player_goal_memo.size(), size_t(shown.match.goals[0] + shown.match.goals[1]));
        EXPECT_GE(int(core.phases.size()), std::min(shown.match.lastPhase, 4));
        EXPECT_EQ(core.kicks, kicksOf(shown.match));
        EXPECT_LT(core.farthestRun, 0.35f);
        for (size_t i = 0; i < outs.size(); ++i) outs[i] += core.outs[i];
    }
    for (int out = MTC_OUTOFPLAY_TIMEUP; out < MTC_OUTOFPLAY_NUM; ++out) EXPECT_GT(outs[out], 0) << "kind " << out;
}

TEST(WholeMatch, isTheSameAgainAndAtSixtyFramesASecond) {
    MatchToShow shown = simulate(6, Kind::Cup);
    NotingCore first(shown), again(shown), fast(shown);
    fast.MATCH_DRAW_FPS = 60;
    for (NotingCore* core : {&first, &again, &fast}) core->playToTheEnd();
    EXPECT_EQ(first.trace, again.trace);
    EXPECT_EQ(first.events, again.events);
    EXPECT_EQ(first.events, fast.events);
}
