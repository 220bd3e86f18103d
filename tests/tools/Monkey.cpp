/*
 * Tests the tools that tap the screen by themselves. The first two tests look at the components:
 * where and how often they tap, and which callbacks of a button they reach. The other two let
 * runMonkey loose on a real screen and read its result, which holds the number of taps, a trail in
 * words and whether an error was logged.
 */
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Probe.h"
#include "engine/ui/Selectable.h"
#include "model/open/Players.h"
#include "tests/Log.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/MonkeyTestApp.h"
#include "tools/Screens.h"
#include "ui/EventListener.h"

#include <gtest/gtest.h>

#include <set>

using namespace Palvo::DebugMenu;
using RORUR::Ui::MonkeyTest;

namespace {

// The listener on an element of a real screen.
EventListener& listenerOn(std::string_view element) { return EventListener::Get(*engine::Probe::find(element)); }

// Play takes pixels, so the middle of the rect goes from the node's own space to the world and is
// then scaled.
Vec2 pixelOf(const Node& node) { return (node.world() * Vec3(node.rect().center())).xy() * Canvas::pixelsPerUnit(); }

}  // namespace

TEST(Monkey, tapsOnItsGridAtItsPace) {
    Clock::setByHand(0);
    settle(1);
    auto* monkey = Node::Create("monkey")->AddComponent<MonkeyTestApp>();
    std::vector<std::pair<int, int>> taps;
    monkey->onClick = unbound([&taps](int x, int y) { taps.emplace_back(x, y); });
    MonkeyTestApp::Setup(true, .2f);
    pass(1);
    EXPECT_TRUE(taps.empty()) << "there is no UI";

    Node::Create("empty")->AddComponent<Canvas>();
    engine::Window::openUnseen(59, 40);
    // At a pace of .2 s two frames of .11 s make one tap, so 100 frames make 50. The .02 s left
    // over are not carried on, or the 11 s would give 55.
    for (int i = 0; i < 100; ++i) pass(.11f);
    EXPECT_EQ(taps.size(), 50);
    pass(10);
    EXPECT_EQ(taps.size(), 51) << "one for a long frame";
    // Only whole cells of 20 pixels count: 59 by 40 holds two each way, at 0 and 20, and the 19
    // pixels left at the side get no tap.
    EXPECT_EQ(std::set(taps.begin(), taps.end()), (std::set<std::pair<int, int>>{{0, 0}, {0, 20}, {20, 0}, {20, 20}}));
}

TEST(Monkey, onlyThatOfTheGameClicksAListener) {
    open(New<Palvo::Scenes::PlayerList::Builder>());
    Node::Create("framework")->AddComponent<MonkeyTest>();
    Node::Create("game")->AddComponent<MonkeyTestApp>();
    int clicks = 0;
    auto& listener = listenerOn("mBtnSellSelected");
    // The two callbacks add 1 and 10, so one number tells which of them ran. The first monkey
    // reaches the button alone and makes 1; the second reaches both and adds 11.
    listener.node().GetComponent<Button>()->onClick = unbound([&clicks] { clicks += 1; });
    listener.mOnClick = unbound([&clicks] { clicks += 10; });
    Vec2 point = pixelOf(listener.node());
    MonkeyTest::Play(point.x, point.y);
    EXPECT_EQ(clicks, 1);
    MonkeyTestApp::Play(point.x, point.y);
    EXPECT_EQ(clicks, 12);
}

TEST(Monkey, stopsAtAnErrorAndTellsTheSameTapsForTheSameSeed) {
    expectError("planted");
    open(New<Palvo::Scenes::PlayerList::Builder>());
    // Each button now logs an error, so the run has to stop at the first one it hits, well short
    // of 500 taps.
    for (Canvas* canvas : Canvas::all())
        for (auto* control : canvas->node().GetComponentsInChildren<Button>()) control->onClick = [] { logError("planted"); };
    auto first = runMonkey(1, 500);
    ASSERT_TRUE(first.foundError);
    EXPECT_LT(first.taps, 500);
    // The trail ends with the very tap that set off the error, under the number that taps has
    // reached.
    EXPECT_TRUE(first.trail.back().starts_with("tap " + std::to_string(first.taps) + " at ")) << first.trail.back();
    EXPECT_NE(first.trail.back().find("on PlayerList: "), std::string::npos);
    // The screen is not opened again, so the second run meets the same planted buttons.
    EXPECT_EQ(runMonkey(1, 500).trail, first.trail);
}

TEST(Monkey, findsNoErrorInAShortRunFromHome) {
    settle(1);
    server();
    enterAt("HomeTop");
    auto run = runMonkey(1, 200);
    EXPECT_EQ(run.taps, 200);
    EXPECT_GT(run.trail.size(), 20);
    EXPECT_FALSE(run.foundError) << testing::PrintToString(run.trail);
}
