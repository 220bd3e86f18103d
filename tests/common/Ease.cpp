/*
 * Checks easing curves, a value eased frame by frame, and two kinds of chaser. Curves are called
 * as eq(time, start, change, duration), so most end at start plus change. The frame tests advance
 * the shared engine clock first and step the value afterwards, and each expectation builds on the
 * state the previous call left behind.
 */
#include "common/Ease.h"
#include "engine/Clock.h"
#include "engine/Vec3Lerp.h"

#include <gtest/gtest.h>

using namespace CustomEase;

// Mirrored curves must agree, which no wrong factor survives.
TEST(Ease, familiesMirrorEachOther) {
    using namespace EaseFunc;
    const struct {
        const char* name;
        EaseEq in, out, inOut;
        bool halves;
    } families[] = {
        {"Quad", QuadIn, QuadOut, QuadInOut, true},
        {"Cubic", CubicIn, CubicOut, CubicInOut, true},
        {"Quart", QuartIn, QuartOut, QuartInOut, true},
        {"Quint", QuintIn, QuintOut, QuintInOut, true},
        {"Circ", CircIn, CircOut, CircInOut, true},
        {"Expo", ExpoIn, ExpoOut, ExpoInOut, true},
        {"Bounce", BounceIn, BounceOut, BounceInOut, true},
        {"Back", BackIn, BackOut, BackInOut, false},
        {"Elastic", ElasticIn, ElasticOut, ElasticInOut, false},
    };

    for (auto& f : families)
        for (float u : {0.1f, 0.3f, 0.45f}) {
            // Out is In turned by half a circle, and InOut must be its own mirror image around its
            // middle.
            EXPECT_NEAR(f.in(u, 0, 1, 1), 1 - f.out(1 - u, 0, 1, 1), 2e-6f) << f.name << u;
            EXPECT_NEAR(f.inOut(u, 0, 1, 1), 1 - f.inOut(1 - u, 0, 1, 1), 2e-6f) << f.name << u;
            // The first half of InOut is In at double speed and half height: QuadIn(0.2) is 0.04,
            // so QuadInOut(0.1) is 0.02. Every u stays below 0.5 to keep 2 * u within the curve.
            // Back and Elastic do not claim this rule.
            if (f.halves) EXPECT_NEAR(f.inOut(u, 0, 1, 1), f.in(2 * u, 0, 1, 1) / 2, 2e-6f) << f.name << u;
        }
}

// QuadIn at half time has made a quarter of the change, 10 + 4 / 4 = 11. LinearRecursive goes out
// and back, hence 12 at both 0.5 and 1.5. NoCurve gives 0 instead of the start, and so do EaseType
// numbers out of range.
TEST(Ease, curvesPassThroughTheirPoints) {
    using namespace EaseFunc;
    // clang-format off
    const struct { EaseEq eq; float t, value; } cases[] = {     // from 10 by 4 in 2 seconds
        {Linear, 0.5f, 11},            {LinearRecursive, 0.5f, 12},       {LinearRecursive, 1.5f, 12},
        {linearRecursive_3over4, 1.5f, 12}, {QuadOutRecursive, 0.5f, 13}, {QuadInOutRecursive, 0.5f, 12},
        {QuadOutRecursive3over4, 1.5f, 13}, {QuadIn, 1, 11},              {QuintIn, 1, 10.125f},
        {BounceOut, 1, 13.0625f},      {BackIn, 1, 9.6492f},              {CircOut, 0.4f, 12.4f},
        {ExpoOut, 0.2f, 12},           {ElasticOut, 0.3f, 15.4142f},     {Sin, 0.5f, 14},
        {HalfSin, 1, 14},              {NoCurve, 1, 0},                   {ExpoOutRecursive, 0.1f, 12},
        {BackOutSmooth, 2, 14},        {BackOutBounce, 2, 14},            {BackOutDramatic, 2, 14},
        {BackOutDramatic2, 2, 14},     {BattlePatternEase, 2, 14},        {ShakeEase2, 2, 14},
        {GetEq(EaseType::QuadInOut), 0.5f, 10.5f}, {GetEq(EaseType(34)), 1, 0}, {GetEq(EaseType(-1)), 1, 0},
        {GetEq("Linear"), 0.5f, 11},   {GetEq("QuadInOutRecursive"), 0.5f, 12}, {GetEq("HalfSin"), 1, 14},
    };
    // clang-format on

    for (auto& c : cases) EXPECT_NEAR(c.eq(c.t, 10, 4, 2), c.value, 2e-4f) << &c - cases;
    // A name must match a curve exactly, and NoCurve cannot be looked up by name although it
    // exists as a function.
    for (auto* unknown : {"", "Quad", "NoCurve", "Linear, LinearRecursive"}) EXPECT_FALSE(GetEq(unknown)) << unknown;
}

// Lists the value after each frame in hundredths. "rest" marks the Step that found nothing left to
// do; without it, the frames ran out first.
static std::string run(EaseVal& value, float dt, int most = 9) {
    std::string seen;
    while (most--) {
        engine::advanceClocks(dt);
        if (!value.Step()) return seen + "rest";
        seen += std::to_string(int(std::lround(value.Get() * 100))) + " ";
    }
    return seen;
}

TEST(Ease, valuesRunFrameByFrame) {
    EaseVal v(5, EaseFunc::Linear);
    EXPECT_EQ(run(v, 0.25f), "rest");
    v.FromTo(0, 10, 1);
    EXPECT_EQ(run(v, 0.25f), "250 500 750 1000 rest");
    // The value is already at 10, so one frame ends the move instead of four.
    v.To(10, 1);
    EXPECT_EQ(run(v, 0.25f), "1000 rest");
    v.To(0, 1, EaseFunc::LinearRecursive);
    EXPECT_EQ(run(v, 0.25f), "500 0 500 1000 rest");
    v.FromTo(0, 1, 1, EaseFunc::HalfSin);
    EXPECT_EQ(run(v, 0.5f), "100 100 rest");

    // A duration of 0 changes nothing until the next Step, whereas a negative one sets the value
    // at once.
    v.FromTo(0, 7, 0);
    EXPECT_EQ(v.Get(), 1);
    EXPECT_EQ(run(v, 0.25f), "700 rest");
    v.To(3, -1);
    EXPECT_EQ(v.Get(), 3);
    EXPECT_EQ(run(v, 0.25f), "rest");

    v.To(4, 0.25f, EaseFunc::Linear);
    // Two frames of 0.0625 use up the pause of 0.1, and the surplus is not credited to the curve,
    // which then takes its full four frames.
    v.pause = 0.1f;
    EXPECT_EQ(run(v, 0.0625f), "300 300 325 350 375 400 rest");
    v.To(9, 0.0004f);
    EXPECT_TRUE(v.isPaused());
    EXPECT_EQ(run(v, 0.25f, 3), "400 400 400 ");
    v.pause = 0;
    EXPECT_EQ(run(v, 0.25f), "900 rest");
}

TEST(Ease, chaserSettlesOnItsTarget) {
    float near = 0;
    for (float next : {.5f, .75f, .875f, 1.f}) {
        EXPECT_TRUE(EaseFunc::SimpleEase(near, 1, .5f));
        EXPECT_EQ(near, next);
    }
    EXPECT_FALSE(EaseFunc::SimpleEase(near, 1, .5f));

    // The clock moves once, and every Update below counts the same quarter second again.
    engine::advanceClocks(0.25f);
    Vec3Lerp legacy(Vec3(0, 0), Vec3Lerp::Legacy, 0, 1);
    EXPECT_EQ(legacy.Update({16, 0}), Vec3(4, 0));
    // Progress is now 0.5 and applies to the remaining way: 4 + 12 * 0.5 = 10.
    EXPECT_EQ(legacy.Update({16, 0}), Vec3(10, 0));
    EXPECT_EQ(legacy.Update({26, 0}), Vec3(14, 0));  // a new target begins anew
    for (int i = 0; i < 3; ++i) legacy.Update({26, 0});
    EXPECT_EQ(legacy.val(), Vec3(26, 0));
    EXPECT_EQ(legacy.delta(), 1);

    for (float steepness : {0.0f, 5.0f}) {
        Vec3Lerp curve(Vec3(2, 0), Vec3Lerp::Sigmoid, steepness, 1);
        float quarter = curve.Update({10, 0}).x;
        EXPECT_NEAR(quarter, steepness ? 2.0966f : 3.1716f, 1e-4f);
        EXPECT_NEAR(curve.Update({10, 0}).x, 6, 1e-5f);
        // The curve is symmetric around the midpoint 6, so the third quarter mirrors the first.
        EXPECT_NEAR(curve.Update({10, 0}).x, 12 - quarter, 1e-5f);
        EXPECT_EQ(curve.Update({10, 0}).x, 10);
        EXPECT_EQ(curve.delta(), 1);
    }
}
