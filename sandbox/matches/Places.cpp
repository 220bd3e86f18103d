#include "sandbox/matches/Places.h"

#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "sandbox/matches/Casting.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

constexpr float kBeforeTheBox = Pitch::PALVO_PENALTY_AREA_Z - 1;  // metres from the halfway line
constexpr float kBeforeAttacker = 1.3f;                           // metres from the ball to the man who bars its way

// The same place, but not in the penalty area of the other team.
Vec3 outsideTheirBox(const Situation& now, Who who, Vec3 place) {
    float side = now.ahead(who.team);
    return {place.x, place.y, std::min(place.z * side, kBeforeTheBox) * side};
}

bool isInBox(Vec3 place) {
    return std::abs(place.z) > Pitch::PALVO_PENALTY_AREA_Z && std::abs(place.x) < Pitch::PALVO_PENALTY_AREA_X;
}

// Nobody but the keepers stands still in his place: each strolls around it, at most about two metres away.
Vec3 stroll(const Situation& now, Who who) {
    constexpr float kPerRadian = 700;  // on the clock of the match. One sees him go round once in ten seconds
    float angle = now.clock() / kPerRadian + float(who.slot) * 1.7f + float(who.team) * 2.3f;  // another one for each man
    return who.slot == 0 ? Vec3() : Vec3{1.3f * std::sin(angle), 0, 1.7f * std::cos(1.3f * angle)};
}

}  // namespace

// ---- While the ball is in play

namespace {

// Where he would like to be while the ball is at `ball`.
Vec3 placeInPlay(const Situation& now, Who who, Vec3 ball) {
    constexpr float kPerManLess = 4;     // metres
    constexpr float kFurthestBack = 22;  // metres from the halfway line, 4.5 before the own goal
    constexpr float kBehindLine = .3f;   // metres that strikers stay behind the line at which they would be offside
    constexpr float kLastRow = 4;  // metres that the last row stays behind the strikers there, or all would wait at this line
    float side = now.ahead(who.team);
    const Formation& formation = now.formation(who.team);

    // A team that is short of men stays further back, as if the ball were nearer to its goal.
    Vec3 seen = ball * side - Vec3{0, 0, kPerManLess * float(now.sentOff(who.team))};

    if (who.team == now.offence()) {
        // Nobody waits beyond both the ball and the last defenders. In his own half he couldn't be offside, but this holds there, too.
        float line = std::max(now.backLine(1 - who.team) * side, ball.z * side);
        float behind = kBehindLine + kLastRow * (1 - formation.depth(who.slot));
        Vec3 place = formation.attack(who.slot, seen) + stroll(now, who);
        place.z = std::min(place.z, line - behind);
        return place * side;
    }

    // The nearest of them goes between the ball and his own goal.
    if (who == now.nearestFieldPlayer(who.team, ball)) return towards(flat(ball), now.goalOf(who.team), kBeforeAttacker);

    Vec3 place = formation.defend(who.slot, seen) + stroll(now, who) * .7f;
    if (who.slot > 0) place.z = std::max(place.z + now.lineHeight(who.team), -kFurthestBack);
    return place * side;
}

// Before corners, penalties and kick-offs and after a goal everybody stays where he is. At free kicks and throw-ins the other team
// does, and leaves the ball alone.
bool waits(const Situation& now, const Step& step, Who who) {
    bool isTheirs = who.team != now.offence() && (step.restart == MTC_RESTART_FREEKICK || step.restart == MTC_RESTART_THROWIN);
    return isTheirs || step.restart == MTC_RESTART_CORNERKICK || step.restart == MTC_RESTART_PENALTYKICK ||
           step.restart == MTC_RESTART_KICKOFF || isShootOut(now.phase()) || IS_OUTOFPLAY_GOAL(MTC_OUTOFPLAY_ID(step.out));
}

// Whether a keeper takes the ball into his hands in this step, plays it out of them, or takes a goal kick.
bool isWithKeeper(const Step& step) {
    if (step.ballIs == BallIs::InHands || step.restart == MTC_RESTART_GOALKICK) return true;
    if (step.playset < 0) return false;
    Family family = kindOf(step.playset).family;
    return family == Family::KeeperThrow || family == Family::KeeperKick;
}

Vec3 placeAfter(const Situation& now, const Step& step, Who who) {
    Vec3 here = now.placeOf(who);
    if (now.isCornerInAir()) {
        constexpr float kRunUp = 2;  // metres that those in the box go to meet a corner
        bool goesToMeetIt = isInBox(here) && who.slot > 0;
        return goesToMeetIt ? here + Vec3{0, 0, std::copysign(kRunUp, here.z)} : here;
    }
    if (waits(now, step, who)) return here;

    Vec3 place = placeInPlay(now, who, step.ballEnd);
    return who.team != now.offence() && isWithKeeper(step) ? outsideTheirBox(now, who, place) : place;
}

}  // namespace

bool staysClose(const Situation& now, const Step& step, Who who) { return now.isCornerInAir() || waits(now, step, who); }

Errand errandOf(const Situation& now, const Step& step, Who who) {
    Vec3 to = onPitch(placeAfter(now, step, who));

    // Defenders hurry to the ball: the one who bars its way, and whoever has his place right beside it anyway.
    constexpr float kAtBall = kBeforeAttacker + .2f;  // metres
    bool goesToBall = who.team != now.offence() && (to - flat(step.ballEnd)).length() < kAtBall;
    return {.to = to, .haste = goesToBall ? Errand::Fast : Errand::Usual, .stays = isShootOut(now.phase())};
}

// ---- When play starts anew

namespace {

// How far each may go to his place, in metres. At a free kick and a throw-in there is no time for more than a little way.
float reachAt(MTC_RESTART_ID kind) {
    constexpr float kLittleWay = 8, kAnywhere = 99;
    return kind == MTC_RESTART_FREEKICK || kind == MTC_RESTART_THROWIN ? kLittleWay : kAnywhere;
}

// How many metres opponents keep from the ball.
constexpr float kUsualDistance = 4.5f, kAtThrowIn = 2;
constexpr float kOutsideCircle = Pitch::kCircleRadius + .6f;  // and outside the arc of a penalty area
constexpr float kInWall = kUsualDistance;

float distanceFromBall(MTC_RESTART_ID kind) {
    if (kind == MTC_RESTART_PENALTYKICK || kind == MTC_RESTART_KICKOFF) return kOutsideCircle;
    return kind == MTC_RESTART_THROWIN ? kAtThrowIn : kUsualDistance;
}

// Moves a place that is too near to the ball.
Vec3 keepAway(Vec3 place, Vec3 ball, float metres) {
    Vec3 way = flat(place - ball);
    float length = way.length();
    if (length >= metres) return place;
    bool isOnTheBall = length < .1f;  // then he goes towards the halfway line
    if (isOnTheBall) return onPitch({place.x, 0, place.z + (ball.z > 0 ? -metres : metres)});

    // He goes straight away from the ball. If the touch line stops him too early, he goes further along it. At a corner flag he
    // stands as far away as he can.
    Vec3 away = onPitch(flat(ball) + way * (metres / length));
    float aside = away.x - ball.x;
    float along = std::sqrt(std::max(metres * metres - aside * aside, 0.f));  // so that he is `metres` away in all
    away.z = ball.z + std::copysign(along, way.z);
    return onPitch(away);
}

}  // namespace

AtRestart::AtRestart(const Situation& before, MTC_RESTART_ID kind, Who taker) : Situation(before) {
    for (Who who : kEverybody) {
        Vec3 at = awayFromBall(kind, who, towards(placeOf(who), onPitch(usualPlace(kind, who)), reachAt(kind)));
        mPlaces[who] = {at, headingOf(at, mBall)};
    }

    if (kind == MTC_RESTART_FREEKICK) {
        buildWall();
        for (int slot = 1; slot < 11; ++slot)
            waitOnside({mOffence, slot});  // only now: the men of the wall count for the offside line
    }
    constexpr float kBehindBall = 1.2f;  // metres, until his scene says where exactly he stands
    mPlaces[taker].at = towards(flat(mBall), goalOf(taker.team), kBehindBall);
    spreadOut(kind, taker);  // last, or somebody would be sent to where another one stands
}

Vec3 AtRestart::placeInFormation(Who who, bool attacks) const {
    float side = ahead(who.team);
    Vec3 ball = mBall * side;
    const Formation& team = formation(who.team);
    return (attacks ? team.attack(who.slot, ball) : team.defend(who.slot, ball)) * side + stroll(*this, who);
}

// Where he would stand if nobody else were there.
Vec3 AtRestart::usualPlace(MTC_RESTART_ID kind, Who who) const {
    if (kind == MTC_RESTART_PENALTYKICK) return placeAtPenalty(who);

    float side = ahead(who.team);
    bool ours = who.team == mOffence;
    if (kind == MTC_RESTART_CORNERKICK) {
        const Formation& team = formation(who.team);
        return (ours ? team.attackCorner(who.slot) : team.defendCorner(who.slot)) * side + stroll(*this, who);
    }

    // At kick-offs, goal kicks, free kicks and throw-ins, the formation says where he stands while the ball is there.
    constexpr float kOwnHalf = -.6f;  // metres beyond the halfway line
    bool attacks = ours && kind != MTC_RESTART_KICKOFF;
    Vec3 place = placeInFormation(who, attacks);
    if (kind == MTC_RESTART_KICKOFF) place.z = std::min(place.z * side, kOwnHalf) * side;
    return kind == MTC_RESTART_GOALKICK && !ours ? outsideTheirBox(*this, who, place) : place;
}

Vec3 AtRestart::placeAtPenalty(Who who) const {
    bool ours = who.team == mOffence;
    if (isShootOut(mPhase)) {
        // All kicks go to the goal at +z. The others wait on both sides of the halfway line, so far apart that their markers can be
        // told from each other in the view from above.
        if (who.slot > 0) return {float(who.slot) * 2.4f - 13.2f, 0, ours ? 1.3f : -1.3f};
        constexpr Vec3 kBesideTheBox = {11, 0, 19};
        if (ours) return kBesideTheBox;  // the kickers' own keeper
    }

    constexpr float kInFrontOfGoal = .9f, kOnHisLine = .995f;  // of the way from the centre spot to his goal
    if (who.slot == 0) return goalOf(who.team) * (ours ? kInFrontOfGoal : kOnHisLine);

    // Both teams wait on the same side, before the box with the ball.
    Vec3 place = placeInFormation(who, ours);
    place.z = mBall.z > 0 ? std::min(place.z, kBeforeTheBox) : std::max(place.z, -kBeforeTheBox);
    return place;
}

// Three men between a near free kick and their goal.
void AtRestart::buildWall() {
    constexpr float kNear = 14, kBetweenMen = .55f;  // metres
    int team = 1 - mOffence;
    Vec3 ball = flat(mBall);
    Vec3 way = goalOf(team) - ball;
    if (way.length() > kNear) return;

    Vec3 middle = towards(ball, goalOf(team), kInWall);
    Vec3 beside = Vec3{way.z, 0, -way.x} * (kBetweenMen / way.length());
    for (int i = -1; i <= 1; ++i) {
        Who nearest;
        for (int slot = 1; slot < 11; ++slot) {
            Who who{team, slot};
            bool isFree = plays(who) && !isInWall(who);
            if (isFree && (!nearest || distance(who, middle) < distance(nearest, middle))) nearest = who;
        }

        if (!nearest) return;
        mPlaces[nearest] = {middle + beside * i, headingOf(middle, mBall)};
        mIsInWall[nearest] = true;
    }
}

// Strikers would else wait for a free kick behind the wall, next to the keeper.
void AtRestart::waitOnside(Who who) {
    float side = ahead(who.team);
    float& z = mPlaces[who].at.z;
    z = std::min(z * side, offsideLine(who.team) * side) * side;
}

// Opponents keep their distance from the ball, and at a penalty so do the taker's team mates.
Vec3 AtRestart::awayFromBall(MTC_RESTART_ID kind, Who who, Vec3 at) const {
    bool mayBeNear = who.team == mOffence && kind != MTC_RESTART_PENALTYKICK;
    return mayBeNear ? at : keepAway(at, mBall, distanceFromBall(kind));
}

// Some have been sent to nearly the same place: all but the taker, the keepers and the men of a wall move until each has room.
void AtRestart::spreadOut(MTC_RESTART_ID kind, Who taker) {
    constexpr int kRounds = 10;
    auto moves = [&](Who who) { return who != taker && who.slot > 0 && !isInWall(who); };
    auto push = [&](Who who, Vec3 way) {
        Vec3& at = mPlaces[who].at;
        if (!moves(who)) return;
        at = awayFromBall(kind, who, onPitch(at + way));
        if (kind == MTC_RESTART_FREEKICK && who.team == mOffence) waitOnside(who);
    };

    for (int round = 0; round < kRounds; ++round)
        for (Who one : kEverybody)
            for (Who other : kEverybody) {
                if (other == one) break;  // each pair once
                Vec3 way = placeOf(one) - placeOf(other);
                float metres = way.length();
                bool canPart = metres > 0;  // else neither knows where to go
                if (!plays(one) || !plays(other) || !canPart || metres >= kLeastRoom) continue;

                Vec3 half = way * ((kLeastRoom / metres - 1) / 2);  // each goes half of the missing way
                push(one, half);
                push(other, half * -1);
            }
}

}  // namespace sandbox::matches
