#pragma once

#include "sandbox/matches/Clearance.h"
#include "sandbox/matches/Places.h"

namespace sandbox::matches {

// What a scene does with somebody. His part in it may outlast the step.
struct Part {
    Span span;
    Place atEndOfStep;
    Vec3 velocity;              // at the end of his part, in metres a frame
    Pose lies = Pose::INVALID;  // in which pose he lies or sits then; INVALID when he is on his feet
};

// How one player gets from place to place. A scene or a jump may keep him busy beyond the end of a step, and he does nothing new
// before he is free. All frames count from the beginning of the step.
class Man {
public:
    Man() = default;
    explicit Man(Who who) : mWho(who) {}

    void takePlace(const Place& place);     // while play rests; whatever he did before is over
    void hold(Pose pose) { mPose = pose; }  // he takes this pose once he is free, and goes nowhere for it

    // In each step he does one of these two. They return what he is told in it; place() is then where he is at its end.
    Orders act(const Part& part, float framesOfStep, bool arrivesEarly);
    Orders walk(const Errand& errand, const Step& step, const Clearance& clearance);
    const Place& place() const { return mPlace; }

    bool isBusy() const { return mBusy > 0; }
    const Place& freePlace() const { return isBusy() ? mPlaceAfter : mPlace; }  // from where he can do something new
    float readyIn() const;                                // how many frames pass until he is free and on his feet
    float pace() const { return mOwnVelocity.length(); }  // in metres a frame, as if nobody had been in his way

private:
    Vec3 velocityFor(const Errand& errand, Vec3 from, float frames) const;
    Pose poseAfter(Pose pose) const;
    Orders inHisOwnTime(Vec3 from, const Order& order, const Clearance& clearance);

    Who mWho;
    Place mPlace;
    float mBusy = 0;             // for how many frames a scene or a jump still has him
    Place mPlaceAfter;           // where he is after these frames
    Pose mPose = Pose::INVALID;  // the pose that he takes next

    // In metres a frame. These two differ when he has made room for others.
    Vec3 mOwnVelocity;   // with which he would have gone if nobody had been in his way; it changes slowly, from step to step
    Vec3 mLastVelocity;  // with which he has really ended his last way, and begins the next one
};

}  // namespace sandbox::matches
