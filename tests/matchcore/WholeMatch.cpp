/*
 * Plays complete simulated matches through the core and compares the outcome with the simulation.
 * simulate puts the history into the cache that the core reads, so a test that edits the steps has
 * to cache them again before it plays. Most tests use NotingCore or a core derived from it; the
 * allocation test drives the plain core by hand.
 */
#include "matchcore/Check.h"
#include "tests/matchcore/Matches.h"

#include "engine/engine.h"

#include <gtest/gtest.h>

using namespace sandbox::matches;

// Being weak, the symbol is null when no sanitizer runtime provides it, which the allocation test
// asks before calling.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(
    void (*)(const volatile void*, size_t), void (*)(const volatile void*));

// A negative kick type means that the step has no kick; the comparison adds 1 or 0.
static int kicksOf(const Match& match) {
    int kicks = 0;
    for (auto& step : match.work->history) kicks += step->playsetResult->resultInfo->resultKickType >= 0;
    return kicks;
}

// Together, these cup matches meet everything that stops play. Shoot-outs and penalties are rare, so it may take more of them.
TEST(WholeMatch, endsWithTheScoreScorersAndClockOfItsReplay) {
    std::array<int, MTC_OUTOFPLAY_NUM> outs{};
    // Looks only at the kinds from TIMEUP on; the ones before it need not occur.
    auto hasMetAll = [&] { return std::find(outs.begin() + MTC_OUTOFPLAY_TIMEUP, outs.end(), 0) == outs.end(); };
    constexpr int kLeast = 12, kMost = 100;

    // Twelve matches are always played. More follow only while some kind of stoppage is still
    // unseen, up to a hundred.
    for (int seed = 1; seed <= kLeast || (seed <= kMost && !hasMetAll()); ++seed) {
        MatchToShow shown = simulate(seed, Kind::Cup);
        NotingCore core(shown);
        core.playToTheEnd();
        SCOPED_TRACE(seed);
        ASSERT_TRUE(core.m_palvo_match_end);

        for (int team : {0, 1}) {
            EXPECT_EQ(core.GetNonPkScores()[team], shown.match.goals[team]);
            EXPECT_EQ(core.shootOut[team], shown.match.shootOut[team]);
        }
        // The memo has one entry for each goal in play; goals of the shoot-out are not among them.
        EXPECT_EQ(core.getWorkMatch().player_goal_memo.size(), size_t(shown.match.goals[0] + shown.match.goals[1]));
        EXPECT_GE(int(core.phases.size()), std::min(shown.match.lastPhase, 4));
        const MTC_MatchClock& clock = core.getWorkMatch().clock;
        // The core counts phases from 0 and the simulation from 1, so a core that ends in phase 1
        // matches a lastPhase of 2.
        EXPECT_EQ(std::min(clock.phase + 1, 5), shown.match.lastPhase);
        EXPECT_GE(clock.time, shown.match.work->history.last()->matchContext->clock->time);
        EXPECT_EQ(core.kicks, kicksOf(shown.match));
        // At thirty steps a second, 0.35 a step is 10.5 a second, so a player who jumps to another
        // place is noticed.
        EXPECT_LT(core.farthestRun, 0.35f);
        for (size_t i = 0; i < outs.size(); ++i) outs[i] += core.outs[i];
    }

    for (int out = MTC_OUTOFPLAY_TIMEUP; out < MTC_OUTOFPLAY_NUM; ++out) EXPECT_GT(outs[out], 0) << "kind " << out;
}

TEST(WholeMatch, isTheSameAgainAndAtSixtyFramesASecond) {
    MatchToShow shown = simulate(6, Kind::Cup);
    NotingCore first(shown);
    NotingCore again(shown);
    NotingCore fast(shown);
    // Must be set before the match is played. Only the events of this core are compared, since the
    // trace takes in positions after each step and its steps fall at other moments.
    fast.MATCH_DRAW_FPS = 60;
    for (NotingCore* core : {&first, &again, &fast}) core->playToTheEnd();
    EXPECT_EQ(first.trace, again.trace);
    EXPECT_EQ(first.events, again.events);
    EXPECT_EQ(first.events, fast.events);
}

TEST(WholeMatch, bringsSubstitutesOnFresh) {
    struct Core : NotingCore {
        using NotingCore::NotingCore;
        int changes = 0;
        void ExecChangePlayer(MTC_TEAM_SIDE team, int bidx_in, int ridx_out) override {
            // The base class makes the change first, so the role already belongs to the substitute
            // when his tiredness is checked.
            NotingCore::ExecChangePlayer(team, bidx_in, ridx_out);
            ++changes;
            EXPECT_FALSE(GetPlayerData_Ridx(team, ridx_out)->isTiredMotionNow());
        }
    };
    Core core(simulate(1));
    core.playToTheEnd();
    EXPECT_GT(core.changes, 0);
}

// A server may find nothing worth showing, or end play while a scene still runs.
TEST(WholeMatch, needsNoSceneToGoOn) {
    for (bool hasScenes : {false, true}) {
        MatchToShow shown = simulate(1);
        // One round cuts every scene to at most 5, the other takes all scenes away. The score must
        // come out the same in both.
        for (auto& step : shown.match.work->history) {
            if (hasScenes) step->playsetResult->timeInfo->playTime = std::min(step->playsetResult->timeInfo->playTime, 5.f);
            else step->playsetResult->playsetInfo->playsetID = -1;
        }
        EXPECT_EQ(CheckReplay(shown.header.get(), shown.match.work.get()), nullptr);
        HistoryDataLoader::CacheSMpHistory(shown.match.work->history);
        NotingCore core(shown);
        core.playToTheEnd();
        EXPECT_TRUE(core.m_palvo_match_end);
        EXPECT_EQ(core.GetNonPkScores(), std::to_array(shown.match.goals));
    }
}

TEST(WholeMatch, allocatesNothing) {
    MatchToShow shown = simulate(1);
    // A plain core, because the event text of NotingCore would allocate by itself.
    MatchManager_Core core;
    core.SetupMatchInfo(*shown.header);
    core.MatchInit();
    core.MainMatchStart();
    // Static, so that the hook can count without capturing anything.
    static int allocations = 0;
    // Installed after the setup, so what the core allocates while it loads is not counted, only
    // what the steps below do.
    if (__sanitizer_install_malloc_and_free_hooks)  // the quick build has none
        __sanitizer_install_malloc_and_free_hooks([](auto, size_t) { ++allocations; }, [](auto) {});
    while (!core.m_palvo_match_end) {
        core.Palvo_ExecUpdate_Once();
        // The plain core waits here for a screen; without this answer the loop would never end.
        if (core.NextSequenceRequest == SEQUENCE_ID_MAIN_HALFTIME_UI_WAIT)
            core.changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
    }
    EXPECT_EQ(allocations, 0);
}

namespace {

// Shows goals and offsides again, once.
struct ReplayingCore : NotingCore {
    using NotingCore::NotingCore;
    int replays = 0, ended = 0;
    // Returns to real time once the replay has run out. The replay count of this stoppage must
    // still be 0 to start one, or the same goal would be shown over and over.
    void switchMatchPlayMode() override {
        MTC_OUTOFPLAY_ID out = getWorkMatch().outofplayInfo.outofplayID;
        bool wanted = out == MTC_OUTOFPLAY_OFFSIDE || out == MTC_OUTOFPLAY_GOAL_HOME || out == MTC_OUTOFPLAY_GOAL_AWAY;
        if (IsMatchPlayModeReplay() && !isWaitingForReplayEnd()) setMatchPlayMode(MTC_MATCH_PLAY_MODE_REALTIME);
        else if (!IsMatchPlayModeReplay() && wanted && getReplayCountThisOutofplay() == 0)
            setMatchPlayMode(MTC_MATCH_PLAY_MODE_REPLAY);
    }
    void OnBeforeReplayStart() override {
        ++replays;
        // Sets the flag that keeps the jump back out of farthestRun.
        DisableOffsideLine();  // everybody is moved
    }
    void OnReplayEnd() override { ++ended; }
};

}  // namespace

TEST(WholeMatch, showsAgainWhatLedToGoalsAndOffsides) {
    MatchToShow shown = simulate(4, Kind::Cup);
    ReplayingCore core(shown);
    core.playToTheEnd();
    ASSERT_TRUE(core.m_palvo_match_end);
    // The replay must not count its stoppage a second time, or these sums would exceed the number
    // of replays.
    EXPECT_EQ(
        core.replays, core.outs[MTC_OUTOFPLAY_GOAL_HOME] + core.outs[MTC_OUTOFPLAY_GOAL_AWAY] + core.outs[MTC_OUTOFPLAY_OFFSIDE]);
    EXPECT_EQ(core.ended, core.replays);
    // Kicks are reported again during a replay, so there are more than in the history, while the
    // score must not grow.
    EXPECT_GT(core.kicks, kicksOf(shown.match));
    EXPECT_EQ(core.GetNonPkScores()[0], shown.match.goals[0]);
    EXPECT_LT(core.farthestRun, 0.35f);
}
