/*
 * Tests downloads that run behind the screens, with errors and stalls queued on the test server,
 * and the bar that shows loading progress. Each request names its files, a callback and how many
 * further rounds may follow a failed one. The callbacks write into a log, which shows both the
 * result and that it was reported just once.
 */
#include "shell/BackgroundDownload.h"

#include "engine/Files.h"
#include "framework/ab/Manager.h"
#include "shell/LoadBar.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using RORUR::Ab::Manager;

namespace {

constexpr const char *kEmblem = "emblem00.png", *kItem = "item_ic_00.png";

// Queues that many errors for one file; requests after them are answered normally.
void fail(const char* name, int times) {
    while (times--) server().next(name, "error");
}

}  // namespace

TEST(BackgroundDownload, triesAgainWhatIsMissing) {
    openBundles();
    std::string log;
    auto completed = unbound([&](bool ok) { log += ok ? "done " : "gave up "; });
    fail(kEmblem, 5);
    // Five errors outlast the first round, and the one further round allowed here comes only after
    // some time. The unknown name does not keep the request from succeeding.
    BackgroundDownload::RequestDownload({kEmblem, kItem, "unknown"}, completed, 1);
    settle(60);
    EXPECT_TRUE(Manager::Exists(kItem)) << "the others go on";
    EXPECT_TRUE(BackgroundDownload::IsDownloading());
    EXPECT_FALSE(BackgroundDownload::IsSuccess());
    pass(5);
    settle();
    EXPECT_TRUE(Manager::Exists(kEmblem));
    EXPECT_EQ(log, "done ");

    // Without its cached copy the file has to be fetched again, this time with no further round.
    Manager::RemoveCacheFile(Manager::GetData(kEmblem));
    fail(kEmblem, 5);
    BackgroundDownload::RequestDownload({kEmblem}, completed, 0);
    settle(60);
    EXPECT_EQ(log, "done gave up ");
    EXPECT_FALSE(BackgroundDownload::IsDownloading());
}

TEST(BackgroundDownload, endsThoughTheDiskTakesNothing) {
    // Has to happen before the bundles are opened: a plain file in this place keeps the folder
    // from being made, so nothing can be stored.
    files::write(files::cacheFolder() + "/AssetBundle", "a file in the folder's place");
    openBundles();
    std::string log;
    fail(kItem, 5);
    BackgroundDownload::RequestDownload(
        {kEmblem, kItem}, unbound([&](bool ok) { log += ok ? "done " : "gave up "; }), BackgroundDownload::kForEver);
    settle(60);
    EXPECT_TRUE(BackgroundDownload::IsDownloading()) << "a file that did not come is tried again";
    pass(5);
    settle();
    EXPECT_EQ(log, "done ");
}

TEST(BackgroundDownload, givesWayToANewRequest) {
    openBundles();
    std::string log;
    server().next(kItem, "stall");  // or the old request could be through within a frame
    BackgroundDownload::RequestDownload({kEmblem, kItem}, unbound([&](bool) { log += "old "; }), 0);
    pass(0);
    pass(0);
    // The new request takes the place of the running one, whose callback is never called and whose
    // stalled file never arrives.
    BackgroundDownload::RequestDownload({kEmblem}, unbound([&](bool) { log += "new "; }), 0);
    settle();
    EXPECT_EQ(log, "new ");
    EXPECT_TRUE(Manager::Exists(kEmblem));
    EXPECT_FALSE(Manager::Exists(kItem));
}

TEST(LoadBar, countsSteps) {
    boot();
    // A step taken before there is a bar does not count, for the first reading is still 70.0.
    LoadBar::ShowProgressNextStep();
    LoadBar::ShowDownloadBar(LoadBar::MODE::TUTORIAL_MATCH, 4);
    // Four steps share the remaining 30 percent, 7.5 each; the step after the last one stays at
    // 100.
    for (const char* expected : {"70.0 %", "77.5 %", "85.0 %", "92.5 %", "100.0 %", "100.0 %"}) {
        EXPECT_EQ(shown("m_text_gauge"), expected);
        LoadBar::ShowProgressNextStep();
    }
    picture("loadbar");
    EXPECT_EQ(flaws(), "");
    LoadBar::DisposeInstanceIfExist();
    settle(1);
    EXPECT_EQ(shown("m_text_gauge"), "");
}
