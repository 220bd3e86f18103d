#include "api/Club.h"
#include "api/Common.h"
#include "api/Menu.h"
#include "api/User.h"
#include "api/ZIzavCommon.h"
#include "engine/Files.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace sandbox;

TEST(Reminders, nameWhatIsWantedAndToCome) {
    World world(files::dataFolder() + "/worlds");
    world.create();
    Common::LoginAppRequest login;
    login.main = login.action = 1;
    ask(world, login);

    auto energyAt = [&] {
        auto list = ask(world, Common::HomeRequest())->notification;
        for (int i = 0; i < list.size(); ++i)
            EXPECT_EQ(list[i]->msg_type, i + 1) << "the device drops the old ones by their place";
        return list[1]->time;
    };
    auto energy = [&] { return ask(world, Common::HomeRequest())->resource->sche_en; };
    int full = world.career().resource->sche_en_max;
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
    world.advance(due - world.now() - 5);
    EXPECT_EQ(energy(), full - 1);
    EXPECT_NE(energyAt(), 0);
    EXPECT_EQ(ask(world, ZIzavCommon::ZIzavHomeRequest())->notification.size(), 2) << "the main career's building goes on";

    ask(world, User::NotificationSetRequest());
    EXPECT_EQ(energyAt(), 0) << "not wanted any more";
    world.advance(10);
    EXPECT_EQ(energy(), full);
}
