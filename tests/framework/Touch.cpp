/*
 * Plays fingers on an unseen window and checks which gestures are told from them. A test adds
 * listeners that write into one shared log, feeds in touches, and runs frames of a chosen length,
 * since touches are read and time passes only there. taken() empties the log, so each check sees
 * just what came after the last one.
 */
#include "framework/touch/Manager.h"

#include "engine/Loop.h"
#include "engine/Window.h"
#include "engine/ui/Pointer.h"

#include <gtest/gtest.h>

using RORUR::Touch::Info, RORUR::Touch::Manager;

namespace {

std::string gLog;
std::string taken() { return std::exchange(gLog, ""); }

auto note(const char* what) {
    return unbound([what] { gLog += std::string(what) + " "; });
}
auto noteTwo(const char* what) {
    return unbound([what](const Info&, const Info&, float distance) { gLog += what + std::to_string(int(distance)) + " "; });
}

struct TouchTest : testing::Test {
    TouchTest() {
        engine::Window::openUnseen(750, 1334);
        Node::Create("touch")->AddComponent<Manager>();
        // Lets the manager start before the first finger comes.
        frame(.1f);
    }
    static void frame(float seconds = .1f) { engine::Loop::frame(seconds); }
    static void finger(Touch::Phase phase, Vec2 place, int id = 0) { Input::touch(id, phase, place); }
    // Goes down, and up elsewhere after that many seconds.
    static void stroke(Vec2 way, float seconds) {
        finger(Touch::Began, {300, 300});
        // Beginning and end need a frame each, or the stroke would have no length in time.
        frame();
        finger(Touch::Ended, Vec2{300, 300} + way);
        frame(seconds);
    }
};

}  // namespace

TEST_F(TouchTest, tellsSwipesFromTaps) {
    Manager::eventTap += note("tap");
    Manager::eventSwipe += note("swipe");
    Manager::eventSwipeRight += note("right");
    Manager::eventSwipeLeft += note("left");
    Manager::eventSwipeUp += note("up");

    // A swipe to the right counts from 50, one to the left only beyond 50. Taps are measured along
    // each axis: (11, -11) is 15.6 away and still a tap, while (12, 0) is none.
    const struct {
        Vec2 way;
        float seconds;
        const char* events;
    } cases[] = {
        {{49, 0}, .1f, ""},
        {{50, 0}, .1f, "right swipe "},
        {{-50, 0}, .1f, ""},
        {{-51, 0}, .1f, "left swipe "},
        {{60, 60}, .1f, "right up swipe "},
        {{11, -11}, .2f, "tap "},
        {{12, 0}, .2f, ""},
        {{0, 0}, .4f, ""},
    };

    for (auto& c : cases) {
        stroke(c.way, c.seconds);
        EXPECT_EQ(taken(), c.events) << c.way.x << " " << c.way.y;
    }
}

TEST_F(TouchTest, tellsWhereEachTouchBegins) {
    Manager::eventStart += unbound([](const Info& touch) { gLog += std::to_string(int(touch.initPosition.x)) + " "; });
    stroke({}, .1f);
    finger(Touch::Began, {500, 300});
    frame();
    EXPECT_EQ(taken(), "300 500 ");
}

TEST_F(TouchTest, waitsWhetherATapBecomesTwo) {
    Manager::eventTap += note("tap");
    Manager::eventDoubleTap += note("double");
    stroke({}, .1f);
    EXPECT_EQ(taken(), "");

    frame(.3f);
    EXPECT_EQ(taken(), "tap ");
    frame(1);
    stroke({}, .1f);
    // Five away on each axis is near enough for a double tap, which is told as soon as the finger
    // is down.
    finger(Touch::Began, {305, 295});
    frame(.05f);
    EXPECT_EQ(taken(), "double ");

    Manager::eventLongPress += note("long");
    // The finger is still down: .95 seconds are too short for a long press, 1.15 are enough.
    frame(.9f);
    EXPECT_EQ(taken(), "");
    frame(.2f);
    EXPECT_EQ(taken(), "long ");
}

TEST_F(TouchTest, readsTwoFingers) {
    Manager::eventStartTwo += noteTwo("start");
    Manager::eventPinch += noteTwo("pinch");
    Manager::eventStopTwo += noteTwo("stop");
    finger(Touch::Began, {100, 300});
    finger(Touch::Began, {200, 300}, 1);
    frame();
    finger(Touch::Moved, {260, 300}, 1);
    frame();
    frame();
    finger(Touch::Moved, {200, 300}, 1);
    frame();
    // A pinch tells the change, 160 - 100 = 60, and start and stop the distance itself. The frame
    // without movement ends the first pinch.
    EXPECT_EQ(taken(), "start100 pinch60 stop160 pinch-60 ");
}
