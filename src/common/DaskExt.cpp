/*
 * Turns times, colours, vectors and bits into text, and calculates angles, distances and curves
 * for the screens. Most functions depend on their arguments alone, while ItvlLog remembers between
 * calls until when it must stay quiet. The functions that limit an angle first bring it into one
 * turn with Wrap360 and share one test of what counts as a limit.
 */
#include "common/DaskExt.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Markup.h"
#include "engine/space/Physics.h"

#include <cxxabi.h>

#include <bitset>
#include <memory>
#include <typeinfo>

namespace DaskExtensions {

// Hours are not cut at a day: 90061 seconds give "25:01:01".
String SecToStr(int64_t sec) { return Format::text("{0:D2}:{1:D2}:{2:D2}", sec / 3600, sec / 60 % 60, sec % 60); }

// The fraction is cut off, not rounded: 0.5 gives 127, which ToHex writes as 7F.
static int toByte(float f) { return int(std::clamp(f, 0.0f, 1.0f) * 255); }

String ToHex(Color c) { return Format::text("{0:X2}{1:X2}{2:X2}{3:X2}", toByte(c.r), toByte(c.g), toByte(c.b), toByte(c.a)); }

String DimRichText(const String& richtxt, float dimness) {
    constexpr std::string_view kTag = "<color=";
    // Tags are found in any case through the lowered copy, but cut out of the original. The
    // positions fit both only while lowering keeps the length.
    String lower = richtxt.lower();
    std::string dimmed;
    int copied = 0;  // how much of the text `dimmed` already holds

    for (int tag = lower.indexOf(kTag); tag >= 0; tag = lower.indexOf(kTag, copied)) {
        int from = tag + int(kTag.size());
        int to = lower.indexOf(">", from);
        // A tag that is never closed ends the search, and the rest is copied unchanged.
        if (to < 0) break;

        String value = richtxt.substr(from, to - from);
        auto color = engine::readColor(value);
        dimmed += richtxt.substr(copied, from - copied);
        // A colour that can't be read stays as it was written.
        dimmed += color ? "#" + ToHex(*color * Color{dimness, dimness, dimness}) : value;
        copied = to;
    }

    return copied ? String(dimmed) + richtxt.substr(copied) : richtxt;
}

String ToPrintable(Vec2 v) { return Format::text("{0:F2}, {1:F2}", v.x, v.y); }
String ToPrintable(Vec3 v) { return Format::text("{0:F2}, {1:F2}, {2:F2}", v.x, v.y, v.z); }
String ToPrintable(const Rect& r) { return Format::text("{0:F1}, {1:F1} > {2:F1}, {3:F1}", r.x, r.y, r.right(), r.top()); }

static String tenths(Vec3 v) { return Format::text("{0:F1}, {1:F1}, {2:F1}", v.x, v.y, v.z); }
String ToPrintable(const engine::Bounds& box) { return tenths(box.min) + " > " + tenths(box.max); }
String ToPrintableSize(const engine::Bounds& box) { return tenths(box.max - box.min); }
String ToPrintableCenter(const engine::Bounds& box) { return tenths(box.center()); }

String ToPrintableAllComps(const Node& node) {
    Array<String> names(0);
    for (auto& component : node.components()) {
        const Component& one = *component;
        // The demangled name is allocated with malloc, so it must be released with free.
        std::unique_ptr<char, void (*)(void*)> name(
            abi::__cxa_demangle(typeid(one).name(), nullptr, nullptr, nullptr), std::free);
        names.add(name.get());
    }
    return String::join(", ", names);
}

String ToPrintableBinary(int val, int padLft) {
    std::string digits = std::bitset<32>(unsigned(val)).to_string();
    // For 5, the first 1 is at position 29, which leaves "101"; a padLft of 8 makes it "00000101".
    // A negative number keeps all 32 digits.
    digits.erase(0, std::min(digits.find('1'), digits.size() - 1));  // of a 0, one digit stays
    return std::string(size_t(std::max(padLft - int(digits.size()), 0)), '0') + digits;
}

void ItvlLog(const String& msg, float itvl) {
    static double quietUntil = 0;  // one time for all messages
    if (itvl > 0 && Clock::time() < quietUntil) return;
    logInfo(msg);
    quietUntil = Clock::time() + itvl;
}

float Wrap360(float angle) {
    while (angle < 0) angle += 360;
    while (angle > 360) angle -= 360;
    return angle;
}

// A negative limit counts as none, just like one of 180 or more.
static bool isLimit(float angle) { return angle >= 0 && angle < 180; }

// With a limit of 30, 50 becomes 30 and 300 becomes 330, which is 30 to the other side. Without a
// limit, the angle comes back as it was, not even wrapped.
float ClampAngles(float angle, float limit) {
    if (!isLimit(limit)) return angle;
    angle = Wrap360(angle);
    if (angle < 180) return std::min(angle, limit);
    if (angle > 180) return std::max(angle, 360 - limit);
    return angle;  // straight behind, neither side is nearer
}

// The result isn't wrapped: halfway from 350 to 10 is 360, since the way is 20 and not -340.
float InterpolateAngles(float angle, float target, float ratio, float limit) {
    if (!isLimit(limit) || target == angle) return target;
    float way = Wrap360(target - angle);
    if (way <= 180) return angle + std::min(limit, way * ratio);
    return angle + std::max(-limit, (way - 360) * ratio);  // backwards, which is shorter
}

float DirToAng(Vec3 dir) { return std::atan2(dir.x, dir.z) * kRadiansToDegrees; }

float ShortestIncrement(float from, float to, float deathZone) {
    float turn = to * kDegreesToRadians - from * kDegreesToRadians;
    // From 350 to 10 the plain difference is -340 degrees; sine and cosine forget whole turns, so
    // this gives 20.
    turn = std::atan2(std::sin(turn), std::cos(turn));  // the same turn, but no more than half a circle
    return std::abs(turn) < deathZone ? 0 : turn * kRadiansToDegrees;
}

float HorizontalDistance(Vec3 vec) { return std::sqrt(vec.x * vec.x + vec.z * vec.z); }

float GetDistance(Vec3 a, Vec3 b, bool is_x, bool is_y, bool is_z) {
    return ((b - a) * Vec3(float(is_x), float(is_y), float(is_z))).length();
}

float Get2dDegree(Vec2 vec) {
    float degree = std::atan2(vec.y, vec.x) * kRadiansToDegrees;
    return degree < 0 ? degree + 360 : degree;
}

// In an even row the centre lies between two items, hence the half step: item 0 of 4 gives 0 - 2 +
// 0.5 = -1.5.
float I2CenterAlignment(int idx, int len) { return float(idx - len / 2) + (len % 2 ? 0 : 0.5f); }

// Moves each point towards the next one by the share t, again and again, until only one is left. Changes the array.
static Vec3 bezier(Array<Vec3> points, float t) {
    for (int left = points.size() - 1; left > 0; --left)
        for (int i = 0; i < left; ++i) points[i] = points[i] * (1 - t) + points[i + 1] * t;
    return points[0];
}

Array<Vec3> MakeSmoothCurve(const Array<Vec3>& arrayToCurve, float smoothness) {
    // Three points with a smoothness of 4 give 12. A smoothness below 1 counts as 1.
    int count = arrayToCurve.size() * int(std::nearbyint(std::max(smoothness, 1.0f)));
    // The share below divides by count - 1, so it needs at least two points.
    if (count < 2) return arrayToCurve;
    Array<Vec3> curve(0);
    // bezier overwrites its points, so each call gets a fresh copy. The shares run from exactly 0
    // to exactly 1, so the curve begins and ends on the outer points.
    for (int i = 0; i < count; ++i) curve.add(bezier(arrayToCurve.copy(), float(i) / float(count - 1)));
    return curve;
}

}  // namespace DaskExtensions
