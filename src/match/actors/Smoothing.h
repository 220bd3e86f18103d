#pragma once

#include "engine/space/Skeleton.h"

// A PoseBlend keeps a body from snapping, and a Footing keeps its feet from sliding. Both work on poses whose first bone, the
// hips, stands on the pitch.

// Hides a change of clip: the difference between the last pose and the new one fades away.
class PoseBlend {
public:
    void cut(const engine::BonePose& pose);  // begins with this pose, without blending
    // `secondsSinceLast`: since the last pose was shown. False when the new pose is so far away that it is there at once.
    bool begin(const engine::BonePose& pose, float duration, float secondsSinceLast);
    // Adds to the clip's pose what is left of the difference. The hips turn by `fastestTurn` degrees a second at the most.
    void apply(engine::BonePose& pose, float seconds, float fastestTurn);
    bool isOver() const { return mTime >= mDuration; }  // the hips may still lag after a sharp turn

private:
    void limitHips(engine::Motion::Key& hips, float seconds, float fastestTurn) const;

    engine::BonePose mShown;    // the last pose that was shown
    engine::BonePose mOffsets;  // from the new clip to the last pose, when the blend began
    Vec3 mHipVelocity;
    float mTime = 0;      // seconds since the blend has begun
    float mDuration = 0;  // seconds that it takes
};

// Holds a foot where it came down for as long as the clip has it down, and takes a small step when the body has left it behind.
class Footing {
public:
    void cut();  // lets go of both feet
    // Notes where the clip has the feet. `clip` is its pose, before any blending.
    void noteClip(const engine::Skeleton& skeleton, const engine::BonePose& clip);
    // `aims`: a lifted foot goes exactly where the clip has it, because the ball is there.
    void apply(const engine::Skeleton& skeleton, engine::BonePose& pose, float seconds, bool aims);

    int standsOn() const { return mFeet[0].inClip.y < mFeet[1].inClip.y ? 0 : 1; }  // the lower foot: 0 is the left one

private:
    struct Foot {
        int bone = -1;
        Vec3 inClip;  // where the clip has its sole
        bool isDown = false, isPinned = false;
        Vec3 pin, offset;    // pin: where the sole is held; offset: how far that is from where the pose has it
        float stepping = 0;  // seconds until its step is over
    };
    // Sets the foot's offset. `sole` is where the pose has its sole.
    static void move(Foot& foot, const Foot& other, Vec3 sole, float seconds);

    Foot mFeet[2];
};
