#include "sandbox/matches/Movement.h"

#include "matchcore/Gait.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

// The harmonic mean, which is what keeps a curve from overshooting.
float meanSlope(float before, float after) { return before * after > 0 ? 2 * before * after / (before + after) : 0; }

float eased(float t) { return t * t * (3 - 2 * t); }  // from 0 to 1, gently at both ends

bool isHand(Limb limb) { return limb == Limb::Hands || limb == Limb::RightHand; }

}  // namespace

void Curve::add(float frame, Vec3 value) {
    if (mKeys.empty() || frame > mKeys.back().frame) mKeys.push_back({frame, value});
}

Vec3 Curve::slopeAt(size_t index) const {
    auto slopeAfter = [&](size_t i) {
        return (mKeys[i + 1].value - mKeys[i].value) * (1 / (mKeys[i + 1].frame - mKeys[i].frame));
    };
    // The first and the last key have a neighbour on one side only, so the slope to it stands for both sides.
    Vec3 before = slopeAfter(index ? index - 1 : 0);
    Vec3 after = slopeAfter(std::min(index, mKeys.size() - 2));
    return {meanSlope(before.x, after.x), meanSlope(before.y, after.y), meanSlope(before.z, after.z)};
}

Vec3 Curve::at(float frame) const {
    if (frame <= mKeys.front().frame) return mKeys.front().value;
    if (frame >= mKeys.back().frame) return mKeys.back().value;
    size_t i = 0;
    while (mKeys[i + 1].frame < frame) ++i;
    float span = mKeys[i + 1].frame - mKeys[i].frame;
    float t = (frame - mKeys[i].frame) / span;

    // A cubic curve from this key to the next, with the slopes that both have.
    Vec3 bend = (slopeAt(i) * (1 - t) - slopeAt(i + 1) * t) * (span * t * (1 - t));
    return mKeys[i].value + (mKeys[i + 1].value - mKeys[i].value) * eased(t) + bend;
}

Vec3 turned(Vec3 offset, float degrees) {
    float s = std::sin(MTC_DEG_TO_RAD(degrees));
    float c = std::cos(MTC_DEG_TO_RAD(degrees));
    return {offset.x * c + offset.z * s, offset.y, offset.z * c - offset.x * s};
}

LimbPoint pointOf(Limb limb) {
    // In the order of Limb.
    constexpr LimbPoint kPoints[] = {
        {"", {0, 0, 0}},               // None
        {"L_Foot", Gait::kSole},       // LeftFoot
        {"R_Foot", Gait::kSole},       // RightFoot
        {"R_Thigh", {0, -.3f, .08f}},  // Thigh
        {"Spine1", {0, .08f, .12f}},   // Chest
        {"Head", {0, .15f, .12f}},     // Head
        {"R_Hand", {0, 0, 0}},         // Hands
        {"R_Hand", {0, 0, 0}},         // RightHand
    };
    return kPoints[int(limb)];
}

Waypoint Movement::at(float frame) const {
    if (frame <= path.front().frame) return path.front();
    if (frame >= path.back().frame) return path.back();
    Curve curve;  // with the turn in place of the height, which a path doesn't have
    for (const Waypoint& point : path) curve.add(point.frame, {point.x, point.turn, point.z});
    Vec3 now = curve.at(frame);
    return {frame, now.x, now.z, now.y};
}

float Movement::paceAt(float frame) const {
    // Over one frame, of which `frame` is the middle unless the path ends there.
    float from = std::clamp(frame - .5f, path.front().frame, path.back().frame - 1);
    return (at(from + 1).place() - at(from).place()).length();
}

bool Action::isHeld(size_t contact) const {
    return contact + 1 < contacts.size() && isHand(contacts[contact].limb) && isHand(contacts[contact + 1].limb);
}

Vec3 Action::ballAt(float frame) const {
    if (frame <= contacts.front().frame) return placeOf(contacts.front());
    if (frame >= contacts.back().frame) return placeOf(contacts.back());

    size_t i = 0;
    while (contacts[i + 1].frame < frame) ++i;
    const Contact& from = contacts[i];
    const Contact& to = contacts[i + 1];

    float span = to.frame - from.frame;
    float t = (frame - from.frame) / span;
    if (isHeld(i)) return whose(from).at(frame) * (from.ball + (to.ball - from.ball) * eased(t));

    Vec3 a = placeOf(from);
    Vec3 b = placeOf(to);
    bool isInAir = std::max(a.y, b.y) > 2 * Pitch::kBallRadius;
    if (isInAir) {
        float rise = -Pitch::kGravity / 2 * span * span * t * (1 - t);  // above the straight line: gravity is a negative number
        return a + (b - a) * t + Vec3(0, rise, 0);
    }
    float slowing = from.limb == Limb::None ? 0 : .45f;  // a ball that was touched is fast at first
    return a + (b - a) * (t + slowing * t * (1 - t));
}

}  // namespace sandbox::matches
