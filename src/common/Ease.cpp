#include "common/Ease.h"

#include "engine/Clock.h"

#include <cmath>
#include <iterator>

namespace CustomEase {
namespace EaseFunc {
namespace {

constexpr float kPi = 3.1415927f, kTwoPi = 6.2831855f;

float pow3(float x) { return x * x * x; }
float pow4(float x) { return x * x * x * x; }
float pow5(float x) { return x * x * x * x * x; }

// A curve of the fifth degree, by its factors from u^5 down to u.
float quintic(float u, float a5, float a4, float a3, float a2, float a1) {
    return a5 * pow5(u) + a4 * pow4(u) + a3 * pow3(u) + a2 * u * u + a1 * u;
}

// Lets a curve return: the time runs forward to the middle, and then back.
float thereAndBack(float t, float d) { return t / d < 0.5f ? t : d - t; }
// Lets a curve return quicker than it came: in three quarters of its duration, the time runs all the way to d. Then it jumps back
// to d / 2, and runs back to 0.
float slowThereFastBack(float t, float d) { return t / d < 0.75f ? t / 0.75f : 2 * (d - t); }

// v goes from 0 to 2: the first half gets faster, the second slower.
float quadInOut(float v, float b, float c) {
    if (v < 1) return b + c / 2 * v * v;
    float w = v - 1;
    return b - c / 2 * (w * (w - 2) - 1);
}

// A ball that falls, and hops three times: each time, it comes back a quarter as far.
float hop(float u, float height) { return 7.5625f * u * u + height; }

float bounce(float u) {
    if (u < 0.36363637f) return hop(u, 0);
    if (u < 0.72727275f) return hop(u - 0.54545456f, 0.75f);
    if (u < 0.90909094f) return hop(u - 0.8181818f, 0.9375f);
    return hop(u - 0.95454544f, 0.984375f);
}

// The wave of the elastic equations. Both w and period are shares of the duration d.
float wave(float w, float d, float period) {
    float p = period * d;
    return std::sin((w * d - p / 4) * kTwoPi / p);
}

}  // namespace

// clang-format off
// t: the time that has passed; b: the value at the beginning; c: by how much it changes; d: how long that takes.
#define EASE [](float t, float b, float c, float d) -> float

constexpr EaseEq NoCurve = {EASE { return 0; }};
constexpr EaseEq Linear = {EASE { return b + c * t / d; }};
constexpr EaseEq LinearRecursive = {EASE { return b + 2 * thereAndBack(t, d) * c / d; }, true};
constexpr EaseEq linearRecursive_3over4 = {EASE { return b + slowThereFastBack(t, d) * c / d; }, true};

constexpr EaseEq QuadIn = {EASE { float u = t / d; return b + c * u * u; }};
constexpr EaseEq QuadOut = {EASE { float u = t / d; return b - c * u * (u - 2); }};
constexpr EaseEq QuadInOut = {EASE { return quadInOut(t / (d / 2), b, c); }};
constexpr EaseEq QuadOutRecursive = {EASE { float x = 2 * thereAndBack(t, d) / d; return b - c * x * (x - 2); }, true};
constexpr EaseEq QuadInOutRecursive = {EASE { return quadInOut(2 * thereAndBack(t, d) / (d / 2), b, c); }, true};
constexpr EaseEq QuadOutRecursive3over4 = {EASE { float x = slowThereFastBack(t, d) / d; return b - c * x * (x - 2); }, true};

constexpr EaseEq CubicIn = {EASE { return b + c * pow3(t / d); }};
constexpr EaseEq CubicOut = {EASE { return b + c * (pow3(t / d - 1) + 1); }};
constexpr EaseEq CubicInOut = {EASE {
    float v = t / (d / 2);
    return v < 1 ? b + c / 2 * pow3(v) : b + c / 2 * (pow3(v - 2) + 2);
}};
constexpr EaseEq QuartIn = {EASE { return b + c * pow4(t / d); }};
constexpr EaseEq QuartOut = {EASE { return b - c * (pow4(t / d - 1) - 1); }};
constexpr EaseEq QuartInOut = {EASE {
    float v = t / (d / 2);
    return v < 1 ? b + c / 2 * pow4(v) : b - c / 2 * (pow4(v - 2) - 2);
}};
constexpr EaseEq QuintIn = {EASE { return b + c * pow5(t / d); }};
constexpr EaseEq QuintOut = {EASE { return b + c * (pow5(t / d - 1) + 1); }};
constexpr EaseEq QuintInOut = {EASE {
    float v = t / (d / 2);
    return v < 1 ? b + c / 2 * pow5(v) : b + c / 2 * (pow5(v - 2) + 2);
}};

constexpr EaseEq BounceOut = {EASE { return b + c * bounce(t / d); }};
constexpr EaseEq BounceIn = {EASE { return b + c - BounceOut(d - t, 0, c, d); }};
constexpr EaseEq BounceInOut = {EASE {
    if (t < d / 2) return b + 0.5f * (c - BounceOut(d - 2 * t, 0, c, d));
    return b + 0.5f * c + 0.5f * BounceOut(2 * t - d, 0, c, d);
}};

constexpr EaseEq ElasticIn = {EASE {
    float w = t / d - 1;
    return w == 0 ? b + c : b - c * std::exp2(10 * w) * wave(w, d, 0.3f);
}};
constexpr EaseEq ElasticOut = {EASE {
    float u = t / d;
    return u == 1 ? b + c : b + c + c * std::exp2(-10 * u) * wave(u, d, 0.3f);
}};
constexpr EaseEq ElasticInOut = {EASE {
    float v = t / (d / 2);
    float w = v - 1;
    if (v == 2) return b + c;
    if (v < 1) return b - 0.5f * c * std::exp2(10 * w) * wave(w, d, 0.45000002f);
    return b + c + 0.5f * c * std::exp2(-10 * w) * wave(w, d, 0.45000002f);
}};

// These three go a tenth beyond their beginning or end, and come back.
constexpr EaseEq BackIn = {EASE { float u = t / d; return b + c * u * u * (2.70158f * u - 1.70158f); }};
constexpr EaseEq BackOut = {EASE { float w = t / d - 1; return b + c * (w * w * (2.70158f * w + 1.70158f) + 1); }};
constexpr EaseEq BackInOut = {EASE {
    float v = t / (d / 2);
    float w = v - 2;
    if (v < 1) return b + c / 2 * v * v * (3.5949094f * v - 2.5949094f);
    return b + c / 2 * (w * w * (3.5949094f * w + 2.5949094f) + 2);
}};
constexpr EaseEq BackOutSmooth = {EASE { return b + c * quintic(t / d, 0, 0, 2, -5, 4); }};
constexpr EaseEq BackOutBounce = {EASE { return b + c * quintic(t / d, -4.5f, 9, -1, -8, 5.5f); }};
constexpr EaseEq BackOutDramatic = {EASE { return b + c * quintic(t / d, -0.6f, 5.795f, -5.79f, -4.405f, 6); }};
constexpr EaseEq BackOutDramatic2 = {EASE { return b + c * quintic(t / d, 25.55f, -64.9975f, 62.795f, -33.595f, 11.2475f); }};
constexpr EaseEq BattlePatternEase = {EASE { return b + c * quintic(t / d, -11.7f, 1.6575f, 39.885f, -39.69f, 10.8475f); }};
constexpr EaseEq ShakeEase2 = {EASE { return b + c * quintic(t / d, 24.9f, -128.5425f, 194.585f, -110.69f, 20.7475f); }};
constexpr EaseEq ShakeEase = {QuadOutRecursive.function};  // returns as QuadOutRecursive does, but then jumps to the target

constexpr EaseEq CircIn = {EASE { float u = t / d; return b - c * (std::sqrt(1 - u * u) - 1); }};
constexpr EaseEq CircOut = {EASE { float w = t / d - 1; return b + c * std::sqrt(1 - w * w); }};
constexpr EaseEq CircInOut = {EASE {
    float v = t / (d / 2);
    float w = v - 2;
    return v < 1 ? b - c / 2 * (std::sqrt(1 - v * v) - 1) : b + c / 2 * (std::sqrt(1 - w * w) + 1);
}};

constexpr EaseEq ExpoIn = {EASE { return t == 0 ? b : b + c * std::exp2(10 * (t / d - 1)); }};
constexpr EaseEq ExpoOut = {EASE { return t == d ? b + c : b + c * (1 - std::exp2(-10 * (t / d))); }};
constexpr EaseEq ExpoInOut = {EASE {
    if (t == 0) return b;
    if (t == d) return b + c;
    float w = t / (d / 2) - 1;
    return w < 0 ? b + c / 2 * std::exp2(10 * w) : b + c / 2 * (2 - std::exp2(-10 * w));
}};
constexpr EaseEq ExpoOutRecursive = {EASE { return ExpoOut(2 * thereAndBack(t, d), b, c, d); }, true};

constexpr EaseEq Sin = {EASE { return b + c * std::sin(kTwoPi * (t / d)); }};
constexpr EaseEq HalfSin = {EASE { return b + c * std::sin(kPi * (t / d)); }};

#undef EASE
// clang-format on

EaseEq GetEq(EaseType type) {
    static constexpr EaseEq all[] = {CUSTOM_EASE_TYPES};
    return unsigned(type) < std::size(all) ? all[int(type)] : NoCurve;
}

// The names of all types as one text: "Linear, LinearRecursive, …".
#define TEXT(...) #__VA_ARGS__
#define TEXT_OF(names) TEXT(names)

EaseEq GetEq(std::string_view eqName) {
    std::string_view names = TEXT_OF(CUSTOM_EASE_TYPES) ", ";
    for (int type = 0; !names.empty(); ++type) {
        size_t end = names.find(", ");
        if (names.substr(0, end) == eqName) return GetEq(EaseType(type));
        names.remove_prefix(end + 2);
    }
    return {};
}

#undef TEXT_OF
#undef TEXT

float SinGraph(float turns) { return std::sin(turns * kTwoPi); }

bool SimpleEase(float& s, float e, float step) {
    constexpr float kThere = .1f;
    if (s == e) return false;
    s += (e - s) * step;
    if (std::abs(e - s) < kThere) s = e;
    return true;
}

}  // namespace EaseFunc

namespace {

// A value at rest stands at the end of a run of kNoRun seconds. One that jumps with the next step stands just before that end.
constexpr float kNoRun = 0.001f, kBeforeJump = 0.0009999f;

}  // namespace

EaseVal::EaseVal(float initVal, EaseEq eq) {
    SetEaseEquation(eq);
    Init(initVal);
}

void EaseVal::Init(float val) {
    c = s = e = val;
    sf = ef = kNoRun;
}

void EaseVal::Set(float val) {
    s = e = val;
    jump();
}

void EaseVal::jump() {
    sf = kBeforeJump;
    ef = kNoRun;
}

void EaseVal::SetEaseEquation(EaseEq equation) { eq = equation ? equation : EaseFunc::QuadInOut; }

void EaseVal::To(float val, float seconds, EaseEq equation) {
    if (seconds < 0) return Init(val);
    if (seconds == 0) return Set(val);
    bool isAboutToJump = ef == kNoRun && sf == kBeforeJump;
    if (isAboutToJump) c = e;  // now, since the run begins there
    if (equation) eq = equation;
    s = c;
    e = val;
    sf = 0;
    ef = seconds;
    if (val == c) jump();  // the value is there already, so the run ends with the next step

    // So short a run doesn't begin by itself: the value is held until its owner sets another pause.
    constexpr float kShortest = 0.0005f;
    if (seconds < kShortest) pause = kHeld;
}

void EaseVal::FromTo(float from, float to, float seconds, EaseEq equation) {
    Set(from);
    To(to, seconds, equation);
}

bool EaseVal::Step() {
    if (pause > 0) {
        pause -= Clock::deltaTime();
        return true;
    }
    if (pause == kHeld) return true;
    if (sf == ef) return false;
    sf += Clock::deltaTime();
    if (sf < ef) {
        c = eq(sf, s, e - s, ef);
    } else {
        sf = ef;
        c = eq.isRecursive ? s : e;
    }
    return true;
}

void EaseVal::SyncTo(const EaseVal& other) {
    c = other.c;
    sf = other.sf;
    pause = other.pause;
}

}  // namespace CustomEase
