#pragma once

#include "sandbox/matches/Situation.h"

namespace sandbox::matches {

bool isFree(const Situation& now, Vec3 from, Vec3 to);  // whether nobody stands in the ball's way

// Keeps those who walk during a step out of the way of the ball and of each other.
class Clearance {
public:
    // Make one only when the step's scene has been chosen, and the places of those who act in it are set.
    Clearance(const Situation& now, const Step& step);

    // From now on, others leave him room where he will be at the end of the step.
    void reserve(Who who, Vec3 place);
    // What has to be added to `end`, the end of his way, so that he has room there and is in no ball's way.
    Vec3 aside(Who who, Vec3 end) const;
    // Whether the ball touches somebody who begins this order at `from`.
    bool isHit(Vec3 from, const Order& order) const;

private:
    // Somebody's place at the end of the step, once it is known.
    struct Reserved {
        bool isKnown = false;
        Vec3 at;
    };

    bool isBallMoving() const;
    Vec3 asideOfFlight(Who who, Vec3 end) const;

    const Situation& mNow;
    const Step& mStep;
    // How the ball goes over the grass in this step, until it is out or somebody takes it.
    Vec3 mBallFrom, mBallWay;
    float mBallFrames;
    PerMan<Reserved> mReserved;
};

}  // namespace sandbox::matches
