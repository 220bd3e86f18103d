#include "api/Common.h"
#include "api/Home.h"
#include "api/SavedTown.h"
#include "api/Town.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/FanServices.h"
#include "sandbox/server/rules/Pvp.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Town.h"
#include "sandbox/server/rules/TransferTraining.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace sandbox;
using namespace Palvo::HttpRequest;

namespace {

constexpr double kWrong = 3650. * kDay, kAWeek = 7 * kDay;

struct WrongClock : testing::Test {
    WrongClock() { world.create(); }
    int cards() { return ask(world, Home::LoginStampRequest())->stamp_result_list.size(); }
    // What somebody waits for, in seconds from now.
    double eventEnds() { return double(eventTermOf(world).end) - world.now(); }
    double arenaEnds() { return arenaInfo(world)->arena_fin_tm - world.now(); }
    double championshipPhaseEnds() { return championshipEvent(world)->term_end_ts - world.now(); }
    SavedTown& town() { return savedTown(world); }

    World world{files::dataFolder() + "/worlds"};
};

}  // namespace

TEST_F(WrongClock, aheadForOneVisitCostsNothingAfterwards) {
    EXPECT_GT(cards(), 0);
    world.advance(kWrong);
    EXPECT_GT(cards(), 0);
    eventEnds();
    arenaEnds();
    championshipPhaseEnds();
    auto& trainee = world.career().players.last();
    world.transact(Mode::Main, [&] {
        build(world, town().tiles[0]->uniq_id, 0);
        beginFanService(world, 1);
        sendAway(world, 1, 1, trainee->uniq_id);
    });

    world.advance(-kWrong);
    EXPECT_EQ(cards(), 0) << "today has had its bonus";
    EXPECT_LE(eventEnds(), kAWeek);
    EXPECT_LE(arenaEnds(), kAWeek);
    EXPECT_LE(championshipPhaseEnds(), kAWeek);
    world.advance(2 * kDay);
    EXPECT_GT(cards(), 0);
    EXPECT_TRUE(town().works.empty());
    EXPECT_LT(town().fan_service->end_tm, world.now());
    EXPECT_TRUE(isBack(world, 1));
}

TEST_F(WrongClock, ofAFlatBatteryCostsNothingAfterwards) {
    constexpr double kYears = 26 * 365. * kDay;
    world.advance(10 * kDay);
    EXPECT_GT(cards(), 0);
    int term = eventTermOf(world).number;
    double end = eventEnds();
    world.advance(-kYears);
    EXPECT_EQ(cards(), 0) << "the day goes on";
    EXPECT_EQ(eventTermOf(world).number, term);
    world.advance(kYears);
    EXPECT_EQ(eventTermOf(world).number, term);
    EXPECT_NEAR(eventEnds(), end, kMinute);
    EXPECT_EQ(periodOf(world, 4 * kEventDays), 0) << "what is for newcomers is still there";
}

TEST_F(WrongClock, whenAnAccountBegan) {
    world.advance(kWrong);
    world.create();
    cards();
    eventEnds();
    arenaEnds();
    championshipPhaseEnds();
    world.advance(-kWrong);
    EXPECT_LE(eventEnds(), kAWeek);
    EXPECT_LE(arenaEnds(), kAWeek);
    EXPECT_LE(championshipPhaseEnds(), kAWeek);
}
