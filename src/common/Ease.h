#pragma once

#include <string_view>

namespace CustomEase {

// The types of curves, in the order of their numbers. Each is also the name of its equation in EaseFunc.
#define CUSTOM_EASE_TYPES                                                                                                    \
    Linear, LinearRecursive, linearRecursive_3over4, QuadIn, QuadOut, QuadInOut, QuadOutRecursive, QuadInOutRecursive,       \
        QuadOutRecursive3over4, BounceIn, BounceOut, BounceInOut, ElasticInOut, ElasticIn, ElasticOut, BackIn, BackOut,      \
        BackInOut, BackOutSmooth, BackOutBounce, CircIn, CircOut, CircInOut, QuintIn, QuintOut, QuintInOut, ExpoIn, ExpoOut, \
        ExpoInOut, BattlePatternEase, ShakeEase2, ShakeEase, Sin, HalfSin

enum class EaseType : int { CUSTOM_EASE_TYPES, Max };

// The value at time t of a run that begins at b, changes by c and takes d.
struct EaseEq {
    float (*function)(float t, float b, float c, float d) = nullptr;
    bool isRecursive = false;  // the run ends where it began

    explicit operator bool() const { return function; }
    float operator()(float t, float b, float c, float d) const { return function(t, b, c, d); }
};

namespace EaseFunc {

extern const EaseEq CUSTOM_EASE_TYPES;
extern const EaseEq NoCurve, CubicIn, CubicOut, CubicInOut, QuartIn, QuartOut, QuartInOut, BackOutDramatic, BackOutDramatic2,
    ExpoOutRecursive;  // these have no type

EaseEq GetEq(EaseType type);
EaseEq GetEq(std::string_view eqName);           // the equation of the type with this name, or none
float SinGraph(float turns);                     // the sine of an angle that is counted in whole turns
bool SimpleEase(float& s, float e, float step);  // moves s towards e by the share `step` of the way; false once it is there

}  // namespace EaseFunc

// A value that moves to its target over some seconds. Its owner steps it once a frame.
class EaseVal {
public:
    explicit EaseVal(float initVal = 0, EaseEq eq = {});

    void Init(float val);  // takes the value at once, and rests there
    void Set(float val);   // takes the value with the next step, and not before
    void To(float val, float seconds, EaseEq eq = {});
    void FromTo(float from, float to, float seconds, EaseEq eq = {});
    bool Step();  // whether the value changed or is being held
    void SetEaseEquation(EaseEq eq);
    void SyncTo(const EaseVal& other);  // takes over its value, how far its run is, and its pause

    float Get() const { return c; }
    float GetFrom() const { return s; }
    float GetTo() const { return e; }
    float GetProgress() const { return sf / ef; }
    float GetDirectionalProgress() const { return s > e ? (ef - sf) / ef : sf / ef; }  // from 1 to 0 while the value falls
    float timeTaking() const { return ef; }
    bool isOver() const { return sf >= ef; }
    bool isPaused() const { return pause > 0 || pause == kHeld; }

    float pause = 0;  // seconds still to wait; kHeld holds the value
    static constexpr float kHeld = -999;

private:
    void jump();

    EaseEq eq;
    float c, s, e;  // the value now (and not a change, as in EaseEq), at the start and at the target
    float sf, ef;   // seconds of the run that have passed, and that it takes in all; equal at rest
};

}  // namespace CustomEase
