/*
 * Checks the clock and the stamina that Context keeps. Frames move the server's time on from the
 * last value told, stamina points fall due as it goes by, and story phases belong to a game mode.
 * The wall clock and the length of frames are set by hand, so the expected seconds are exact.
 */
#include "model/Context.h"

#include "api/ByMode.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/Clock.h"
#include "engine/Loop.h"

#include <gtest/gtest.h>

using namespace Palvo;

TEST(Context, theServersTimeRunsOnWhateverTheWallClockDoes) {
    Clock::setByHand(1'700'000'000'000);
    EXPECT_EQ(Context::serverTm(), 0);
    // These 0.8 seconds come before the time is told and must not count: with them, the next 0.5
    // would already make 5001.
    engine::Loop::frame(.8f);
    Context::SetServerTm(5000);
    engine::Loop::frame(.5f);
    EXPECT_EQ(Context::serverTm(), 5000);
    engine::Loop::frame(2.5f);
    Clock::setByHand(1'000'000'000'000);
    EXPECT_EQ(Context::serverTm(), 5003);
    EXPECT_EQ(Context::GetTimeEstimate(4993), 0);
    EXPECT_EQ(Context::GetTimeEstimate(4993, false), -10);
}

TEST(Context, staminaComesBackPointByPoint) {
    Clock::setByHand(0);
    Context::SetServerTm(1000);
    auto info = New<HttpRequest::SSvResourceInfo>();
    info->sche_en = 8;
    info->sche_en_max = 10;
    info->sche_en_surplus_sec = 300;
    info->sche_en_recovery_sec = 600;
    int shown = 0;
    Context::onResourcesChanged = unbound([&shown] { ++shown; });
    Context::SetResourceInfo(info);
    EXPECT_EQ(Context::GetTimeEstimate(), 300);

    engine::Loop::frame(299);
    EXPECT_EQ(info->sche_en, 8);
    Context::SetResourceInfo(info);  // it goes on where it was
    engine::Loop::frame(1);
    EXPECT_EQ(info->sche_en, 9);

    engine::Loop::frame(600);
    engine::Loop::frame(600);
    EXPECT_EQ(info->sche_en, 10);
    EXPECT_EQ(Context::GetTimeEstimate(), 0);
    // Two calls of SetResourceInfo and two points gained make four; the last 600 seconds, with
    // stamina full, tell nobody.
    EXPECT_EQ(shown, 4);
}

TEST(Context, staminaAlsoComesBackWhileAWindowKeepsTheReply) {
    Clock::setByHand(0);
    Context::SetServerTm(1000);
    auto info = New<HttpRequest::SSvResourceInfo>();
    info->sche_en_max = 10;
    info->sche_en_surplus_sec = 3;
    info->sche_en_recovery_sec = 600;
    info->told_tm = 1000;

    engine::Loop::frame(7);
    Context::SetServerTm(1007);  // another reply, which tells nothing of resources
    Context::SetResourceInfo(info);
    // Seven seconds have passed since told_tm: the first 3 gave a point, and the other 4 leave 596
    // of 600.
    EXPECT_EQ(info->sche_en, 1);
    EXPECT_EQ(Context::GetTimeEstimate(), 596);

    Context::ReserveResourceInfo(clone(info));
    engine::Loop::frame(100);
    Context::SetServerTm(1107);
    Context::ApplyResourceInfo();
    EXPECT_EQ(Context::GetTimeEstimate(), 496);

    auto kept = clone(info);
    Context::SetServerTm(200);  // the server's clock has been put back
    Context::SetResourceInfo(kept);
    // A time before the one the record was told at counts as no time gone, so the 496 stay.
    EXPECT_EQ(Context::GetTimeEstimate(), 496);
}

TEST(Context, storyPhasesFollowTheMode) {
    Context::SetDramaPlayPhase({1, 2});
    EXPECT_TRUE(Context::IsExistDramaPlayPhase({2}));
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    // The phases were set under the former mode and don't carry over to this one.
    EXPECT_FALSE(Context::IsExistDramaPlayPhase({2}));
    EXPECT_EQ(Context::GetLockMes(5), "");
}
