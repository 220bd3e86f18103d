/*
 * Checks how the game deals with the desktop around it: links handed from a second start to the
 * running game, and reminders shown as notifications or left to timers. Links go through files in
 * the data folder's "links" and reach CustomScheme once the running LinkInbox has received them.
 * For reminders the tests play the other side themselves, with a small D-Bus server on a second
 * thread and with shell scripts in place of the systemd tools. The clock, the environment and the
 * working directory are shared by the whole process.
 */
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "engine/Settings.h"
#include "engine/device/Device.h"
#include "framework/CustomScheme.h"
#include "framework/LinkInbox.h"
#include "framework/SessionReminders.h"
#include "sandbox/server/host/Links.h"
#include "tests/Log.h"

#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <systemd/sd-bus.h>

#include <filesystem>
#include <future>

using namespace RORUR::Common::NativePlugin;

TEST(Desktop, aSecondStartHandsItsLinksToTheGameThatRuns) {
    LinkInbox running;
    // False means that no other game took the links, so this start goes on as the game. Its own
    // link isn't queued either: it is missing from the list at the end.
    EXPECT_FALSE(running.HandOver({"game://own"}));
    EXPECT_FALSE(LinkInbox().HandOver({}));
    EXPECT_TRUE(LinkInbox().HandOver({"game://a", "game://b"}));
    running.Receive();
    // The second call finds nothing new; a link that was received twice would stand in the list
    // twice.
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
    // Makes HandOver believe in another game while no LinkInbox lives. The temporary that hands
    // over is gone at the end of its statement, so the link has to outlast it for the next one to
    // receive.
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
    // Anybody may write here until the first LinkInbox is made, which has to narrow the existing
    // folder to 0700 and not just create missing ones with that mode.
    chmod(folder.c_str(), 0777);
    auto first = std::make_unique<LinkInbox>();
    struct stat about;
    ASSERT_EQ(stat(folder.c_str(), &about), 0);
    EXPECT_EQ(about.st_mode & 0777, 0700u);

    LinkInbox second;
    LinkInbox().HandOver({"game://a"});
    // While first lives, second takes nothing and the one file stays. Once first is gone, the same
    // call takes it over, so the right to receive is asked for again in Receive and not settled
    // when the object is made.
    second.Receive();
    EXPECT_EQ(files::list(folder).size(), 1);
    first.reset();
    second.Receive();
    EXPECT_EQ(files::list(folder).size(), 0);
    // Taken, because second counts as the running game by now.
    EXPECT_TRUE(LinkInbox().HandOver({"game://b"}));
}

TEST(Desktop, aReminderIsNotLateWhenTheComputerSlept) {
    // Nobody listens at this address, so showing a reminder fails with a complaint that carries
    // its text. That is how the test sees which one came due.
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/none", 1);
    Clock::setByHand(0);
    constexpr int64_t kHour = 3'600'000;
    engine::Device& device = engine::Device::get();
    device.remind(1, "old", kHour);
    // The same number replaces the earlier text, so "old" must not turn up in the complaint.
    device.remind(1, "new", kHour);
    device.remind(2, "cancelled", kHour);
    device.forget(2);
    engine::Loop::frame(1);
    EXPECT_EQ(takeComplaints(), "");
    // The clock jumps by an hour while the loop is told of one second. A reminder that added up
    // frame times would still have 3598 seconds to go.
    Clock::setByHand(kHour);
    engine::Loop::frame(1);
    EXPECT_EQ(takeComplaints(), "this computer shows no notifications: new\n");
}

// Plays the desktop's bus until it has heard so many notifications, and then ends. Returns them with the connections that they came
// by: "1:title:text 1:title:text ".
static std::string hearNotifications(int listener, int count) {
    struct Heard {
        int connection = 0, count = 0;
        std::string all;
    } heard;
    auto hear = [](sd_bus_message* message, void* heardSoFar, sd_bus_error*) {
        // A client has to introduce itself with Hello and get a name before it may send to others,
        // so without this answer no notification would follow.
        if (sd_bus_message_is_method_call(message, "org.freedesktop.DBus", "Hello"))
            return sd_bus_reply_method_return(message, "s", ":1.1");  // the connection's name

        auto& heard = *static_cast<Heard*>(heardSoFar);
        const char *program, *icon, *title, *text;
        unsigned replaced;
        // The first five arguments of a notification. A message of another shape fails to read and
        // is passed on with 0, uncounted.
        if (sd_bus_message_read(message, "susss", &program, &replaced, &icon, &title, &text) < 0) return 0;
        heard.all += Format::text("{0}:{1}:{2} ", heard.connection, title, text);
        if (!files::exists(icon)) heard.all += "without its icon ";
        // Above zero, which tells sd-bus that the message is dealt with.
        return ++heard.count;
    };

    while (heard.count < count) {
        int socket = accept(listener, nullptr, nullptr);
        if (socket < 0) return heard.all + "then nobody came";
        ++heard.connection;

        sd_bus* bus;
        sd_bus_new(&bus);
        sd_bus_set_fd(bus, socket, socket);
        sd_bus_set_server(bus, true, sd_id128_t{{1}});
        sd_bus_add_filter(bus, nullptr, hear, &heard);
        // The inner loop also ends when the client hangs up. The outer one then accepts the next
        // connection under a higher number, so a game that reconnects for its second notification
        // would yield "1:" and then "2:".
        sd_bus_start(bus);
        while (heard.count < count && sd_bus_process(bus, nullptr) >= 0) sd_bus_wait(bus, 10'000);
        // Closes the connection, so for the game the bus is gone when this function returns.
        sd_bus_flush_close_unref(bus);
    }
    return heard.all;
}

// Where the game looks for the desktop's bus from now on.
static int listenAsBus() {
    // A relative name, looked up from the working directory. The change of folder must therefore
    // come before bind, and the game finds the socket only while the process stays there.
    sockaddr_un address = {AF_UNIX, "bus"};
    int listener = socket(AF_UNIX, SOCK_STREAM, 0);
    std::filesystem::current_path(files::dataFolder());  // so that the address is short enough for a socket
    EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    listen(listener, 5);
    timeval patience = {.tv_sec = 10};  // for a game that doesn't come
    // Ends the accept in hearNotifications as well, which then returns "then nobody came" instead
    // of hanging the test.
    setsockopt(listener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=bus", 1);
    return listener;
}

// GNOME asks whose a notification is, and drops it when that program has left the bus.
TEST(Desktop, theGameStaysOnTheBusOfItsReminders) {
    int listener = listenAsBus();
    auto heardAfter = [&](std::initializer_list<const char*> messages) {
        // On its own thread, because accept blocks while this thread has to keep the game's frames
        // going.
        auto heard = std::async(hearNotifications, listener, int(messages.size()));
        for (const char* message : messages) {
            engine::Device::get().remind(1, message, 0);
            engine::Loop::frame(1);
        }
        while (heard.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) engine::Loop::frame(1);
        return heard.get();
    };
    // Both came by connection 1, and the text is escaped so that the desktop doesn't read it as
    // markup.
    EXPECT_EQ(heardAfter({"one", "<b>R&D</b>"}), "1:PALVO:one 1:PALVO:&lt;b&gt;R&amp;D&lt;/b&gt; ");
    // A new call counts its connections from 1 again. The game has to notice that the old one was
    // closed and connect anew, without losing this reminder.
    EXPECT_EQ(heardAfter({"after the bus was started anew"}), "1:PALVO:after the bus was started anew ");
}

TEST(Desktop, aBusThatNeverAnswersDoesNotHoldUpTheGame) {
    // The system completes the connection from the listen queue, but nobody accepts it, so Hello
    // stays without an answer.
    listenAsBus();
    engine::Device::get().remind(1, "unheard", 0);
    double start = Clock::realTime();
    for (int i = 0; i < 3; ++i) engine::Loop::frame(1);
    EXPECT_LT(Clock::realTime() - start, 5);
}

TEST(Desktop, remindersThatAreStillToComeBecomeTimers) {
    namespace Reminders = RORUR::SessionReminders;
    std::string bin = files::cacheFolder() + "/bin";
    for (const char* tool : {"/systemctl", "/systemd-run"}) {
        // Each call appends its arguments as one line to "calls". PATH is set to this single
        // folder below, so "$PATH/calls" is a file in it.
        files::write(bin + tool, "#!/bin/sh\necho \"$*\" >>\"$PATH/calls\"\n");
        chmod((bin + tool).c_str(), 0700);
    }
    setenv("PATH", bin.c_str(), 1);

    Reminders::Begin();
    Reminders::Keep(1, "past", 1000);
    // Milliseconds, which become the 9000000000 seconds of the calendar entry. The reminder at
    // 1000 is long past and gets no timer.
    Reminders::Keep(2, "$HOME & <b> are full", 9'000'000'000'000);
    Reminders::Keep(3, "cancelled", 9'000'000'000'000);
    Reminders::Forget(3);
    Reminders::HandOver();

    auto calls = String(files::read(bin + "/calls").value_or("")).trim().split("\n");
    ASSERT_EQ(calls.size(), 2);
    EXPECT_TRUE(calls[0].contains("stop palvo-reminder-*.timer"));
    EXPECT_TRUE(calls[1].contains("--unit=palvo-reminder-2 --on-calendar=@9000000000 "));
    EXPECT_TRUE(calls[1].contains(" PALVO 0 /"));  // GNOME would drop what busctl sends as "palvo"
    // The dollar is doubled because systemd would otherwise put in a variable, and the text is
    // escaped as markup. Then come two empty lists and the default timeout.
    EXPECT_TRUE(calls[1].endsWith(" PALVO $$HOME &amp; &lt;b&gt; are full 0 0 -1"));
}
