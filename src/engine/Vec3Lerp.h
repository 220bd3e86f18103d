#pragma once

#include "engine/Geometry.h"

// Moves a value towards the target that its owner hands in every frame. It has settled when `delta` is 1.
class Vec3Lerp {
public:
    // Legacy takes a growing share of the way that is left; Sigmoid follows an S-curve from the start.
    enum LerpType : int { Legacy, Sigmoid };

    explicit Vec3Lerp(Vec3 ini = {}, LerpType type = Legacy, float coeff = 0, float speed = 0.3f);

    Vec3 val() const { return mNow; }
    void SetVal(Vec3 val) { mNow = mStart = mTag = val; }  // puts it there without a motion
    // Moves the value at once; its way to the target goes on from there.
    void Shift(Vec3 way) {
        mNow = mNow + way;
        mStart = mStart + way;
    }
    float delta() const { return mDelta; }
    Vec3 Update(Vec3 newVal);

private:
    Vec3 move(Vec3 target) const;

    Vec3 mNow, mStart;
    Vec3 mTag;  // the target
    float mDelta = 1;
    float mSpeed;  // by how much `delta` grows in a second
    LerpType mType;
    float mCoeff;  // how steep the S-curve is
};
