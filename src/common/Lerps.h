#pragma once

#include "engine/Matrix.h"

// Follows the target that its owner hands in every frame, as Vec3Lerp does. It has settled when `delta` is 1.
template <class T>
class Chaser {
public:
    explicit Chaser(T ini = {}) : mNow(ini), mTag(ini) {}
    T val() const { return mNow; }
    void SetVal(T val) { mNow = mTag = val; }
    float delta() const { return mDelta; }
    T Update(T newVal, float spd = .3f);

private:
    T mNow;
    T mTag;  // the target
    float mDelta = 1;
};

using FloatLerp = Chaser<float>;
using Vec2Lerp = Chaser<Vec2>;
using QuatLerp = Chaser<Quat>;
