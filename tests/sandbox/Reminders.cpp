/*
 * Tests the reminders that a home reply carries for the device to show later. Each test creates
 * its own World, logs in, asks for home and reads the notification list, where a time of 0 means
 * that nothing is due. The clock moves by world.advance, so later steps build on where earlier
 * ones left it. The time zone set here holds for the whole process.
 */
#include "api/Club.h"
#include "api/Common.h"
#include "api/Menu.h"
#include "api/User.h"
#include "api/ZIzavCommon.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Shop.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace sandbox;

TEST(Reminders, ofAPassComeInTheMorning) {
    // The clocks go forward on the last Sunday of March and back on that of October; tzset makes
    // the C library take the rule over.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);  // Central Europe
    tzset();
    World world(files::dataFolder() + "/worlds");
    world.create();
    Common::LoginAppRequest login;
    login.main = login.premium_pass = 1;
    ask(world, login);
    world.transact(Mode::Main, [&] { grantPass(world, kPremiumPass); });
    double end = shopOf(world).passes[0]->until;

    // A reminder that is due must fall on nine o'clock local time; 0 skips that check.
    auto due = [&](int type) {
        double time = rowOf(ask(world, Common::HomeRequest())->notification, &SSvNotification::msg_type, type).time;
        if (time) EXPECT_EQ(localDateText(time, "HH:mm"), "09:00");
        return time;
    };
    constexpr int kEndsSoon = GameDef::NOTIFICATION_MESSAGE_TYPE_PREMIUM_PASS_DEADLINE,
                  kHasEnded = GameDef::NOTIFICATION_MESSAGE_TYPE_PREMIUM_PASS_EXPIRED;
    double soon = due(kEndsSoon);
    double ended = due(kHasEnded);
    EXPECT_TRUE(end - kDay <= soon && soon < end);
    EXPECT_TRUE(end <= ended && ended < end + kDay);

    // One second after the end the warning is gone, while the other reminder keeps its time.
    world.advance(end - world.now() + 1);
    EXPECT_EQ(due(kEndsSoon), 0);
    EXPECT_EQ(due(kHasEnded), ended) << "it holds until that morning";
    world.advance(kDay);
    EXPECT_EQ(due(kHasEnded), 0);

    // This is 16:00 on Saturday 28 March. The next nine o'clock is 16 hours away, not 17, so
    // counting with 24-hour days would give 10:00 and fail in due.
    constexpr double kEveOfSummerTime = 2121865200;  // in March 2037
    world.advance(kEveOfSummerTime - kDay - world.now());
    world.transact(Mode::Main, [&] { shopOf(world).passes[0]->until = kEveOfSummerTime; });
    EXPECT_GT(due(kHasEnded), kEveOfSummerTime) << "the clocks are put forward that night";
}

TEST(Reminders, nameAnEndByItsDateSinceTheyMayComeLate) {
    setenv("TZ", "CST6CDT,M3.2.0,M11.1.0", 1);  // Chicago, where it is nine o'clock in winter when a day ends in Japan
    tzset();
    World world(files::dataFolder() + "/worlds");
    world.create();
    Common::LoginAppRequest login;
    login.main = login.premium_pass = 1;
    ask(world, login);

    auto names = [&](int type, double end) {
        auto list = ask(world, Common::HomeRequest())->notification;
        return rowOf(list, &SSvNotification::msg_type, type).msg.contains(localDateText(end, "yyyy/MM/dd HH:mm"));
    };
    EXPECT_TRUE(names(GameDef::NOTIFICATION_MESSAGE_TYPE_MAIN, double(eventTermOf(world).end)));

    // Nine o'clock in winter time on 1 November; 24 hours earlier it is ten o'clock in summer
    // time.
    constexpr double kClocksArePutBack = 2140700400;  // in the night before this morning, in November 2037
    world.advance(kClocksArePutBack - 5 * kDay - world.now());
    // Both passes run, but only the entry at index 1 gets another end, so the message must take
    // its date from there.
    world.transact(Mode::Main, [&] {
        for (int pass : {kPremiumPass, kTrainingPass}) grantPass(world, pass);
    });
    for (double end : {kClocksArePutBack - kDay, kClocksArePutBack}) {
        world.transact(Mode::Main, [&] { shopOf(world).passes[1]->until = end; });
        EXPECT_TRUE(names(GameDef::NOTIFICATION_MESSAGE_TYPE_PREMIUM_PASS_DEADLINE, end));
    }
}

TEST(Reminders, nameWhatIsWantedAndToCome) {
    World world(files::dataFolder() + "/worlds");
    world.create();
    Common::LoginAppRequest login;
    login.main = login.action = 1;
    ask(world, login);

    // The entry at index 1 is the one about energy; it stays in the list with time 0 when there is
    // nothing to announce.
    auto energyAt = [&] {
        auto list = ask(world, Common::HomeRequest())->notification;
        for (int i = 0; i < list.size(); ++i)
            EXPECT_EQ(list[i]->msg_type, i + 1) << "the device drops the old ones by their place";
        return list[1]->time;
    };
    auto energy = [&] { return ask(world, Common::HomeRequest())->resource->sche_en; };
    int full = world.career().resource->sche_en_max;
    // Energy grows with time, so the moment it is counted from has to be set together with the
    // points.
    auto leave = [&](int points) {
        world.transact(Mode::Main, [&] {
            world.career().resource->sche_en = points;
            world.career().energy_at = world.now();
        });
    };

    leave(full);
    EXPECT_EQ(energyAt(), 0);

    leave(full - 3);
    double due = energyAt();
    // Five seconds too early, two of the three missing points are back: full - 3 + 2 = full - 1.
    world.advance(due - world.now() - 5);
    EXPECT_EQ(energy(), full - 1);
    EXPECT_NE(energyAt(), 0);
    EXPECT_EQ(ask(world, ZIzavCommon::ZIzavHomeRequest())->notification.size(), 2) << "the main career's building goes on";

    ask(world, User::NotificationSetRequest());
    EXPECT_EQ(energyAt(), 0) << "not wanted any more";
    // Now it is five seconds past the due time: energy fills up whether or not a reminder is
    // wanted.
    world.advance(10);
    EXPECT_EQ(energy(), full);
}
