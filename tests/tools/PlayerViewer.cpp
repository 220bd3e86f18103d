/*
 * Tests the screen that shows people by their ids and takes their pictures. The first test
 * searches, steps to neighbours and changes between kinds of people, reading the labels after each
 * step. The second writes the tool's text files before it opens the screen, runs both captures and
 * reads back the pictures and the report. Input lies in Debug/Capture and output in icon_src, both
 * beside the data folder.
 */
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/viewer/CaptureTool.h"

#include "engine/Files.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Selectable.h"
#include "tests/Log.h"
#include "tools/debug/Manager.h"

#include <gtest/gtest.h>
#include <regex>

using namespace Palvo::Scenes::PlayerViewer;

namespace {

void search(std::string_view id) {
    type("mInputField", id);
    Input::key(Key::Enter);
    settle(100);
}

// A file that is not there reads as empty, so the checks on its size or text fail in the ordinary
// way.
std::string file(const std::string& name) { return files::read(files::dataFolder() + "/../" + name).value_or(""); }
void write(const std::string& name, std::string_view text) {
    files::write(files::dataFolder() + "/../Debug/Capture/" + name + ".txt", text);
}

TEST(PlayerViewer, showsEverybodyByHisId) {
    open(New<Builder>());
    openBundles();
    // Comes before the first good id, since the capture button can complain of a missing model
    // only while none is shown.
    search("12a");
    EXPECT_NE(shown("mMessage").find("数値で入力してください"), std::string::npos);
    press("mBtnCapture");
    EXPECT_NE(shown("mMessage").find("モデルが表示されていません"), std::string::npos);

    search("0");
    EXPECT_EQ(flaws(), "");
    std::string first = shown("mValueTxt", 0);
    press("mBtnNext");
    EXPECT_NE(shown("mValueTxt", 0), first);
    press("mBtnPrev");
    EXPECT_EQ(shown("mValueTxt", 0), first);

    press("mTglMotionPlay");
    press("mBtnNext");
    EXPECT_TRUE(Node::KeptRoot()->FindBelow("mTglMotionPlay")->GetComponent<::Toggle>()->isOn()) << "for each player anew";
    press("mBtnPrev");

    // An id without data brings a message and leaves the player before it on show.
    search("77");
    EXPECT_NE(shown("mMessage").find("対象IDのデータが存在しません"), std::string::npos);
    EXPECT_EQ(shown("mValueTxt", 0), first);

    press("監督");
    EXPECT_EQ(shown("mValueTxt", 0), "-");
    search("0");
    press("エージェント");
    search("0");
    press("秘書");
    search("4000201");
    // The neighbour is the next id that exists, not the next number: 4000202 is passed over.
    EXPECT_NE(shown("mBtnNext").find("4000203"), std::string::npos);
    press("選手");
    EXPECT_EQ(shown("mValueTxt", 0), first) << "is still there";
    press("back");
    EXPECT_EQ(current(), "Title");
}

TEST(PlayerViewer, takesPicturesOfMany) {
    expectError("ID:77");
    // The lines mix both kinds of line ending, and two are malformed: one has a third field, one
    // has no number. If the 5 were taken for player_to, the range would be empty and the picture
    // of 1003 below would be missing.
    write("setting", "player_from\t1002\r\nplayer_to\t1003\nplayer_to\t5\t5\nagent_to\tx\n");
    write("any_player", "77\n\n1001\n");
    write("any_headcoach", "101\n");
    write("any_shield", "1001\n1001\n");

    open(New<Builder>());
    auto& menu = RORUR::DebugMenu::Manager::Create();
    openBundles();
    startDrawing();

    press("mBtnCaptureAll");
    settle(300);
    for (auto name : {"player/player_icon_s_001001", "player/player_icon_s_001003", "headcoach/manager_ic_s_000101"})
        EXPECT_GT(file(std::string("icon_src/") + name + ".png").size(), 4000u) << name;

    std::string report;
    for (auto& name : files::list(files::dataFolder() + "/../icon_src"))
        if (name.startsWith("report")) report = file("icon_src/" + std::string(name.c_str()));
    // 77 has no data and must not stop the run: 1001 follows it directly. The empty line between
    // the two in the list leaves no trace in the report.
    EXPECT_NE(
        report.find(
            "[ERROR] ID:77 ErrCode:10000 ErrMsg:このIDのデータはありません。\n[INFO] SUCCESS ID:1001\n[INFO] ========== PLAYER CAPTURE  END"),
        std::string::npos)
        << report;

    // The time taken stays under a minute, and its seven decimals may be absent.
    EXPECT_TRUE(std::regex_search(report, std::regex("^00:00:\\d\\d(\\.\\d{7})?\n"))) << report;

    EXPECT_FALSE(menu.Show());
    press("mBtnCaptureCards");
    settle(600);
    // The list names the same card twice, and the second picture must not overwrite the first.
    EXPECT_EQ(files::list(files::dataFolder() + "/../icon_src/shield").size(), 2) << "the second one is numbered";
}

}  // namespace
