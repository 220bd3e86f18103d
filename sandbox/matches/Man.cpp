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
    bool jumpsOrRises = pose == Pose::FKWALL_JUMP || pose == Pose::DOWN_F || pose == Pose::DOWN_B;
    return jumpsOrRises ? float(GetPlayerMotionInfo(motionOf(pose))->endFrame) : 0;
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
Orders Man::act(const Part& part, float framesOfStep, bool arrivesEarly) {
    Orders orders;
    Order* next = orders.data();
    const Place from = freePlace();
    const float ready = readyIn();
    Pose pose = mPose;

    bool hasToJumpOrRise = ready > mBusy;
    if (hasToJumpOrRise) {
        *next = {.begins = mBusy, .to = from, .pose = pose};
        ++next;
        pose = standingOf(mWho);
    }

    // A rival may be free only when his part has begun. Then he is nearly there, and is told nothing.
    const Span& scene = part.span;
    if (ready < scene.begins) {
        *next = {.begins = ready, .frames = scene.begins - ready, .to = scene.from, .pose = pose, .arrivesEarly = arrivesEarly};
        pose = Pose::INVALID;
    }

    mPlace = part.atEndOfStep;
    mBusy = std::max(scene.ends - framesOfStep, 0.f);
    mPlaceAfter = scene.to;
    mPose = part.lies != Pose::INVALID ? part.lies : pose;
    mOwnVelocity = mLastVelocity = part.velocity;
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

    Order order = {.begins = mBusy, .to = freePlace(), .pose = mPose};
    const Vec3 from = order.to.at;
    const float jumpsOrRises = framesOf(order.pose);
    bool staysInPose = isFixed(order.pose);  // in a wall, or after his kick of a shoot-out
    if (jumpsOrRises == 0 && !staysInPose && !errand.stays) {
        order.frames = step.time - order.begins;
        mOwnVelocity = velocityFor(errand, from, order.frames);
        Vec3 end = from + mOwnVelocity * order.frames;

        // He makes room for others, but goes no faster for it than he can run.
        float reach = std::max(kRunPace, pace()) * order.frames;
        end = towards(from, end + clearance.aside(mWho, end), reach);
        if (onPitch(from) == from) end = onPitch(end);  // whoever is beyond a line, as after a throw-in, comes back by himself
        order.to = {end, headingOf(end, step.ballEnd, mPlace.facing)};
    }

    mPlace = mPlaceAfter = order.to;
    mBusy = std::max(order.begins + jumpsOrRises - step.time, 0.f);
    mPose = poseAfter(order.pose);
    return inHisOwnTime(from, order, clearance);
}

// What he does by himself after this pose: a wall jumps, and whoever has jumped or got up stands.
Pose Man::poseAfter(Pose pose) const {
    if (pose == Pose::FKWALL) return Pose::FKWALL_JUMP;
    return framesOf(pose) > 0 ? standingOf(mWho) : Pose::INVALID;
}

// The further he has to go, the faster he wants to be, but he needs a moment to turn or to change his pace.
Vec3 Man::velocityFor(const Errand& errand, Vec3 from, float frames) const {
    constexpr float kToTurn = 60, kKeeperToTurn = 20;  // frames; a keeper who took as long as the others would come too late

    // In metres a frame.
    float metres = (errand.to - from).length();
    float usual = .03f + .02f * metres;
    float fast = .06f + .05f * metres;
    float pace = std::min(kRunPace, errand.haste == Errand::Fast ? fast : usual);
    if (errand.haste == Errand::Fastest) pace = kRunPace;

    Vec3 wanted = (towards(from, errand.to, pace * frames) - from) * (1 / frames);
    float toTurn = mWho.slot == 0 ? kKeeperToTurn : kToTurn;
    return mOwnVelocity + (wanted - mOwnVelocity) * std::min(frames / toTurn, 1.f);
}

// If everybody changed his pace with each kick, they would look like a parade. So each reacts after a moment of his own, and then
// changes his velocity little by little. He still gets to the end of his way in time.
Orders Man::inHisOwnTime(Vec3 from, const Order& order, const Clearance& clearance) {
    constexpr float kFastest = 1.15f * kRunPace;
    const Vec3 way = order.to.at - from;
    auto goEvenly = [&] {
        mLastVelocity = order.frames > 0 ? way * (1 / order.frames) : Vec3();
        return Orders{order};
    };

    // He reacts within the first eighth of his time, and changes his velocity in the next two.
    const float eighth = std::floor(order.frames / 8);
    if (eighth < 2) return goEvenly();  // there is too little time for it

    // At which of eight moments each man reacts. Those who play next to each other are far apart here.
    constexpr int kMoments[] = {0, 5, 2, 7, 4, 1, 6, 3};
    int moment = kMoments[(mWho.team * 11 + mWho.slot) % 8];
    const float reaction = 1 + std::floor(eighth * float(moment) / 8);

    // He gets four orders, each with a velocity between the last one and the new one:
    //     for `reaction` frames: last
    //     for an eighth: 2/3 last + 1/3 new
    //     for an eighth: 1/3 last + 2/3 new
    //     for the rest: new
    // Together that is as far as `reaction` and an eighth at the last velocity, and all other frames at the new one. This has to be
    // his whole way, from which the new velocity follows.
    const Vec3 last = mLastVelocity;
    const float framesAtLast = reaction + eighth;
    const float framesAtNew = order.frames - framesAtLast;
    const Vec3 next = (way - last * framesAtLast) * (1 / framesAtNew);
    if (next.length() > kFastest) return goEvenly();

    const float frames[] = {reaction, eighth, eighth, framesAtNew - eighth};
    Orders orders;
    Vec3 there = from;
    float begins = order.begins;
    for (int i = 0; i < 4; ++i) {
        Vec3 velocity = last + (next - last) * (float(i) / 3);
        orders[i] = {.begins = begins, .frames = frames[i], .to = {there + velocity * frames[i], order.to.facing}};
        if (clearance.isHit(there, orders[i])) return goEvenly();
        there = orders[i].to.at;
        begins += frames[i];
    }

    orders.front().pose = order.pose;
    orders.back().to = order.to;  // exactly, whatever was rounded on the way
    mLastVelocity = next;
    return orders;
}

}  // namespace sandbox::matches
