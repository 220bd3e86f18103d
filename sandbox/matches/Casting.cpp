// Chooses the scene that suits pace, turn, ball height and side, and lays it on the pitch.
#include "sandbox/matches/Casting.h"

#include "matchcore/MatchMath.h"
#include "matchcore/Pitch.h"
#include "sandbox/matches/Kicks.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

// A scene hardly ever kicks the ball in the very direction that is wanted. Two remedies make this `miss` smaller: the actor may
// stand a little turned when the scene begins, and the whole scene may turn while it is shown. In degrees:
constexpr float kSetUpWithBall = 10, kSetUpForBall = 35;  // how far the actor may be turned at the beginning
constexpr float kMostDrift = 20;                          // how far the scene may turn while it is shown
constexpr float kUnseenMiss = 12;                         // what may be left, since nobody notices it

constexpr float kMostStretch = .15f;   // the share by which a run with the ball may be longer or shorter than in the scene
constexpr float kShortestDrift = 7;    // frames; a scene that has the ball for less neither turns nor stretches
constexpr float kSlack = .2f;          // metres that a rival may be late
constexpr float kBeforeTheLine = .5f;  // metres that a ball is met before a goal line, at least

// Costs are in degrees of turn.
constexpr float kPerMetreToGo = 25, kPerMetreOfHeight = 30, kPerMetreOfRun = 20, kPerMetreOffPitch = 100;
constexpr float kPerPace = 150;  // for each metre a frame by which the actor runs faster or slower than the scene shows it
constexpr float kLeftFoot = 6;   // for a scene that is shown mirrored
constexpr float kWhim = 14;      // the most that is added so that scenes take turns
constexpr float kUnfit = 1000, kImpossible = 10000;

// Scenes are turned by degrees, and so is every `heading` here. Only the `facing` of a Place is in radians.
float wrapped(float degrees) { return std::remainder(degrees, 360.f); }
float degreesTo(Vec3 from, Vec3 to, float otherwiseFacing) { return MTC_RAD_TO_DEG(headingOf(from, to, otherwiseFacing)); }
Waypoint originOf(Vec3 place, float turn) { return {.x = place.x, .z = place.z, .turn = turn}; }

// A scene that could show what is wanted, laid on the pitch as well as it can be.
struct Candidate {
    const Wish& wish;
    const Take& take;
    const Scene& scene = *take.scene;
    Casting made{&take};
    float cost = 0;
    float miss = 0;  // degrees that are still to be turned

    // The origin from which the scene's ball lies where the real one is.
    Waypoint originAtBall(float heading) const { return originOf(wish.ball - turned(take.ballFrom, heading), heading); }

    void startWithBall();
    void startAtRestart();
    void startWhereBallArrives();
    void drift();
    void needRival();
    void weigh();
};

void Candidate::startWithBall() {
    float heading = MTC_RAD_TO_DEG(wish.actor.facing);
    // A fight for the ball has no aim: it leads wherever the two go.
    if (!scene.hasRival()) miss = wrapped(degreesTo(wish.ball, wish.target, wish.actor.facing) - heading - take.aim);
    cost += std::abs(miss) + kPerPace * std::abs(take.pace - wish.pace);
    float setUp = std::clamp(miss, -kSetUpWithBall, kSetUpWithBall);
    miss -= setUp;
    heading += setUp;
    made.from = originAtBall(heading);
}

void Candidate::startAtRestart() {
    constexpr float kPause = 12;  // frames that the taker waits
    float heading = degreesTo(wish.ball, wish.target, wish.actor.facing) - take.aim;
    made.from = originAtBall(heading);

    // A ball that he has in his hands from the start would lie on the ground while he waits.
    bool liesOnGround = scene.contacts.front().limb == Limb::None;
    made.before = liesOnGround ? kPause : 0;
}

void Candidate::startWhereBallArrives() {
    float heading = degreesTo(wish.meets, wish.ball, wish.actor.facing);
    miss = wrapped(degreesTo(wish.meets, wish.target, MTC_DEG_TO_RAD(heading)) - heading - take.aim);
    cost += std::abs(miss);
    float setUp = std::clamp(miss, -kSetUpForBall, kSetUpForBall);
    miss -= setUp;
    heading += setUp;

    // When the ball comes depends on where he stands, and how far he can go depends on when it comes: a few rounds settle both.
    // Each can only shorten his way, so that they don't swing to and fro. The scene never begins before he is free.
    Vec3 offset = flat(turned(take.ballFrom, heading));
    Vec3 wanted = flat(wish.meets) - offset;
    Vec3 stands = wanted;
    for (int round = 0; round < 4; ++round) {
        float flight = flightOf(wish.kick, flat(stands + offset - wish.ball).length());
        made.before = std::max(flight - scene.ballBegins(), wish.actorBusy);
        stands = towards(wish.actor.at, stands, kRunPace * (made.before - wish.actorBusy));
    }
    made.from = originOf(stands, heading);
    cost += kPerMetreToGo * (wanted - wish.actor.at).length() + kPerMetreOfHeight * std::abs(take.ballFrom.y - wish.meets.y);

    // Nobody saves a ball that is in the goal already.
    float lastToMeetIt = Pitch::PALVO_PITCH_Z - kBeforeTheLine;
    if (std::abs((made.from * take.ballFrom).z) > lastToMeetIt) cost += kUnfit;

    bool rolls = wish.meets.y <= Pitch::kBallRadius && !rowOf(wish.kick).flies();
    bool meetsInAir = take.ballFrom.y > 2 * Pitch::kBallRadius;
    if (rolls && meetsInAir) cost += kImpossible;
}

void Candidate::drift() {
    made.to = made.from;
    if (scene.ballEnds() - scene.ballBegins() < kShortestDrift) return;

    float turn = std::clamp(miss, -kMostDrift, kMostDrift);
    miss -= turn;
    made.to.turn += turn;

    Vec3 run = flat(turned(take.ballTo - take.ballFrom, made.to.turn));
    Vec3 shift;
    if (wish.metres > 0) {
        cost += kPerMetreOfRun * std::abs(wish.metres - run.length());
        shift = run * std::clamp(wish.metres / run.length() - 1, -kMostStretch, kMostStretch);
    }

    Vec3 end = made.to * take.ballTo + shift;
    Vec3 back = onPitch(end) - end;
    if (scene.start != BallIs::Dead) shift = shift + back;  // a dead ball may lie on the line
    cost += kPerMetreOffPitch * back.length();

    made.to = originOf(made.to.place() + shift, made.to.turn);
}

void Candidate::needRival() {
    float metresToRun = (made.from * take.rivalFrom - wish.rival.at).length();
    float framesLeft = made.before + scene.rival.begins() - wish.rivalBusy;
    cost += kPerMetreToGo * metresToRun;
    if (metresToRun > kRunPace * framesLeft + kSlack) made.fits = false;
}

void Candidate::weigh() {
    if (wish.ballIs == BallIs::Arriving) startWhereBallArrives();
    else if (wish.ballIs == BallIs::Dead) startAtRestart();
    else startWithBall();
    drift();
    made.fits = scene.start == wish.ballIs && std::abs(miss) <= kUnseenMiss;
    if (scene.hasRival()) needRival();
    if (scene.start != wish.ballIs) cost += 2 * kImpossible;  // twice: whatever begins rightly is better
    made.fits &= cost < kImpossible;

    // From step to step other scenes are a little cheaper, so that the same move isn't always shown by the same one. Any
    // numbers do that mix well.
    float whim = float((wish.stepNumber * 31 + take.playset * 17) % 13) / 13;
    cost += (made.fits ? 0 : kUnfit) + (take.flip ? kLeftFoot : 0) + kWhim * whim;
}

}  // namespace

Casting cast(const Wish& wish) {
    Casting best;
    float lowest = 0;
    for (const Take& take : takesOf(wish.move, wish.result)) {
        Candidate candidate{wish, take};
        candidate.weigh();
        if (best.take && candidate.cost >= lowest) continue;
        best = candidate.made;
        lowest = candidate.cost;
    }
    return best;
}

Waypoint Casting::waypointAt(float frame) const {
    float span = scene().ballEnds() - scene().ballBegins();
    float share = span > 0 ? std::clamp((frame - scene().ballBegins()) / span, 0.f, 1.f) : 0;
    return originOf(from.place() + (to.place() - from.place()) * share, from.turn + (to.turn - from.turn) * share);
}

Place Casting::originAt(float frame) const {
    Waypoint at = waypointAt(frame);
    return {at.place(), MTC_DEG_TO_RAD(wrapped(at.turn))};
}

Place Casting::placeOf(const Movement& movement, float frame) const {
    Waypoint at = waypointAt(frame);
    Waypoint own = movement.at(frame);
    float turn = take->flip ? -own.turn : own.turn;
    return {at * take->asShown(own.place()), MTC_DEG_TO_RAD(wrapped(at.turn + turn))};
}

Vec3 Casting::ballAt(float frame) const { return waypointAt(frame) * take->asShown(scene().ballAt(frame)); }

Vec3 flat(Vec3 place) { return {place.x, 0, place.z}; }

Vec3 onPitch(Vec3 place) {
    constexpr float kInside = .3f;  // metres from the lines
    constexpr float kX = Pitch::PALVO_PITCH_X - kInside, kZ = Pitch::PALVO_PITCH_Z - kInside;
    return {std::clamp(place.x, -kX, kX), place.y, std::clamp(place.z, -kZ, kZ)};
}

Vec3 towards(Vec3 from, Vec3 to, float reach) {
    Vec3 way = flat(to - from);
    float length = way.length();
    return length <= reach ? flat(to) : from + way * (reach / length);
}

float headingOf(Vec3 from, Vec3 to, float otherwise) {
    Vec3 way = to - from;
    return way.x == 0 && way.z == 0 ? otherwise : std::atan2(way.x, way.z);
}

}  // namespace sandbox::matches
