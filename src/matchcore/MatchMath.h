#pragma once

#include "engine/Geometry.h"
#include "matchcore/Codes.h"

// Lengths are metres: x across the pitch, y up, z along it, the centre spot at 0. Times are frames of 1/30 second.
// A heading of 0 looks along +z and grows towards +x. A team on the right turns the global frame half round, so that every
// team attacks towards +z in its own frame.

inline constexpr float kPi = 3.1415927f;

// Each takes what it is named after: seconds and minutes become frames, degrees become radians.
constexpr float MTC_SECOND(float seconds) { return seconds * 30; }
constexpr float MTC_MINUTE(float minutes) { return minutes * 30 * 60; }
constexpr float MTC_DEG_TO_RAD(float degrees) { return degrees * 0.017453292f; }
constexpr float MTC_RAD_TO_DEG(float radians) { return radians * 57.29578f; }

inline float MTC_LengthVector3DXZ(Vec3 v) { return std::sqrt(v.x * v.x + v.z * v.z); }
inline float MTC_DistanceVector3DXZ(Vec3 a, Vec3 b) { return MTC_LengthVector3DXZ(a - b); }
Vec3 MTC_NormalizeVector3DXZ(Vec3 v);                    // makes its horizontal length 1, if it has one; y stays
float MTC_OrientationVector3DXZ(Vec3 direction);         // the heading of a direction
Vec3 MTC_SetUnitVector3DInOrientationXZ(float heading);  // the direction of a heading

// Turns a vector from the global frame into that of the team on this side. The same call turns it back.
Vec3 MTC_TransformVector(Vec3 v, MTC_POSITION_SIDE side);

// Turns an offset of an authored scene. The other way round than headings: +z goes towards -x.
Vec3 MTC_RotAngleY(Vec3 offset, float angle);

float MTC_Wrap(float angle);   // into [0, 2 pi)
float MTC_SWrap(float angle);  // into [-pi, pi]

// The nearest quarter: 0 ahead, 1 right, 2 back, 3 left.
int MTC_AngleToOriType4(float angle);
float MTC_OriType4ToAngle(int quarter);
