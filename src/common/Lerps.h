#pragma once

#include "engine/Matrix.h"

// Moves a value towards a target, which its owner hands to Update in every frame. Each time, the value goes the share `delta`
// of the way that is left. With a new target, delta begins at 0 and grows by `spd` a second; at 1, the value has arrived.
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
