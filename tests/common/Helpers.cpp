/*
 * Exercises small helpers for text, bits, lists, angles and curves, then a procedure that replaces
 * its own step and routines that queue for a mutex. The early tests are plain calls with expected
 * results. The last two depend on order: each Execute runs one step, and each engine frame lets
 * the waiting routines go on.
 */
#include "common/Coroutine.h"
#include "common/DaskExt.h"
#include "common/Extensions.h"
#include "common/Procedure.h"
#include "engine/Loop.h"
#include "engine/engine.h"
#include "engine/space/Physics.h"

#include <gtest/gtest.h>

using namespace DaskExtensions;

TEST(Helpers, textsAndNumbers) {
    const struct {
        int64_t sec;
        const char* text;
    } times[] = {
        {0, "00:00:00"},
        {86'399, "23:59:59"},
        {90'061, "25:01:01"},
        {360'000, "100:00:00"},
        {-5, "00:00:-05"},
    };
    // Hours do not wrap at a day: 90061 is 25 hours, 1 minute and 1 second.
    for (auto& t : times) EXPECT_EQ(SecToStr(t.sec), t.text);

    EXPECT_EQ(MinToStr(90), "01:30:00");
    // Channels are clamped to 0..1 and cut, not rounded: 0.5 * 255 = 127.5 becomes 7F.
    EXPECT_EQ(ToHex({0.5f, 2, -1, 1}), "7FFF00FF");
    EXPECT_EQ(ToPrintable(Vec3(1, -2.345f, 3)), "1.00, -2.35, 3.00");
    // The size turns into the far corner: 1 + 3 = 4 and 2 + 4 = 6.
    EXPECT_EQ(ToPrintable(Rect{1, 2, 3, 4}), "1.0, 2.0 > 4.0, 6.0");
    EXPECT_EQ(ToPrintable(engine::Bounds{{1, 2, 3}, {4, 5, 6}}), "1.0, 2.0, 3.0 > 4.0, 5.0, 6.0");

    Node* box = Node::Create("box");
    box->AddComponent<BoxCollider>();
    EXPECT_EQ(ToPrintableAllComps(*box), "BoxCollider");
    // The digit count is a minimum width, so 0 means no padding, yet zero still shows one digit.
    for (auto [value, digits, text] : {std::tuple(5, 8, "00000101"), {5, 0, "101"}, {0, 0, "0"}, {0, 2, "00"}})
        EXPECT_EQ(ToPrintableBinary(value, digits), text);
    EXPECT_EQ(ToPrintableBinary(-1).size(), 32);
    // Red, green and blue are halved while alpha stays, so 10203040 becomes 08101840. Unreadable
    // colors and other tags pass through unchanged.
    EXPECT_EQ(DimRichText("<b>red <COLOR=red>赤</color><color=#10203040>x</color><color=?>y", 0.5f),
        "<b>red <COLOR=#7F0000FF>赤</color><color=#08101840>x</color><color=?>y");
    EXPECT_TRUE(DimRichText({}, 1).isNone());

    int bits = 0;
    SetBit(bits, 31, true);
    // Bit numbers wrap at 32, so 33 means bit 1.
    SetBit(bits, 33, true);
    EXPECT_TRUE(GetBit(bits, 1) && GetBit(bits, 31) && !GetBit(bits, 0));
    SetBit(bits, 1, false);
    EXPECT_EQ(bits, INT32_MIN);
}

TEST(Helpers, lists) {
    Array<String> list = {"a", "b", "c"};
    auto [head, tail] = Split(list, 2);
    EXPECT_EQ(String::join("", head) + "|" + String::join("", tail), "ab|c");
    // An empty side of a split is none, not an array of length 0.
    EXPECT_TRUE(Split(list, 3).second.isNone());
    EXPECT_TRUE(Split(list, 0).first.isNone());
    EXPECT_TRUE(RORUR::Common::AddSafely(list, String("d")));
    EXPECT_FALSE(RORUR::Common::AddSafely(list, String("a")));
    EXPECT_FALSE(RORUR::Common::AddSafely(list, String()));
    EXPECT_TRUE(RORUR::Common::ContainsAny("skit_end", {"x", "_e"}));
    EXPECT_FALSE(RORUR::Common::ContainsAny("skit_end", {}));
}

TEST(Helpers, anglesAndCurves) {
    EXPECT_FLOAT_EQ(DirToAng({0, 0, 0}, {2, 9, 0}), 90);
    EXPECT_NEAR(ShortestIncrement(350, 10), 20, 1e-4f);
    EXPECT_NEAR(ShortestIncrement(10, 350), -20, 1e-4f);
    EXPECT_FLOAT_EQ(Get2dDegree({0, -3}), 270);
    // Height is left out here: 3 along x and 4 along z give 5.
    EXPECT_EQ(GetDistance({1, 1, 1}, {4, 9, 5}, true, false), 5);
    EXPECT_EQ(Wrap360(-720), 0);
    EXPECT_EQ(Wrap360(725), 5);

    // Angles are clamped around 0 and returned as 0..360: 300 is -60, limited to -30, hence 330.
    for (auto [angle, clamped] : {std::pair(50.f, 30.f), {300, 330}, {350, 350}, {-10, 350}, {10, 10}})
        EXPECT_EQ(ClampAngles(angle, 30), clamped);
    EXPECT_EQ(ClampAngles(200, 180), 200);
    EXPECT_EQ(InterpolateAngles(350, 10, 1, 45), 370);
    EXPECT_EQ(InterpolateAngles(350, 10, .5f, 45), 360);
    // The short way from 10 to 300 is -70, limited to -45. The result is not wrapped.
    EXPECT_EQ(InterpolateAngles(10, 300, 1, 45), -35);
    EXPECT_EQ(I2CenterAlignment(0, 4), -1.5f);
    EXPECT_EQ(I2CenterAlignment(2, 3), 1);

    auto line = MakeSmoothCurve({{0, 0}, {3, 6}}, 2);
    // Two points times a smoothness of 2 give four points, the second a third of the way along.
    ASSERT_EQ(line.size(), 4);
    EXPECT_NEAR(line[1].y, 2, 1e-5f);
    auto bow = MakeSmoothCurve({{0, 0}, {1, 2}, {2, 0}}, 1);
    // The middle point pulls the curve without lying on it: half of its height 2 is reached.
    EXPECT_EQ(bow[1], Vec3(1, 1));
    EXPECT_EQ(MakeSmoothCurve({{5, 5}}, 0).size(), 1);
}

TEST(Helpers, aStepMaySetTheNextOne) {
    std::string log;
    Procedure procedure;
    procedure.Execute();
    // The step replaces the function that is still running; the new one first runs at the next
    // Execute.
    procedure.SetFunc(unbound([&] {
        log += "a";
        procedure.SetFunc(unbound([&] { log += "b"; }));
    }));
    for (int i = 0; i < 3; ++i) procedure.Execute();
    EXPECT_EQ(log, "abb");
}

namespace {

// Writes its letter twice with a frame in between while holding the shared mutex, so any overlap
// would show as mixed letters in the log.
struct Worker : Component {
    static inline RORUR::Common::CoroutineMutex mutex;
    static inline std::string log;
    Routine Work(char name) {
        RORUR::Common::CoroutineLock lock(mutex);
        co_await lock.Lock();
        log += name;
        co_await nextFrame();
        log += name;
    }
};

}  // namespace

TEST(Helpers, routinesTakeTurns) {
    auto* a = Node::Create("a")->AddComponent<Worker>();
    auto* b = Node::Create("b")->AddComponent<Worker>();
    auto* c = Node::Create("c")->AddComponent<Worker>();
    a->Work('a');
    b->Work('b');
    c->Work('c');
    engine::Loop::frame(0.1f);
    RORUR::Common::CoroutineLock other(Worker::mutex);
    EXPECT_FALSE(other.TryLock());
    b->node().DestroyNow();  // gives up its place
    for (int i = 0; i < 4; ++i) engine::Loop::frame(0.1f);
    EXPECT_EQ(Worker::log, "aacc");
    EXPECT_TRUE(other.TryLock());
}
