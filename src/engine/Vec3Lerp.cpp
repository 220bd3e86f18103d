#include "engine/Vec3Lerp.h"

#include "engine/Clock.h"

static bool same(Vec3 a, Vec3 b) {
    Vec3 d = a - b;
    return d.x * d.x + d.y * d.y + d.z * d.z < 1e-10f;
}

// Rises from 0 to 1 while `a` does, slowly at both ends. The steeper it is, the faster it passes the middle.
static float sCurve(float a, float steepness) {
    constexpr float kE = 2.71828f;
    float x = 2 * a - 1;  // from -1 to 1
    if (steepness != 0) {
        // tanh(x * steepness / 2), stretched so that it reaches from -1 to 1 as well.
        float l = std::pow(kE, -x * steepness);
        float m = std::pow(kE, -steepness);
        x = (1 - l) * (m + 1) / (l + 1) / (1 - m);
    }
    return (1 - std::cos((x + 1) * 0.5f * 3.1415927f)) * 0.5f;
}

Vec3Lerp::Vec3Lerp(Vec3 ini, LerpType type, float coeff, float speed)
    : mNow(ini), mStart(ini), mTag(ini), mSpeed(speed), mType(type), mCoeff(coeff) {}

Vec3 Vec3Lerp::move(Vec3 target) const {
    if (mType == Sigmoid) return mStart + (target - mStart) * sCurve(mDelta, mCoeff);
    return mNow + (target - mNow) * mDelta;
}

Vec3 Vec3Lerp::Update(Vec3 newVal) {
    if (same(mNow, newVal)) return mNow;
    if (!same(mTag, newVal)) mDelta = 0;
    mTag = newVal;
    mDelta += Clock::deltaTime() * mSpeed;
    if (mDelta <= 1) mNow = move(newVal);
    if (mDelta > 1 || (newVal - mNow).length() < 0.01f) {
        mDelta = 1;
        mNow = newVal;
    }
    return mNow;
}
