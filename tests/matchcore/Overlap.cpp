// Histories that the local server never sends: long stretches without the ball, and scenes that hardly end.
#include "common/Record.h"
#include "tests/matchcore/Matches.h"

#include <gtest/gtest.h>

namespace {

// Samples the scenes from inside the sound calculation, a callback of the core, and keeps the
// largest number playing at once.
struct CountingCore : NotingCore {
    using NotingCore::NotingCore;
    int mostScenes = 0, started = 0, ended = 0;

    void OnActorPlaysetStart(const MPlaysetPlayer_Core::PlaysetEntry&, int) override { ++started; }
    void OnActorPlaysetEnd(const MPlaysetPlayer_Core::PlaysetEntry&, int) override { ++ended; }
    void CalcBallPositionSE() override {
        auto& entries = getPlaysetPlayer().entries();
        mostScenes = std::max(mostScenes, int(std::ranges::count_if(entries, [](auto& entry) { return entry.playing; })));
    }
};

}  // namespace

TEST(Overlap, aKickFindsItsTargetBehindStepsWithoutTheBall) {
    MatchToShow shown = simulate(3);
    // Plans name their step by number, and the steps inserted below would shift those numbers.
    shown.match.work->plan = {};
    NotingCore plain(shown);
    plain.playToTheEnd();

    auto steps = shown.match.work->history;
    // Makes an idle step from a real one: no scene, no kick, no actors and no stoppage.
    auto idle = clone(steps[1]);
    idle->playsetResult->playsetInfo->playsetID = -1;
    idle->playsetResult->resultInfo->resultKickType = -1;
    idle->playsetResult->actorflag = Array<int>(kActorTypes);
    idle->matchContext->outofplayInfo->outofplayID = -1;
    for (int i = 0; i < 4; ++i) steps.insert(1, idle);  // after the kick-off
    // The core reads its steps from this cache, so the changed history must be in it before the
    // next core is built.
    HistoryDataLoader::CacheSMpHistory(steps);
    NotingCore delayed(shown);
    delayed.playToTheEnd();
    // Four idle steps between the kick-off and what follows may neither lose a kick nor add one.
    EXPECT_EQ(delayed.kicks, plain.kicks);
}

TEST(Overlap, theOldestSceneGivesWayWhenMoreThanFourRun) {
    MatchToShow shown = simulate(3);
    // Pushes the end of every role so far away that scenes do not finish by themselves and pile
    // up.
    for (auto& step : shown.match.work->history)
        for (int role = 1; role < kActorTypes; ++role) step->playsetResult->actorPosInfo[role]->endBase->histTime = 1e9f;
    HistoryDataLoader::CacheSMpHistory(shown.match.work->history);
    CountingCore core(shown);
    core.playToTheEnd();
    EXPECT_TRUE(core.m_palvo_match_end);
    EXPECT_EQ(core.mostScenes, 4);
    // Scenes that had to give way must be ended too, so each start has its end.
    EXPECT_EQ(core.ended, core.started);
}
