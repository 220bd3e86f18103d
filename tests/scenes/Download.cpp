/*
 * Drives the download that starts on the options screen and checks its messages, its gauge and
 * which files exist afterwards. Each test first calls begin(), which leaves two files to fetch. A
 * test that wants trouble then queues the server's answer for one of them, and this has to happen
 * before the download is confirmed.
 */
#include "engine/ui/Probe.h"
#include "framework/ab/Manager.h"
#include "model/open/Options.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using RORUR::Ab::Manager;

namespace {

constexpr const char* kEmblem = "emblem00.png";

// All files but two are here.
void begin() {
    boot();
    logIn();
    Manager::LoadInitializeData(true, false, {}, {});
    settle();
    // The order matters: first the whole list is marked as present, then two entries are taken
    // back. The other way round, nothing would be left to fetch.
    for (auto& data : Manager::StorageSaveDataList()) data->state = RORUR::Ab::Data::State::Exists;
    for (const char* name : {kEmblem, "item_ic_00.png"}) Manager::GetData(name)->state = RORUR::Ab::Data::State::Unknown;
    open(New<OptionTop::Builder>());
    press("mDownloadBtnPi");
}

void start() {
    press("mBtnOkPi");
    press("OK");
}

TEST(Downloads, bringWhatIsMissing) {
    begin();
    EXPECT_NE(shown("mTextInfoPi").find("0.1 MB"), std::string::npos) << shown("mTextInfoPi");
    start();
    EXPECT_EQ(shown("mMessageTxt"), "ダウンロードが完了しました。");
    EXPECT_EQ(shown("mTextGauge"), "100%");
    press("OK");
    EXPECT_EQ(current(), "OptionTop");
    EXPECT_TRUE(Manager::Exists(kEmblem));
    press("mDownloadBtnPi");
    EXPECT_FALSE(usable("mBtnOkPi")) << "nothing is missing";
}

TEST(Downloads, endWithWhatWentWrong) {
    begin();
    // Queued six times, so that asking again for the same file fails too.
    for (int i = 0; i < 6; ++i) server().next(kEmblem, "error");
    start();
    // Thirty bytes are the first ten characters here, as each takes three bytes in UTF-8. What
    // follows them in the message is left open.
    EXPECT_EQ(shown("mMessageTxt").substr(0, 30), std::string("データを取得できませんでした。").substr(0, 30));
    press("OK");
    EXPECT_EQ(current(), "OptionTop");
}

// Presses without waiting until all is done.
void tap(const char* what) {
    engine::Probe::press(*engine::Probe::find(what));
    pass(.02f);
    engine::Probe::release();
    // Twenty steps of 0.02 s give the screen 0.4 s to react. Waiting for the end of the work
    // wouldn't do, as the stalled file keeps it from ending.
    for (int i = 0; i < 20; ++i) pass(.02f);
}

TEST(Downloads, canBeStopped) {
    begin();
    server().next(kEmblem, "stall");
    press("mBtnOkPi");
    tap("OK");
    picture("downloading");
    tap("mBtnCancelPi");
    // Declining the question lets the download go on; only the second round, answered with OK,
    // stops it.
    tap("キャンセル");
    EXPECT_EQ(current(), "OptionDownloading");
    tap("mBtnCancelPi");
    tap("OK");
    settle();
    EXPECT_EQ(current(), "OptionTop");
    EXPECT_FALSE(Manager::Exists(kEmblem));
}

}  // namespace
