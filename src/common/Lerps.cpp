/*
 * Steps a float, Vec2 or Quat towards its target by frame time, then snaps onto it so that later
 * calls return at once.
 */
#include "common/Lerps.h"

#include "engine/Clock.h"
#include "engine/space/Vectors.h"

static float distance(float a, float b) { return std::abs(b - a); }
static float distance(Vec2 a, Vec2 b) { return (b - a).length(); }
static float distance(const Quat& a, const Quat& b) {
    Quat turn = b * a.inverse();
    // A Quat and its negative are the same rotation, so the abs picks the shorter turn, at most
    // 180 degrees.
    return 2 * std::atan2(Vec3(turn.x, turn.y, turn.z).length(), std::abs(turn.w)) * engine::kDegreesPerRadian;
}

static constexpr float kNear = .01f;  // as good as arrived; for a Quat, in degrees

template <class T>
T Chaser<T>::Update(T newVal, float spd) {
    if (mNow == newVal) return mNow;
    if (!(mTag == newVal)) mDelta = 0;
    mTag = newVal;
    mDelta = std::min(mDelta + Clock::deltaTime() * spd, 1.f);
    if constexpr (std::is_same_v<T, Quat>) mNow = Quat::between(mNow, newVal, mDelta);
    else mNow = mNow + (newVal - mNow) * mDelta;
    if (mDelta == 1 || distance(mNow, newVal) < kNear) {
        mDelta = 1;
        mNow = newVal;
    }
    return mNow;
}

// Update is defined in this file, so another T needs its own line here to link.
template class Chaser<float>;
template class Chaser<Vec2>;
template class Chaser<Quat>;
