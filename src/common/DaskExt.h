#pragma once

#include "engine/Array.h"
#include "engine/Geometry.h"

#include <utility>

class Node;
namespace engine {
struct Bounds;
}

// Small helpers of the screens. Angles are in degrees.
namespace DaskExtensions {

inline constexpr float kDegreesToRadians = 0.017453292f, kRadiansToDegrees = 57.29578f;

struct DaskClr {
    static constexpr const char* darkGrayStr = "5b5b5b";
};

String SecToStr(int64_t sec);  // "07:05:00"; days count as hours
inline String MinToStr(int min) { return SecToStr(int64_t(min) * 60); }
String ToHex(Color c);                                     // "RRGGBBAA"
String DimRichText(const String& richtxt, float dimness);  // multiplies the colours of its tags: by 0, they get black
inline Color A(Color c, float alpha) { return {c.r, c.g, c.b, alpha}; }
String ToPrintable(Vec2 v);  // "1.00, 2.00"
String ToPrintable(Vec3 v);
String ToPrintable(const Rect& r);  // "1.0, 2.0 > 3.0, 4.0", from corner to corner
String ToPrintable(const engine::Bounds& box);
String ToPrintableSize(const engine::Bounds& box);
String ToPrintableCenter(const engine::Bounds& box);
String ToPrintableAllComps(const Node& node);       // the classes of its components
String ToPrintableBinary(int val, int padLft = 0);  // with zeros in front, up to so many digits
// For messages that come in every frame: whichever is logged first silences all of them for `itvl` seconds of the game. With 0, a
// message is always logged, and ends the silence.
void ItvlLog(const String& msg, float itvl = 0);

// After bit 31, bit 0 comes again: no shift may be longer.
inline int bitOf(int idx) { return int(1u << (idx & 31)); }
inline bool GetBit(int val, int idx) { return (val & bitOf(idx)) != 0; }
inline void SetBit(int& val, int idx, bool onoff) {
    if (onoff) val |= bitOf(idx);
    else val &= ~bitOf(idx);
}

// The first `sliceSize` items, or none for less than 1; then the others, or none when nothing is left.
template <class T>
std::pair<Array<T>, Array<T>> Split(const Array<T>& items, int sliceSize) {
    const T* from = items.begin();
    const T* to = items.end();
    const T* at = from + std::clamp(sliceSize, 0, items.size());
    Array<T> first = sliceSize < 1 ? Array<T>() : Array<T>(from, at);
    Array<T> others = at == to ? Array<T>() : Array<T>(at, to);
    return {first, others};
}

inline float LerpTo(float from, float to, float ratio) {
    return ratio <= 0 ? from : ratio >= 1 ? to : from + (to - from) * ratio;
}
float Wrap360(float angle);                   // brings an angle between 0 and 360; 360 stays
float ClampAngles(float angle, float limit);  // no further than `limit` to either side of 0; 180 and more is no limit
// Turns by the share `ratio` of the shorter way, but no further than `limit`. A limit of 180 or more jumps to the target.
float InterpolateAngles(float angle, float target, float ratio, float limit);

// Headings on the ground: 0 along +z, 90 along +x.
float DirToAng(Vec3 dir);
inline float DirToAng(Vec3 from, Vec3 to) { return DirToAng(to - from); }
// The shortest turn, with its sign; 0 when it is smaller than `deathZone`, which is in radians.
float ShortestIncrement(float from, float to, float deathZone = 0);
float HorizontalDistance(Vec3 vec);
float GetDistance(Vec3 a, Vec3 b, bool is_x = true, bool is_y = true, bool is_z = true);  // counts only these axes
float Get2dDegree(Vec2 vec);  // 0 along +x, 90 along +y; from 0 to below 360

// Where item idx of len stands in a row around its centre: -1, 0, 1 or -1.5, -0.5, 0.5, 1.5.
float I2CenterAlignment(int idx, int len);

// The Bezier curve of these points, drawn with `smoothness` times as many.
Array<Vec3> MakeSmoothCurve(const Array<Vec3>& arrayToCurve, float smoothness);

}  // namespace DaskExtensions
