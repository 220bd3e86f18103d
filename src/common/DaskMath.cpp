/*
 * Calculates directions, places in a row, throws, sight weights and easing curves. A throw by
 * angle falls back on a throw by time when the angle can't reach the target. FrontVision goes
 * through both forms of FrontVisionLimit: the first turns node and target into an angle, the
 * second turns the angle into a weight.
 */
#include "common/DaskMath.h"

#include "engine/Node.h"
#include "engine/space/Vectors.h"

namespace DaskExtensions {

using engine::unit;

static constexpr float kGravity = 9.81f;
static constexpr float kPi = std::numbers::pi_v<float>;
static constexpr float kUsualSpeed = 30;

// Corrects by one turn at most: 800 becomes 440.
float ClampAngle(float ang) { return ang > 360 ? ang - 360 : ang < 0 ? ang + 360 : ang; }

Vec2 DegreeToXY(Vec2 center, float radius, float degree) { return center + Vec2{std::cos(degree), std::sin(degree)} * radius; }

Vec3 AbsPosFromPt1(Vec3 pt1, Vec3 pt2, float dist) { return pt1 + unit(pt2 - pt1) * dist; }

float I2HalfRatio(float i, float len) { return std::min(i, len - 1 - i) * 2 / (len - 1); }

int I2CenterAlignmentIdx(int idx, int len) {
    if (len < 3) return idx;
    // The slots of a row of 5 get 4, 2, 0, 1, 3: after the middle, the right side comes first.
    int offset = idx - (len - 1) / 2;  // from the slot that is filled first: the middle, or the left one of the two there
    return offset <= 0 ? -2 * offset : 2 * offset - 1;
}

float GetYaw(Vec3 vec) { return ClampAngle(engine::anglesOf(vec).y); }
float GetPitch(Vec3 vec) { return ClampAngle(engine::anglesOf(vec).x); }

float GetYawDiff(Vec3 forward, Vec3 vec, bool clamp360) {
    float turn = engine::anglesOf(vec).y - engine::anglesOf(forward).y;
    return clamp360 ? ClampAngle(turn) : turn;
}

float GetPitchDiff(Vec3 forward, Vec3 vec, bool shift90) {
    float turn = engine::anglesOf(vec).x - engine::anglesOf(forward).x;
    return shift90 ? turn : ClampAngle(turn - 90);
}

Vec3 InitVecFromTime(Vec3 origin, Vec3 target, float timeToTarget) {
    float time = timeToTarget > 0 ? timeToTarget : (target - origin).length() / kUsualSpeed;
    // The upward part makes up for the fall during the flight. A level target 60 metres away takes
    // 2 seconds: 30 along the ground and 9.81 up. If origin and target coincide, there is no time
    // and the result is zero.
    return time > 0 ? (target - origin) * (1 / time) + Vec3(0, time * kGravity / 2, 0) : Vec3(0, 0, 0);
}

// Solves the flight's parabola for the speed along the ground. At 45 degrees and 10 metres on
// level ground, the square is 4.905 * 100 / 10 = 49.05, so about 7 along the ground and 7 up.
Vec3 InitVecFromAngle(Vec3 origin, Vec3 target, float initAngle) {
    Vec3 way = target - origin;
    float slope = std::tan(initAngle * kDegreesToRadians);
    float distance = HorizontalDistance(way);

    // The square of the speed along the ground. There is none when a throw at this angle can't arrive.
    float square = kGravity / 2 * distance * distance / (distance * slope - way.y);
    // A target on or above the straight line of the throw gives an infinite or negative square.
    if (!std::isfinite(square) || square < 0) return InitVecFromTime(origin, target);
    Vec3 heading = unit({way.x, 0, way.z});
    return (heading + Vec3(0, slope, 0)) * std::sqrt(square);
}

float FrontVisionLimit(float ang, float deadZone, float effectorMultiplier) {
    // 270 counts as 90 to the other side. With a multiplier of 1 that gives 0.5, squared 0.25,
    // times deadZone.
    float aside = std::abs(ang < 180 ? ang : ang - 360);  // to the left or to the right
    float ahead = (1 - aside / 180) * effectorMultiplier;
    return ahead * ahead * deadZone;
}

float FrontVisionLimit(const Node& source, Vec3 target, float deadZone, float effectorMultiplier) {
    float turn = ShortestIncrement(DirToAng(source.world().z), DirToAng(source.position(), target));
    return FrontVisionLimit(turn, deadZone, effectorMultiplier);
}

float FrontVision(const Node& source, Vec3 target, float deadZone, float effectorMultiplier) {
    // Falls below 0 beyond deadZone, which the max() below turns into 0.
    float nearness = 1 - HorizontalDistance(target - source.position()) / deadZone;
    // FrontVisionLimit() multiplies the weight by the nearness.
    return std::max(FrontVisionLimit(source, target, nearness, effectorMultiplier), 0.f);
}

float InterpolateCurve_Float01(float pos_x, CurveType curve) {
    // Also keeps the argument of asin() between -1 and 1.
    float x = std::clamp(pos_x, 0.f, 1.f);
    switch (curve) {
        case CurveType::_00_05_08_09_10: return std::sin(x * kPi / 2);
        case CurveType::_00_01_02_05_10: return 1 - std::cos(x * kPi / 2);
        case CurveType::_00_01_05_09_10: return (std::sin((x - .5f) * kPi) + 1) / 2;
        // The inverse of the curve above: steep at both ends and flat in the middle.
        case CurveType::_00_04_05_06_10: return std::asin((x - .5f) * 2) / kPi + .5f;
        default: return x;
    }
}

}  // namespace DaskExtensions
