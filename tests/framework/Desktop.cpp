#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Loop.h"
#include "engine/Settings.h"
#include "engine/device/Device.h"
#include "framework/CustomScheme.h"
#include "framework/LinkInbox.h"
#include "framework/SessionReminders.h"
#include "sandbox/server/host/Links.h"
#include "tests/Log.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

using namespace RORUR::Common::NativePlugin;

TEST(Desktop, aSecondStartHandsItsLinksToTheGameThatRuns) {
    LinkInbox running;
    EXPECT_FALSE(running.HandOver({"game://own"}));
    EXPECT_FALSE(LinkInbox().HandOver({}));
    EXPECT_TRUE(LinkInbox().HandOver({"game://a", "game://b"}));
    running.Receive();
    running.Receive();
    CustomScheme::AnalyzeCustomScheme();
    EXPECT_EQ(String::join(" ", CustomScheme::GetURLSchemeList()), "game://a game://b");
}

TEST(Desktop, aSecondStartWithoutALinkCallsTheGameToTheFront) {
    EXPECT_FALSE(sandbox::callGame());
    LinkInbox running;
    EXPECT_TRUE(sandbox::callGame());
    running.Receive();
    EXPECT_EQ(files::list(files::dataFolder() + "/links").size(), 0);
    CustomScheme::AnalyzeCustomScheme();
    EXPECT_TRUE(CustomScheme::GetURLSchemeList().empty());
}

TEST(Desktop, aLinkWaitsForAGameThatIsStillStarting) {
    Settings::Set("other_runs", "1");
    EXPECT_TRUE(LinkInbox().HandOver({"game://a"}));
    Settings::Set("other_runs", "");
    LinkInbox().Receive();
    CustomScheme::AnalyzeCustomScheme();
    EXPECT_EQ(String::join(" ", CustomScheme::GetURLSchemeList()), "game://a");
}

TEST(Desktop, onlyThePlayerCanLeaveLinksAndOnlyOneGameTakesThem) {
    std::string folder = files::dataFolder() + "/links";
    files::makeFolder(folder);
    chmod(folder.c_str(), 0777);
    auto first = std::make_unique<LinkInbox>();
    struct stat about;
    ASSERT_EQ(stat(folder.c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777, 0700u);

    LinkInbox second;
    LinkInbox().HandOver({"game://a"});
    second.Receive();
    EXPECT_EQ(files::list(folder).size(), 1);
    first.reset();
    second.Receive();
    EXPECT_EQ(files::list(folder).size(), 0);
    EXPECT_TRUE(LinkInbox().HandOver({"game://b"}));
}

TEST(Desktop, aReminderIsNotLateWhenTheComputerSlept) {
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/none", 1);
    Clock::setByHand(0);
    constexpr int64_t kHour = 3'600'000;
    engine::Device& device = engine::Device::get();
    device.remind(1, "old", kHour);
    device.remind(1, "new", kHour);
    device.remind(2, "cancelled", kHour);
    device.forget(2);
    engine::Loop::frame(1);
    EXPECT_EQ(takeComplaints(), "");
    Clock::setByHand(kHour);
    engine::Loop::frame(1);
    EXPECT_EQ(takeComplaints(), "this computer shows no notifications: new\n");
}

TEST(Desktop, remindersThatAreStillToComeBecomeTimers) {
    namespace Reminders = RORUR::SessionReminders;
    std::string bin = files::cacheFolder() + "/bin";
    for (const char* tool : {"/systemctl", "/systemd-run"}) {
        files::write(bin + tool, "#!/bin/sh\necho \"$*\" >>\"$PATH/calls\"\n");
        chmod((bin + tool).c_str(), 0700);
    }
    setenv("PATH", bin.c_str(), 1);

    Reminders::Begin();
    Reminders::Keep(1, "past", 1000);
    Reminders::Keep(2, "$HOME; is full", 9'000'000'000'000);
    Reminders::Keep(3, "cancelled", 9'000'000'000'000);
    Reminders::Forget(3);
    Reminders::HandOver();

    auto calls = String(files::read(bin + "/calls").value_or("")).trim().split("\n");
    ASSERT_EQ(calls.size(), 2);
    EXPECT_TRUE(calls[0].contains("stop palvo-reminder-*.timer"));
    EXPECT_TRUE(calls[1].contains("--unit=palvo-reminder-2 --on-calendar=@9000000000 "));
    EXPECT_TRUE(calls[1].contains("$$HOME; is full"));
}
