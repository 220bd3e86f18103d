#include "matchcore/MatchMath.h"

namespace {

constexpr float kTurn = 6.2831855f;

// Headings come from outside, and MTC_Wrap and MTC_SWrap take off one turn at a time. So a very large angle first loses all its
// turns here at once. What isn't a finite number counts as 0.
float nearAngle(float angle) {
    if (std::abs(angle) < 100) return angle;
    return std::isfinite(angle) ? std::fmod(angle, kTurn) : 0;
}

}  // namespace

Vec3 MTC_NormalizeVector3DXZ(Vec3 v) {
    float length = MTC_LengthVector3DXZ(v);
    return length > 0 ? Vec3(v.x / length, v.y, v.z / length) : v;
}

float MTC_OrientationVector3DXZ(Vec3 direction) { return std::atan2(direction.x, direction.z); }

Vec3 MTC_SetUnitVector3DInOrientationXZ(float heading) { return {std::sin(heading), 0, std::cos(heading)}; }

Vec3 MTC_TransformVector(Vec3 v, MTC_POSITION_SIDE side) { return side == MTC_POSITION_SIDE_RIGHT ? Vec3(-v.x, v.y, -v.z) : v; }

Vec3 MTC_RotAngleY(Vec3 offset, float angle) {
    float c = std::cos(angle);
    float s = std::sin(angle);
    return {offset.x * c - offset.z * s, offset.y, offset.x * s + offset.z * c};
}

float MTC_Wrap(float angle) {
    angle = nearAngle(angle);
    while (angle < 0) angle += kTurn;
    while (angle >= kTurn) angle -= kTurn;
    return angle;
}

float MTC_SWrap(float angle) {
    angle = nearAngle(angle);
    while (angle < -kPi) angle += kTurn;
    while (angle > kPi) angle -= kTurn;
    return angle;
}

int MTC_AngleToOriType4(float angle) {
    float pastAhead = MTC_Wrap(angle - kPi / 4);  // "ahead" ends an eighth of a turn to the right
    int quarter = int(std::ceil(2 * pastAhead / kPi));
    return quarter % 4;  // the fourth is "ahead" again
}

float MTC_OriType4ToAngle(int quarter) { return float(quarter) * kPi * 0.5f; }
