/*
 * Runs a countdown to its end and checks that the callback comes exactly once.
 */
#include "api/Club.h"
#include "engine/Clock.h"
#include "engine/ui.h"
#include "model/Context.h"
#include "tests/Hand.h"
#include "widgets/TownTopConstruction.h"

#include <gtest/gtest.h>

using namespace Palvo;

namespace {

struct View : Component {
    ELEMENT(TownTopConstruction, mWorks);
};

}  // namespace

TEST(TownTopConstruction, countsDownAndEndsOnce) {
    auto& works = *CreateFromTemplate<View>("view", Look::Page)->mWorks;
    Clock::setByHand(0);
    Context::SetServerTm(1000);
    auto schedule = New<HttpRequest::SSvBuildSchedule>();
    // The server time is 1000, so 2 seconds remain. After 150 frames the display is at zero but
    // the end isn't reported yet; by frame 240 it is, and the text is empty.
    schedule->sche_end_tm = 1002;
    int ended = 0;
    works.Update(schedule, unbound([&] { ++ended; }));
    EXPECT_EQ(shown("mTime"), "00:00:02");
    settle(150);
    EXPECT_EQ(shown("mTime"), "00:00:00");
    EXPECT_EQ(ended, 0);
    settle(90);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(shown("mTime"), "");
}
