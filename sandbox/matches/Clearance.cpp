#include "sandbox/matches/Clearance.h"

#include "engine/space/Vectors.h"
#include "sandbox/matches/Casting.h"
#include "sandbox/matches/Places.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

constexpr float kRoomForBall = .6f;  // metres between the way of the ball and somebody's middle

// The direction in which somebody leaves the way of the ball. `gap` leads to him from this way; if he stands right on it, he can
// go to either side.
Vec3 directionAside(Vec3 gap, Vec3 way) { return engine::unit(gap.length() > 0 ? gap : Vec3(way.z, 0, -way.x)); }

// How far somebody has to step aside, so that the ball can pass. Near the ends of its way nobody does: whoever is there has kicked
// the ball, or gets it.
Vec3 stepAside(Vec3 from, Vec3 to, Vec3 body) {
    constexpr float kBegins = .4f, kEnds = 1;  // metres
    Vec3 way = engine::unit(flat(to - from));
    float metres = flat(to - from).length();
    Vec3 there = flat(body - from);
    float along = engine::dot(there, way);
    Vec3 gap = there - way * along;
    if (along < kBegins || along > metres - kEnds || gap.length() >= kRoomForBall) return {};
    return directionAside(gap, way) * kRoomForBall - gap;
}

// The moment when two that move evenly are nearest to each other.
struct ClosestApproach {
    float when;  // as a share of the time in which they go their ways: 0 if they only part
    Vec3 gap;    // from the ball to him at that moment
    Vec3 way;    // the ball's way relative to him
};

// `there` leads from the ball to him at first.
ClosestApproach closestApproach(Vec3 there, Vec3 ballWay, Vec3 hisWay) {
    Vec3 way = ballWay - hisWay;  // as he sees it, the ball moves and he stands still
    float when = std::clamp(engine::dot(there, way) / std::max(engine::dot(way, way), .01f), 0.f, 1.f);
    return {when, there - way * when, way};
}

}  // namespace

bool isFree(const Situation& now, Vec3 from, Vec3 to) {
    return std::ranges::none_of(
        kEverybody, [&](Who who) { return now.plays(who) && stepAside(from, to, now.placeOf(who)).length() > 0; });
}

Clearance::Clearance(const Situation& now, const Step& step) : mNow(now), mStep(step), mBallFrom(flat(step.ballStart)) {
    // If somebody plays the ball, it flies until its part in his scene begins.
    mBallWay = flat(step.hasBall ? step.ballPart.from.at : step.ballEnd) - mBallFrom;
    mBallFrames = step.hasBall ? step.ballPart.begins : step.time;

    for (Who who : {step.actor, step.rival})
        if (who) reserve(who, step.end[who].at);

    // Whoever waits for the ball goes on a little once he has it. Others keep away from the middle of this way: if they kept away from
    // its end, somebody could stand in him while he waits.
    bool actorWaits = step.actorPart.begins > 0;
    if (actorWaits) reserve(step.actor, (step.actorPart.from.at + step.end[step.actor].at) * .5f);
}

void Clearance::reserve(Who who, Vec3 place) { mReserved[who] = {true, place}; }

bool Clearance::isBallMoving() const {
    constexpr float kRests = .6f;  // metres: if it goes no further, it is in nobody's way
    return mBallWay.length() >= kRests;
}

bool Clearance::isHit(Vec3 from, const Order& order) const {
    constexpr float kTouches = .45f;  // metres; whoever looks for a free way keeps a little more, kRoomForBall
    float frames = std::min(order.frames, mBallFrames - order.begins);
    if (!isBallMoving() || frames <= 0) return false;

    Vec3 there = from - mBallFrom - mBallWay * (order.begins / mBallFrames);  // from the ball to him, when his order begins
    Vec3 ballWay = mBallWay * (frames / mBallFrames);
    Vec3 hisWay = (order.to.at - from) * (frames / order.frames);
    return closestApproach(there, ballWay, hisWay).gap.length() < kTouches;
}

// What has to be added to `end`, so that a ball in flight doesn't go through him while he walks.
Vec3 Clearance::asideOfFlight(Who who, Vec3 end) const {
    if (!isBallMoving()) return {};

    // His way takes him the whole step, but the ball may fly for only a part of it.
    Vec3 here = mNow.placeOf(who);
    Vec3 hisWay = (end - here) * (mBallFrames / mStep.time);
    ClosestApproach nearest = closestApproach(here - mBallFrom, mBallWay, hisWay);
    float missing = kRoomForBall - nearest.gap.length();  // metres
    if (nearest.when == 0 || missing <= 0) return {};

    // He leaves its way little by little, during the whole step. If the ball passes him after half of it, only half of what is added
    // to the end of his way helps, so that twice the missing metres are needed.
    constexpr float kSoonest = .3f;  // of the step: he can't be out of the way at once
    float shareOfStep = std::max(nearest.when * mBallFrames / mStep.time, kSoonest);
    return directionAside(nearest.gap, nearest.way) * (missing / shareOfStep);
}

Vec3 Clearance::aside(Who who, Vec3 end) const {
    bool isKeeper = who.slot == 0;  // he stays in the way of a ball that comes towards his goal
    Vec3 moved = isKeeper ? end : end + asideOfFlight(who, end);

    // How many metres he keeps from somebody else, at least.
    constexpr float kFromTeamMates = 2, kFromManOnTheBall = 2.5f;
    float fromTeamMates = staysClose(mNow, mStep, who) ? kLeastRoom : kFromTeamMates;
    auto roomFor = [&](Who other) {
        if (other.team != who.team) return kLeastRoom;
        return other == mStep.actor ? kFromManOnTheBall : fromTeamMates;
    };

    constexpr int kRounds = 3;  // the way out of one may lead into another
    for (int round = 0; round < kRounds; ++round)
        for (Who other : kEverybody) {
            const Reserved& theirs = mReserved[other];
            if (!mNow.plays(other) || !theirs.isKnown) continue;

            Vec3 away = moved - theirs.at;
            float metres = away.length();
            float room = roomFor(other);
            if (metres > 0 && metres < room) moved = theirs.at + away * (room / metres);
        }

    // At the end of the step, the ball may be kicked on.
    bool isKicked = mStep.kick != Kick::INVALID;
    if (isKicked && !isKeeper) moved = moved + stepAside(mStep.ballEnd, mStep.kickedTo, moved);
    return moved - end;
}

}  // namespace sandbox::matches
