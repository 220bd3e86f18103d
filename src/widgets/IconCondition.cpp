#include "widgets/IconCondition.h"

#include "api/ColorDef.h"
#include "common/Ease.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/Cards.h"

#include <algorithm>
#include <cmath>
#include <random>

WIDGET(Palvo::Scenes::Shared::IconCondition)

namespace Palvo::Scenes::Shared {
namespace {

using namespace CustomEase::EaseFunc;  // curves: the time, the value at first, by how much it changes, the duration

constexpr float kCycle = 4;  // seconds from one jump to the next
constexpr float kUsualSize = 72;
constexpr int kWorst = 5;

// For each condition, from 1 on: its colour, and how far the arrow is turned. The last row is for any other number.
constexpr struct {
    Color color;
    float turn;  // degrees
} kArrows[] = {
    {palette::kBad, 0},
    {palette::kWarning, -45},
    {palette::kGood, -90},
    {Color::hex(0x2F8FE8), -135},
    {Color::hex(0x7A5CC8), 180},
    {palette::kOff, 180},
};
constexpr int kOtherArrow = 5;  // the index of that last row

// How the icon stands at a moment of its cycle. In the functions below, `t` is how many seconds of the cycle have passed.
struct Pose {
    float x = 0, y = 0;  // in units of the usual size
    float turn = 0;      // degrees
    Vec2 scale = {1, 1};
};

// Conditions 1 to 3: jumps at the end of the cycle, highest in the best form.
Pose jump(int condition, float t) {
    float height = condition == 2 ? 13 : condition == 3 ? 5 : 30;
    Pose pose;
    if (t > 3 && t <= 3.5f) {  // up
        float u = t - 3;
        float grown = QuartOut(u, 1, .2f, .5f);
        float squashed = condition == 1 ? HalfSin(u, 0, .3f, .5f) : 0;
        pose.y = QuartOut(u, 0, height, .5f);
        pose.scale = {grown - squashed, grown + squashed};
    } else if (t > 3.5f) {  // and down again
        float grown = BounceOut(t - 3.5f, 1.2f, -.2f, .5f);
        pose.y = BounceOut(t - 3.5f, height, -height, .5f);
        pose.scale = {grown, grown};
    }
    return pose;
}

// Condition 4: sinks to one side for a moment.
Pose sigh(float t, bool leftwards) {
    Pose pose;
    if (t <= 3) {
        if (t > 2.9f) pose.scale.y = HalfSin(t - 2.9f, 1, .02f, .1f);  // a short breath before the sigh
        return pose;
    }
    constexpr float kSway = 1.1f;     // seconds; the next cycle cuts off the end, when he is nearly upright again
    float side = leftwards ? 1 : -1;  // the curves below lead to the left, and -1 turns them round
    pose.scale.y = HalfSin(t - 3, 1, -.1f, 1);
    pose.x = side * HalfSin(t - 3, 0, -.63f, kSway);
    pose.turn = side * HalfSin(t - 3, 0, 2.17f, kSway);
    return pose;
}

// The worst condition: slowly leans over and sinks, and then rises again.
Pose collapse(float t) {
    Pose pose;
    if (t > .5f && t <= 2.5f) {
        float u = t - .5f;
        pose = {.x = CircOut(u, 0, 1.9f, 2), .turn = CircOut(u, 0, -7.75f, 2), .scale = {1, CircOut(u, 1, -.14f, 2)}};
    } else if (t > 2.5f) {
        float u = t - 2.5f;
        pose = {.x = QuartOut(u, 1.9f, -1.9f, 1.5f),
            .turn = QuartOut(u, -7.75f, 7.75f, 1.5f),
            .scale = {1, QuartOut(u, .86f, .14f, 1.5f)}};
    }
    return pose;
}

// A number above 5, which is no condition: trembles, less and less.
Pose shake(float t) {
    if (t <= 1.5f || t > 2) return {};
    float u = t - 1.5f;
    float time = std::fmod(2 * u, 1.f);  // runs at double speed, for two waves
    float weaker = 1 - u;
    return {.x = Sin(time, 0, 5 * weaker, .5f), .turn = Sin(time, 0, -7 * weaker, .5f)};
}

Pose poseOf(int condition, double time, const std::bitset<32>& sighsLeftwards) {
    float t = float(std::fmod(time, kCycle));
    if (condition < 4) return jump(condition, t);
    if (condition == 4) return sigh(t, sighsLeftwards[size_t(time / kCycle) % sighsLeftwards.size()]);
    return condition == kWorst ? collapse(t) : shake(t);
}

// How to draw in a pose: the origin comes to `foot`, and each length is multiplied by `unit`.
Affine placeOf(const Pose& pose, Vec2 foot, float unit) {
    float angle = pose.turn * float(M_PI) / 180;
    float c = std::cos(angle);
    float s = std::sin(angle);
    return {Vec2{c, s} * (pose.scale.x * unit), Vec2{-s, c} * (pose.scale.y * unit), foot + Vec2{pose.x, pose.y} * unit};
}

}  // namespace

IconCondition::IconCondition() {
    static std::mt19937 dice{std::random_device()()};
    mSighsLeftwards = dice();
}

void IconCondition::SetCondition(int posDetailId, int condition, bool isSuspended) {
    if (int position = HttpRequest::ext_pdId_to_posId(posDetailId)) mRim = ColorDef::GetPosColor(position);
    mCondition = condition;
    mIsSuspended = isSuspended;
}

void IconCondition::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    bool isKnown = mCondition >= 1 && mCondition <= kWorst;
    auto& arrow = kArrows[isKnown ? mCondition - 1 : kOtherArrow];
    constexpr float kHalf = kUsualSize / 2;
    constexpr float kArrowSize = kHalf * 1.2f;
    float size = std::min(area.width, area.height);
    Pose pose = mIsSuspended ? Pose() : poseOf(mCondition, Clock::time(), mSighsLeftwards);
    Vec2 foot = {area.center().x, area.center().y - size / 2};  // the middle of the icon's lower edge

    list.pushAlpha(mEnabled ? 1 : .5f);
    list.pushTransform(placeOf(pose, foot, size / kUsualSize));  // from here on, the origin is the foot

    auto disc = [&list](float inset, Color color) {
        float width = kUsualSize - 2 * inset;
        list.fill({inset - kHalf, inset, width, width}, color, width / 2);
    };
    disc(0, mRim);
    disc(5, {1, 1, 1, 1});
    disc(8, arrow.color);

    list.pushTransform(placeOf({.turn = arrow.turn}, {0, kHalf}, 1));
    list.icon("arrow-up", {-kArrowSize / 2, -kArrowSize / 2, kArrowSize, kArrowSize}, {1, 1, 1, 1});

    list.popTransform();
    list.popTransform();
    list.popAlpha();
}

}  // namespace Palvo::Scenes::Shared
