/*
 * Checks the debug menu, meaning its pages, widgets and log tabs, and the tools that the title
 * offers in a development build. startMenu() boots the game and returns the one menu that the
 * program shares. Widgets change when the menu is drawn, so a test presses or types first, lets
 * the screen settle and then reads the values. The title tests set the build before opening the
 * title.
 */
#include "engine/Settings.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "model/open/Start.h"
#include "shell/login/Manager.h"
#include "tests/Log.h"
#include "tests/Screens.h"
#include "tools/debug/FitGUI.h"
#include "tools/debug/Manager.h"
#include "tools/debug/Tools.h"

#include <gtest/gtest.h>

#include <thread>

using namespace RORUR::DebugMenu;
namespace FitGUI = RORUR::Common::FitGUI;

namespace {

Manager& startMenu() {
    boot();
    Palvo::DebugMenu::StartDebugMenu();
    return *Manager::Instance();
}

TEST(DebugMenu, leadsThroughItsPagesAndSwitchesAFlagOnce) {
    Manager& menu = startMenu();
    int switches = 0;
    // Has to be set before the presses, the last of which turns the flag on.
    menu.flag().onSwitchFlag = unbound([&] { ++switches; });
    for (auto name : {"DebugMenu", "System", "デバッグログ", "ログのファイル保存を無効化"}) press(name);
    EXPECT_EQ(menu.findTab("Root")->top().getPath(), " / Root / System / デバッグログ");
    // The flag is already on, so setting it again switches nothing, and Dummy is not taken at all.
    // The one switch counted is the press above.
    menu.flag().SetFlag(FlagType::DisableLogFile);
    menu.flag().SetFlag(FlagType::Dummy);
    EXPECT_EQ(switches, 1);
    EXPECT_FALSE(menu.flag().GetFlag(FlagType::Dummy));
    // Top leaves the pages for the root at once, and a further Back there keeps the root panel on
    // top.
    for (auto name : {"Back", "パフォーマンス", "Top", "Back", "Close"}) press(name);
    EXPECT_EQ(&menu.findTab("Root")->top(), &menu.RootPanel());
    EXPECT_FALSE(menu.Show());
}

TEST(DebugMenu, widgetsTakeFingersAndKeys) {
    Manager& menu = startMenu();
    Panel& root = menu.RootPanel();
    auto& text = root.addText("Name", {});
    // The starting value 9 lies above the limit 4 and is held to it.
    auto& speed = root.addSliderText("Speed", {}, 9, 4, 2);
    auto& grid = root.addSelectionGrid("Kind", {"one", "two"}, {}, 7);
    // Adding a text under a name already in use returns the existing one, so there is no second
    // widget.
    EXPECT_EQ(&root.addText("Name", {}, "first"), &text);
    EXPECT_EQ(speed.Value(), 4);

    int side = 0;
    Array<bool> ticks(3);
    // Both widgets keep no value of their own: each drawing passes in side and ticks and takes the
    // new state back, so these must live as long as the menu draws them.
    root.onDraw = unbound([&] {
        side = FitGUI::SelectLR("Side", side, {{1, "a"}, {2, "b"}, {3, "c"}}, 100);
        FitGUI::SelecMulitList("Ticks", ticks, {{1, "x"}, {2, "y"}, {3, "z"}}, 80, 4);
    });
    // One step left from the first of three entries goes round to index 2. AllON ticks all three,
    // and pressing y then takes the middle one away.
    for (auto name : {"DebugMenu", "two", "＜", "AllON", "y", "Name"}) press(name);
    Input::type("秘書");
    settle();
    EXPECT_EQ(text.Value(), "秘書");

    Input::SetTypist(nullptr);  // as a press on the game does
    press("Name");
    // Puts the caret behind the text already there, so that the next character is added at the
    // end.
    Input::key(Key::End);
    settle();
    Input::type("長");
    settle();
    EXPECT_EQ(text.Value(), "秘書長");
    EXPECT_EQ(grid.Value(), 1);
    EXPECT_EQ(side, 2);
    EXPECT_TRUE(ticks[0] && !ticks[1] && ticks[2]);
}

TEST(DebugMenu, opensOnAWorkersErrorAndKeepsTheNewestLines) {
    expectError("broken");
    Manager& menu = startMenu();
    // Keeps warnings from opening the menu; an error opens it all the same.
    menu.flag().SetFlag(FlagType::DisableLogAutoDispWarning);
    // Each line is cut from 300 to 256 characters, and forty of them are more than the log holds,
    // so it ends at exactly MaxLength with the newest first.
    for (int i = 0; i < 40; ++i) logInfo(std::string(300, 'x'));
    logWarning("odd");
    settle();
    EXPECT_FALSE(menu.Show());
    EXPECT_TRUE(menu.messages().GetLog().startsWith("--\n" + std::string(256, 'x') + "\n--\n"));
    EXPECT_EQ(menu.messages().GetLog().size(), Log::MaxLength);
    // The error comes from another thread, and the menu opens when the main thread settles. Tab 1
    // holds errors and warnings, the newest at the top.
    std::thread([] { logError("broken"); }).join();
    settle();
    EXPECT_TRUE(menu.Show());
    EXPECT_EQ(menu.TabIndex(), 1);
    EXPECT_TRUE(menu.errors().GetLog().startsWith("--[[Error]]--\nbroken\n--[[Warning]]--\nodd\n"));
}

TEST(DebugMenu, theTitleOfADevelopmentBuildSaysWhoseAccountItIsAndLeadsToATool) {
    Settings::Set("build", "development");
    open(New<Palvo::Scenes::Title::Builder>());
    settle(200);
    press("btnDebug");
    EXPECT_EQ(shown("_txtUUID"), std::string("UUID:") + RORUR::Login::Manager::Uuid().c_str());
    press("btnDramaManager");
    settle(100);
    // "1x" is not a number, so the press leads nowhere and the screen stays.
    type("inputDramaId", "1x");
    press("btnPlayDrama");
    EXPECT_EQ(current(), "DramaManager");
    type("inputDramaId", "1");
    press("btnPlayDrama");
    settle(100);
    EXPECT_EQ(current(), "Drama");
}

TEST(DebugMenu, theTitleShowsATournamentWithoutTheMenuAndChoosesAServer) {
    Settings::Set("build", "development");
    // An entry is a name and an address. The title shows the name as a button, and pressing it
    // puts the address into the settings.
    Settings::Set("debug.servers", "there https://127.0.0.1:1/");
    open(New<Palvo::Scenes::Title::Builder>());
    settle(200);
    Manager& menu = Manager::Create();

    press("btnDebug");
    type("_inpTournament", "7");
    press("btnTournamentViewer");
    settle(100);
    ASSERT_EQ(current(), "TournamentViewer");
    EXPECT_TRUE(shown("mTtlText").starts_with("7: "));

    logWarning("not in the picture");
    settle();
    EXPECT_FALSE(menu.Show());

    press("back");
    settle(200);
    ASSERT_EQ(current(), "Title");
    // The viewer keeps warnings from opening the menu, but the flag is off again once the title is
    // back.
    EXPECT_FALSE(menu.flag().GetFlag(FlagType::DisableLogAutoDispWarning));

    press("btnDebug");
    // Warnings logged while the game turns to the other server would otherwise bring the menu up.
    menu.flag().SetFlag(FlagType::DisableLogAutoDispWarning);
    press("there");
    settle(200);
    EXPECT_EQ(Settings::Get("server.root"), "https://127.0.0.1:1/");
    EXPECT_NE(current(), "Title") << "the game begins anew";
}

}  // namespace
