#pragma once

#include "common/DaskExt.h"

class Node;

// Formulas for angles, rows of items and throws. Angles are in degrees; a heading is 0 along +z and 90 along +x.
namespace DaskExtensions {

// The angle nearest to `from` that points the same way as `to`: 370 for 350 and 10.
inline float CalcShortestRot(float from, float to) { return from + ShortestIncrement(from, to); }
float ClampAngle(float ang);  // adds a turn to an angle below 0, and takes one off above 360
// The point of a circle at an angle. In spite of its name, `degree` is in radians.
Vec2 DegreeToXY(Vec2 center, float radius, float degree);
// The point at the distance `dist` from pt1, towards pt2.
Vec3 AbsPosFromPt1(Vec3 pt1, Vec3 pt2, float dist);
inline Vec3 AbsPosFromPt2(Vec3 pt1, Vec3 pt2, float dist) { return AbsPosFromPt1(pt2, pt1, dist); }
template <class T>
T getSign(T val) {
    return val < 0 ? -1 : 1;
}

// Where item i stands in a grid whose rows have `len` items.
inline int I2X(int i, int len) { return i % len; }
inline int I2Y(int i, int len) { return i / len; }

inline int Repeat(int i, int len) { return (i % len + len) % len; }   // an index that goes round: -1 is the last again
inline int EvenOdd(int i) { return (i + 1) / 2 * (i % 2 ? -1 : 1); }  // 0, -1, 1, -2, 2
inline float I2Ratio(float i, float len) { return i / (len - 1); }    // from 0 for the first item to 1 for the last
float I2HalfRatio(float i, float len);                                // from 0 at the ends to 1 in the middle
// A row is filled from its centre outwards: how many slots are filled before slot idx?
int I2CenterAlignmentIdx(int idx, int len);

float GetYaw(Vec3 vec);                                            // from 0 to below 360
float GetPitch(Vec3 vec);                                          // from 0 to below 360; it grows as vec points further down
float GetYawDiff(Vec3 forward, Vec3 vec, bool clamp360 = true);    // without clamp360 it may also be below 0
float GetPitchDiff(Vec3 forward, Vec3 vec, bool shift90 = false);  // the difference with shift90, and 90 less without it
inline float GetPitchDiff2(Vec3 forward, Vec3 vec) { return ShortestIncrement(GetPitch(forward), GetPitch(vec)); }
inline float Get2dDegreeDiff(Vec2 fwd, Vec2 vec) { return ShortestIncrement(Get2dDegree(fwd), Get2dDegree(vec)); }

// The velocity that a throw must begin with to arrive at the target. Without a time, it flies at 30 metres a second.
Vec3 InitVecFromTime(Vec3 origin, Vec3 target, float timeToTarget = 0);
// The same for a throw at this angle above the ground. If none arrives, it is that of InitVecFromTime().
Vec3 InitVecFromAngle(Vec3 origin, Vec3 target, float initAngle);

// A weight for a target: 1 right in front of a node, less to its sides and further away, 0 behind it and from `deadZone`
// metres on. The effectorMultiplier raises it by its square.
float FrontVision(const Node& source, Vec3 target, float deadZone = 3, float effectorMultiplier = 1);
// The same weight, however far away the target is. Here `deadZone` only multiplies it.
float FrontVisionLimit(const Node& source, Vec3 target, float deadZone = 3, float effectorMultiplier = 1);
float FrontVisionLimit(float ang, float deadZone = 3, float effectorMultiplier = 1);  // `ang` is 0 for a target in front

// Larger on a screen that has more than 160 dots an inch.
inline float PixelToDip(float pixel, float dpi) { return std::max(pixel, dpi * pixel / 160); }

// Each curve is named by its values, in tenths, at the start, at each quarter of the way, and at the end.
enum class CurveType { LINEAR, _00_05_08_09_10, _00_01_02_05_10, _00_01_05_09_10, _00_04_05_06_10 };
float InterpolateCurve_Float01(float pos_x, CurveType curve);

}  // namespace DaskExtensions
