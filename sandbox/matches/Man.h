#pragma once

#include "sandbox/matches/Clearance.h"

namespace sandbox::matches {

// Where somebody wants to go who doesn't act. The orders that he gets for it say how he goes there, and the replay shows them.
struct Errand {
    enum Haste { Usual, Hurries, Runs };
    Vec3 to;
    Haste haste = Usual;
    bool stays = false;  // he goes nowhere, whatever `to` says
};

// What a scene does with somebody. His part in it may outlast the step.
struct Part {
    Appearance appearance;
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
    void hold(Pose pose) { mPose = pose; }  // he takes it as soon as he is free, where he is then

    // In each step he does one of these two. They return what he is told in it; place() is then where he is at its end.
    Orders act(const Part& part, float framesOfStep, bool hurries);
    Orders walk(const Errand& errand, const Step& step, const Clearance& clearance);
    const Place& place() const { return mPlace; }

    bool isBusy() const { return mBusy > 0; }
    const Place& freePlace() const { return isBusy() ? mPlaceAfter : mPlace; }  // from where he can do something new
    float readyIn() const;                             // how many frames pass until he is free and on his feet
    float pace() const { return mVelocity.length(); }  // without what he has done to make room for others

private:
    Pose takePose();
    void changeVelocity(Vec3 from, const Errand& errand, float frames);              // says how quickly he can do so
    Orders inHisOwnTime(Vec3 from, const Order& order, const Clearance& clearance);  // says how soon he reacts

    Who mWho;
    Place mPlace;
    float mBusy = 0;             // for how many frames a scene or a jump still has him
    Place mPlaceAfter;           // where he is after these frames
    Pose mPose = Pose::INVALID;  // the pose that he takes next

    // In metres a frame:
    Vec3 mVelocity;       // with which he would have gone his last way if nobody had been in it; it changes slowly
    Vec3 mFinalVelocity;  // with which he has ended it in fact, and begins the next one
};

}  // namespace sandbox::matches
