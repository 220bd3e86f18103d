#pragma once

#include "common/DaskExt.h"

class Node;

// Formulas for angles, rows of items and throws. Angles are in degrees; headings as in DirToAng.
namespace DaskExtensions {

inline float CalcShortestRot(float from, float to) { return from + ShortestIncrement(from, to); }
float ClampAngle(float ang);                               // adds or takes off one turn at most
Vec2 DegreeToXY(Vec2 center, float radius, float degree);  // which is in radians
Vec3 AbsPosFromPt1(Vec3 pt1, Vec3 pt2, float dist);
inline Vec3 AbsPosFromPt2(Vec3 pt1, Vec3 pt2, float dist) { return AbsPosFromPt1(pt2, pt1, dist); }
template <class T>
T getSign(T val) {
    return val < 0 ? -1 : 1;
}

inline int I2X(int i, int len) { return i % len; }
inline int I2Y(int i, int len) { return i / len; }
inline int Repeat(int i, int len) { return (i % len + len) % len; }
inline int EvenOdd(int i) { return (i + 1) / 2 * (i % 2 ? -1 : 1); }  // 0, -1, 1, -2, 2
inline float I2Ratio(float i, float len) { return i / (len - 1); }
float I2HalfRatio(float i, float len);       // 0 at the ends, 1 in the middle
int I2CenterAlignmentIdx(int idx, int len);  // in which turn a slot is filled, from the centre out

float GetYaw(Vec3 vec);    // from 0 to below 360
float GetPitch(Vec3 vec);  // the same; it grows downwards
float GetYawDiff(Vec3 forward, Vec3 vec, bool clamp360 = true);
float GetPitchDiff(Vec3 forward, Vec3 vec, bool shift90 = false);
inline float GetPitchDiff2(Vec3 forward, Vec3 vec) { return ShortestIncrement(GetPitch(forward), GetPitch(vec)); }
inline float Get2dDegreeDiff(Vec2 fwd, Vec2 vec) { return ShortestIncrement(Get2dDegree(fwd), Get2dDegree(vec)); }

// The velocity with which a throw arrives; without a time, at 30 metres a second.
Vec3 InitVecFromTime(Vec3 origin, Vec3 target, float timeToTarget = 0);
Vec3 InitVecFromAngle(Vec3 origin, Vec3 target, float initAngle);

// How much a target lies ahead of a node; the first also how near.
float FrontVision(const Node& source, Vec3 target, float deadZone = 3, float effectorMultiplier = 1);
float FrontVisionLimit(const Node& source, Vec3 target, float deadZone = 3, float effectorMultiplier = 1);
float FrontVisionLimit(float ang, float deadZone = 3, float effectorMultiplier = 1);

inline float PixelToDip(float pixel, float dpi) { return std::max(pixel, dpi * pixel / 160); }

// Named by their values at each quarter of the way.
enum class CurveType { LINEAR, _00_05_08_09_10, _00_01_02_05_10, _00_01_05_09_10, _00_04_05_06_10 };
float InterpolateCurve_Float01(float pos_x, CurveType curve);

}  // namespace DaskExtensions
