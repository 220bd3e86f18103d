#include "sandbox/matches/Man.h"

#include "matchcore/PlayerMotions.h"
#include "matchcore/Predicates.h"
#include "sandbox/matches/Casting.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

Pose standingOf(Who who) { return who.slot == 0 ? Pose::GK_STAND : Pose::STAND; }

// How many frames somebody needs who jumps or gets up from this pose; none for all others.
float framesOf(Pose pose) {
    constexpr float kWallJump = 24;
    if (pose == Pose::FKWALL_JUMP) return kWallJump;
    return pose == Pose::DOWN_F || pose == Pose::DOWN_B ? float(GetPlayerMotionInfo(motionOf(pose))->endFrame) : 0;
}

}  // namespace

void Man::takePlace(const Place& place) {
    *this = Man(mWho);
    mPlace = place;
    mPose = standingOf(mWho);
}

float Man::readyIn() const { return mBusy + framesOf(mPose); }

// ---- In a scene

// His orders lead him to where his part begins.
Orders Man::act(const Part& part, float framesOfStep, bool hurries) {
    Orders orders;
    bool hasToJumpOrRise = framesOf(mPose) > 0;
    if (hasToJumpOrRise) {
        orders[0] = {.begins = mBusy, .to = freePlace(), .pose = mPose};
        mBusy = readyIn();
        mPose = standingOf(mWho);
    }

    // A rival may be free only when his part has begun. Then he is nearly there, and is told nothing.
    const Appearance& scene = part.appearance;
    if (mBusy < scene.begins) {
        orders[hasToJumpOrRise ? 1 : 0] = {
            .begins = mBusy, .frames = scene.begins - mBusy, .to = scene.from, .pose = mPose, .hurries = hurries};
        mPose = Pose::INVALID;
    }

    mPlace = part.atEndOfStep;
    mBusy = std::max(scene.ends - framesOfStep, 0.f);
    mPlaceAfter = scene.to;
    mVelocity = mFinalVelocity = part.velocity;
    if (part.lies != Pose::INVALID) mPose = part.lies;
    return orders;
}

// ---- On his way

Orders Man::walk(const Errand& errand, const Step& step, const Clearance& clearance) {
    // His scene or his jump goes on after this step, at whose end he is still on his way.
    if (mBusy >= step.time) {
        mPlace = {mPlace.at + (mPlaceAfter.at - mPlace.at) * (step.time / mBusy), mPlaceAfter.facing};
        mBusy -= step.time;
        return {};
    }

    Pose pose = takePose();
    Order order = {.begins = mBusy, .to = freePlace(), .pose = pose};
    Vec3 from = order.to.at;
    bool canWalk = framesOf(pose) == 0 && !isFixed(pose);
    if (canWalk && !errand.stays) {
        order.frames = step.time - mBusy;
        changeVelocity(from, errand, order.frames);
        Vec3 end = from + mVelocity * order.frames;

        // To get out of the way of others, he goes no faster than he could run.
        float reach = std::max(kRunPace, pace()) * order.frames;
        end = towards(from, end + clearance.aside(mWho, end), reach);
        if (onPitch(from) == from) end = onPitch(end);  // whoever is beyond a line, as after a throw-in, comes back by himself
        order.to = {end, headingOf(end, step.ballEnd, mPlace.facing)};
    }

    mPlace = mPlaceAfter = order.to;
    mBusy = std::max(order.begins + framesOf(pose) - step.time, 0.f);
    return inHisOwnTime(from, order, clearance);
}

// The pose that he is told now. Of some poses, the next one follows: a wall jumps, and whoever has jumped or got up stands.
Pose Man::takePose() {
    Pose pose = mPose;
    mPose = Pose::INVALID;
    if (pose == Pose::FKWALL) mPose = Pose::FKWALL_JUMP;
    if (framesOf(pose) > 0) mPose = standingOf(mWho);
    return pose;
}

// The further he has to go, the faster he wants to be, but he needs a moment to turn or to change his pace.
void Man::changeVelocity(Vec3 from, const Errand& errand, float frames) {
    constexpr float kToTurn = 60, kKeeperToTurn = 20;  // frames; a keeper who took as long as the others would come too late

    // In metres a frame.
    float metres = (errand.to - from).length();
    float usual = .03f + .02f * metres;
    float hurried = .06f + .05f * metres;
    float pace = std::min(kRunPace, errand.haste == Errand::Hurries ? hurried : usual);
    if (errand.haste == Errand::Runs) pace = kRunPace;

    Vec3 wanted = (towards(from, errand.to, pace * frames) - from) * (1 / frames);
    float toTurn = mWho.slot == 0 ? kKeeperToTurn : kToTurn;
    mVelocity = mVelocity + (wanted - mVelocity) * std::min(frames / toTurn, 1.f);
}

// If everybody changed his pace with each kick, they would look like a parade. So each reacts after a moment of his own, and then
// changes his velocity little by little. He still gets to the end of his way in time.
Orders Man::inHisOwnTime(Vec3 from, const Order& order, const Clearance& clearance) {
    constexpr float kFastest = 1.15f * kRunPace;
    constexpr int kParts = 8;      // of his time: he reacts within the first, and then changes his velocity for two
    constexpr int kReactions = 8;  // at so many different moments people react

    Vec3 way = order.to.at - from;
    Vec3 before = mFinalVelocity;
    // He ends with this one if he gets a single order, as from every early return below.
    mFinalVelocity = order.frames > 0 ? way * (1 / order.frames) : Vec3();

    float change = std::floor(order.frames / kParts);
    if (change < 2) return {order};                             // there is too little time for it
    int which = (mWho.team * 11 + mWho.slot) * 5 % kReactions;  // neighbours differ, as long as 5 doesn't divide kReactions
    float reaction = 1 + std::floor(change * float(which) / kReactions);

    // He gets four orders:
    //     for `reaction` frames, the velocity from before
    //     for `change` frames, two thirds of it and a third of the one after
    //     for `change` frames, a third of it and two thirds of the one after
    //     for the rest, the velocity after
    // The middle two take him as far as `change` frames at each of the two velocities would. With that, the velocity after is the
    // one that brings him to the end of his way.
    float asBefore = reaction + change;
    float asAfter = order.frames - asBefore;
    Vec3 after = (way - before * asBefore) * (1 / asAfter);
    if (after.length() > kFastest) return {order};

    const float frames[] = {reaction, change, change, asAfter - change};
    Orders orders;
    Vec3 there = from;
    float begins = order.begins;
    for (int i = 0; i < 4; ++i) {
        Vec3 velocity = before + (after - before) * (float(i) / 3);
        orders[i] = {.begins = begins, .frames = frames[i], .to = {there + velocity * frames[i], order.to.facing}};
        if (clearance.isHit(there, orders[i])) return {order};
        there = orders[i].to.at;
        begins += frames[i];
    }

    orders.front().pose = order.pose;
    orders.back().to = order.to;  // exactly, whatever was rounded on the way
    mFinalVelocity = after;
    return orders;
}

}  // namespace sandbox::matches
