#include "sandbox/matches/Stage.h"

#include "engine/space/Vectors.h"
#include "matchcore/Kick.h"
#include "matchcore/Pitch.h"
#include "matchcore/PlayerMotions.h"
#include "matchcore/Predicates.h"
#include "sandbox/matches/Kicks.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

constexpr float kFreeRadius = 4.5f, kFreeAtThrowIn = 2;  // metres that opponents keep from a restart
constexpr float kFreeAtPenalty = 5.2f;                   // outside the arc, also for the kicker's team
constexpr float kBeforeTheBox = 17;                      // metres from the halfway line, one before a penalty area
constexpr size_t kStepsOfAMatch = 500;                   // room for them from the beginning saves copying them later
constexpr float kWallJumpFrames = 24;
constexpr float kKeeperSits = 10;     // frames that a shoot-out shows him beaten
constexpr float kClockPerFrame = 15;  // the clock of a match counts frames, and runs 15 times as fast as what one sees

// How many frames he needs for this pose, and can do nothing else meanwhile.
float framesOf(Pose pose) {
    if (pose == Pose::FKWALL_JUMP) return kWallJumpFrames;
    return pose == Pose::DOWN_F || pose == Pose::DOWN_B ? float(GetPlayerMotionInfo(motionOf(pose))->endFrame) : 0;
}

// The pose in which a player still is when his part is over, and from which he gets up.
Pose risingFrom(const Movement& movement) {
    if (movement.partEnd <= 0) return Pose::INVALID;  // he runs to the end of his path
    Shape last = Shape::Run;
    for (const Beat& beat : movement.poses)
        if (beat.frame <= movement.partEnd) last = beat.shape;
    if (last == Shape::Prone) return Pose::DOWN_F;
    return last == Shape::Supine || last == Shape::Sit ? Pose::DOWN_B : Pose::INVALID;
}

// How long he takes to turn, or to change his pace. A keeper who took as long as the others would come too late.
float framesToTurn(Who who) { return who.slot == 0 ? 20 : 60; }

Pose standingOf(Who who) { return who.slot == 0 ? Pose::GK_STAND : Pose::STAND; }

// The direction in which somebody leaves the way of the ball. `aside` leads to him from this way; if he stands right on it, he
// can go to either side.
Vec3 directionAside(Vec3 aside, Vec3 way) { return engine::unit(aside.length() > 0 ? aside : Vec3(way.z, 0, -way.x)); }

// How far somebody has to step aside, so that the ball can pass. Near the ends of its way nobody does: there it is his ball.
Vec3 stepAside(Vec3 from, Vec3 to, Vec3 body) {
    constexpr float kRoom = .6f, kBegins = .4f, kEnds = 1;  // metres
    Vec3 way = engine::unit(flat(to - from));
    Vec3 there = flat(body - from);
    float along = engine::dot(there, way);
    float metres = flat(to - from).length();
    Vec3 aside = there - way * along;
    if (along < kBegins || along > metres - kEnds || aside.length() >= kRoom) return {};
    return directionAside(aside, way) * kRoom - aside;
}

bool isInBox(Vec3 place) {
    return std::abs(place.z) > Pitch::PALVO_PENALTY_AREA_Z && std::abs(place.x) < Pitch::PALVO_PENALTY_AREA_X;
}

// How the ball goes over the grass in a step, until it is out or somebody takes it.
struct Flight {
    explicit Flight(const Step& step) : from(flat(step.ballStart)) {
        // If somebody plays the ball, it flies until its part in his scene begins.
        way = flat(step.hasBall ? step.ballPart.from.at : step.ballEnd) - from;
        frames = step.hasBall ? step.ballPart.begins : step.time;
    }

    Vec3 from, way;
    float frames;
};

// After which share of its way the ball is nearest to a point. `there` leads from the start of the way to this point.
float whenNearest(Vec3 there, Vec3 way) { return engine::dot(there, way) / std::max(engine::dot(way, way), .01f); }

// How near the ball comes to somebody while he carries out this order. He is at `from` when it begins.
float gapToBall(const Flight& ball, Vec3 from, const Order& order) {
    float frames = std::min(order.frames, ball.frames - order.begins);
    if (frames <= 0) return INFINITY;

    // As he sees it, the ball comes towards him along this way.
    Vec3 ballPace = ball.way * (1 / ball.frames);
    Vec3 hisPace = (order.to.at - from) * (1 / order.frames);
    Vec3 way = (ballPace - hisPace) * frames;
    Vec3 there = from - ball.from - ball.way * (order.begins / ball.frames);  // from the ball to him, when the order begins
    return (there - way * std::clamp(whenNearest(there, way), 0.f, 1.f)).length();
}

bool isInHands(const Scene& scene) { return scene.contacts.back().limb == Limb::Hands; }

Vec3 aboveGround(Vec3 ball) { return {ball.x, std::max(ball.y, Pitch::kBallRadius), ball.z}; }

}  // namespace

Stage::Stage(const Formation& home, const Formation& away) : mFormations{&home, &away} { steps.reserve(kStepsOfAMatch); }

void Stage::startPhase(int phase) {
    mPhase = phase;
    mClock = 0;
}

void Stage::letRun(Who who, Vec3 to) {
    mRunner = who;
    mRunsTo = to;
}

Who Stage::nearest(int team, Vec3 to, Who except) const {
    Who best;
    for (int i = 0; i < 11; ++i) {
        Who who{team, i};
        if (plays(who) && who != except && (!best || distance(who, to) < distance(best, to))) best = who;
    }
    return best;
}

bool Stage::isFree(Vec3 from, Vec3 to) const {
    for (int i = 0; i < 22; ++i) {
        Who who{i / 11, i % 11};
        if (plays(who) && stepAside(from, to, placeOf(who)).length() > 0) return false;
    }
    return true;
}

Who Stage::foremost(int team) const {
    constexpr int kFirstRound = 0;
    return kicker(team, kFirstRound);  // those at the front begin
}

// Who takes a team's kick in this round of a shoot-out: those at the front begin, and the keeper never has to.
Who Stage::kicker(int team, int round) const {
    std::vector<Who> order;
    for (int i = 10; i > 0; --i)
        if (plays({team, i})) order.push_back({team, i});
    const Formation& formation = *mFormations[team];
    std::stable_sort(order.begin(), order.end(), [&](Who a, Who b) { return formation.depth(a.slot) > formation.depth(b.slot); });
    return order[round % order.size()];
}

float Stage::lastLine(int team) const {
    float last = 99, second = 99;  // metres beyond the halfway line of the last two men; below 0 in their own half
    for (int i = 0; i < 11; ++i) {
        float z = placeOf({team, i}).z * ahead(team);
        if (!plays({team, i}) || z >= second) continue;
        second = std::max(z, last);
        last = std::min(z, last);
    }
    return second * ahead(team);
}

float Stage::offsideLine(int attacking) const {
    float side = ahead(attacking);
    return std::max({lastLine(1 - attacking) * side, mBall.z * side, 0.f}) * side;
}

// Nobody but the keepers stands still in his place: each strolls around it, at most about two metres away.
Vec3 Stage::stroll(Who who) const {
    float angle = mClock / 700 + float(who.slot) * 1.7f + float(who.team) * 2.3f;  // another one for each man
    return who.slot == 0 ? Vec3() : Vec3{1.3f * std::sin(angle), 0, 1.7f * std::cos(1.3f * angle)};
}

// Where he would like to be while the ball is at `ball`.
Vec3 Stage::spot(Who who, Vec3 ball) const {
    constexpr float kPerManLess = 4;  // metres
    constexpr float kLowest = 22;     // metres from the halfway line, 4.5 before the own goal
    float side = ahead(who.team);
    const Formation& formation = *mFormations[who.team];

    // A team that is short of men stays further back, as if the ball were nearer to its goal.
    Vec3 seen = ball * side - Vec3{0, 0, kPerManLess * float(std::ranges::count(mGone[who.team], true))};

    if (who.team == offence) {
        Vec3 place = formation.attack(who.slot, seen) + stroll(who);
        float onside = std::max(lastLine(1 - who.team) * side, ball.z * side);  // offsideLine() knows only where the ball is now
        float behind = .3f + 4 * (1 - formation.depth(who.slot));               // so that they don't all wait in one row
        place.z = std::min(place.z, onside - behind);
        return place * side;
    }

    // The nearest of them goes between the ball and his own goal.
    if (who == nearestFieldPlayer(who.team, ball)) return towards(flat(ball), goalOf(who.team), 1.3f);

    Vec3 place = formation.defend(who.slot, seen) + stroll(who) * .7f;
    if (who.slot > 0) place.z = std::max(place.z + mLineHeights[who.team], -kLowest);
    return place * side;
}

Vec3 Stage::outsideTheirBox(Who who, Vec3 place) const {
    float side = ahead(who.team);
    return {place.x, place.y, std::min(place.z * side, kBeforeTheBox) * side};
}

// Where he stands when play starts anew at `ball`.
Vec3 Stage::restartSpot(MTC_RESTART_ID kind, Who who, Vec3 ball) const {
    float side = ahead(who.team);
    bool ours = who.team == offence;
    const Formation& formation = *mFormations[who.team];

    if (kind == MTC_RESTART_CORNERKICK)
        return (ours ? formation.attackCorner(who.slot) : formation.defendCorner(who.slot)) * side + stroll(who);

    bool attacks = ours && kind != MTC_RESTART_KICKOFF;
    Vec3 place =
        (attacks ? formation.attack(who.slot, ball * side) : formation.defend(who.slot, ball * side)) * side + stroll(who);

    constexpr float kOwnHalf = -.6f;  // metres beyond the halfway line
    if (kind == MTC_RESTART_KICKOFF) place.z = std::min(place.z * side, kOwnHalf) * side;
    if (kind == MTC_RESTART_GOALKICK && !ours) place = outsideTheirBox(who, place);
    if (isShootOut(mPhase)) {
        // So far apart that their markers can be told from each other in the view from above.
        if (who.slot > 0) return {float(who.slot) * 2.4f - 13.2f, 0, ours ? 1.3f : -1.3f};
        // The kickers' own keeper waits beside the penalty area.
        if (ours) return {11, 0, 19};
    }

    if (kind == MTC_RESTART_PENALTYKICK) {
        constexpr float kInFrontOfGoal = .9f, kOnHisLine = .995f;  // of the way from the centre spot to his goal
        if (who.slot == 0) return goalOf(who.team) * (ours ? kInFrontOfGoal : kOnHisLine);
        // Both teams wait on the same side, before the box with the ball.
        place.z = ball.z > 0 ? std::min(place.z, kBeforeTheBox) : std::max(place.z, -kBeforeTheBox);
    }

    return place;
}

// Moves a place that is too near to the ball.
Vec3 Stage::keepAway(Vec3 place, Vec3 ball, float metres) const {
    Vec3 way = flat(place - ball);
    float length = way.length();
    if (length >= metres) return place;
    bool isOnTheBall = length < .1f;  // then he goes towards the halfway line
    if (isOnTheBall) return onPitch({place.x, 0, place.z + (ball.z > 0 ? -metres : metres)});

    // Where there is no room beside the ball, he goes along the touch line.
    Vec3 away = onPitch(flat(ball) + way * (metres / length));
    float beside = away.x - ball.x;
    away.z = ball.z + std::copysign(std::sqrt(std::max(metres * metres - beside * beside, 0.f)), way.z);
    return onPitch(away);
}

// Three men between a near free kick and their goal.
void Stage::buildWall(Vec3 ball) {
    constexpr float kNear = 14, kBetweenMen = .55f;  // metres
    int team = 1 - offence;
    Vec3 goal = goalOf(team);
    Vec3 middle = towards(flat(ball), goal, kFreeRadius);
    if ((flat(ball) - goal).length() > kNear) return;

    Vec3 way = goal - flat(ball);
    Vec3 beside = Vec3{way.z, 0, -way.x} * (kBetweenMen / way.length());

    for (int i = -1; i <= 1; ++i) {
        Who who{team, 0};  // the keeper means that nobody has been found yet
        for (int slot = 1; slot < 11; ++slot) {
            bool free = plays({team, slot}) && man({team, slot}).pose != Pose::FKWALL;
            if (free && (who.slot == 0 || distance({team, slot}, middle) < distance(who, middle))) who.slot = slot;
        }

        man(who).place = {middle + beside * i, headingOf(middle, ball, 0)};
        man(who).pose = Pose::FKWALL;
    }
}

// Otherwise strikers would wait for a free kick behind the wall, next to the keeper.
void Stage::waitOnside() {
    float side = ahead(offence);
    float line = offsideLine(offence) * side;
    for (int slot = 1; slot < 11; ++slot) {
        float& z = man({offence, slot}).place.at.z;
        z = std::min(z * side, line) * side;
    }
}

// Some have been sent to nearly the same place: all but the taker, the keepers and the men of a wall move until each has room.
void Stage::spreadOut(Who taker) {
    constexpr float kRoom = 1;  // metres
    constexpr int kRounds = 10;
    auto moves = [&](Who who) { return who != taker && who.slot > 0 && man(who).pose != Pose::FKWALL; };

    for (int round = 0; round < kRounds; ++round)
        for (int i = 0; i < 22; ++i)
            for (int j = 0; j < i; ++j) {
                Who one{i / 11, i % 11}, other{j / 11, j % 11};
                Vec3 way = placeOf(one) - placeOf(other);
                float metres = way.length();
                if (!plays(one) || !plays(other) || metres == 0 || metres >= kRoom) continue;

                Vec3 push = way * ((kRoom / metres - 1) / 2);
                if (moves(one)) man(one).place.at = onPitch(placeOf(one) + push);
                if (moves(other)) man(other).place.at = onPitch(placeOf(other) - push);
            }
}

void Stage::restart(MTC_RESTART_ID kind, Who taker, Vec3 ball) {
    offence = taker.team;
    mBall = aboveGround(ball);
    mBallIs = BallIs::Dead;
    mRestart = kind;
    bool hasTime = kind == MTC_RESTART_KICKOFF || kind == MTC_RESTART_PENALTYKICK || kind == MTC_RESTART_CORNERKICK ||
                   kind == MTC_RESTART_GOALKICK;
    float reach = hasTime ? 99 : 8;  // metres that each may go to his place: anywhere, or only a little way
    bool isPenalty = kind == MTC_RESTART_PENALTYKICK;
    float room = isPenalty ? kFreeAtPenalty : kind == MTC_RESTART_THROWIN ? kFreeAtThrowIn : kFreeRadius;

    for (int i = 0; i < 22; ++i) {
        Who who{i / 11, i % 11};
        Vec3 at = towards(placeOf(who), onPitch(restartSpot(kind, who, ball)), reach);
        if (who.team != offence || isPenalty) at = keepAway(at, ball, room);
        man(who) = {.place = {at, headingOf(at, ball, 0)}, .pose = standingOf(who)};
    }

    if (kind == MTC_RESTART_FREEKICK) {
        buildWall(ball);
        waitOnside();
    }
    man(taker).place.at = towards(flat(ball), goalOf(taker.team), 1.2f);  // until his scene says where exactly
    spreadOut(taker);
}

// ---- Steps

Step& Stage::begin() {
    Step& step = steps.emplace_back();
    step.phase = mPhase;
    step.clock = mClock;
    step.offence = offence;
    step.restart = mRestart;
    step.ballStart = aboveGround(mBall);
    for (int i = 0; i < 22; ++i) step.start[i / 11][i % 11] = mMen[i / 11][i % 11].place;
    return step;
}

void Stage::finish(Step& step) {
    for (int i = 0; i < 22; ++i) {
        Who who{i / 11, i % 11};
        if (who != step.actor && who != step.rival) walk(step, who);
    }
    for (int i = 0; i < 22; ++i) mMen[i / 11][i % 11].place = step.end[i / 11][i % 11];
    mBall = step.ballEnd;
    mRestart = MTC_RESTART_INVALID;
    if (step.kick != Kick::INVALID) mRunner = {};
    mClock += kClockPerFrame * step.time;
}

// Whether the step before the one that is being made was a corner.
bool Stage::isCornerInAir() const { return steps.size() > 1 && steps[steps.size() - 2].restart == MTC_RESTART_CORNERKICK; }

// Before corners, penalties and kick-offs and after a goal everybody stays where he is. At free kicks and throw-ins the other team
// does, and leaves the ball alone.
bool Stage::waits(const Step& step, Who who) const {
    bool isTheirs = who.team != offence && (step.restart == MTC_RESTART_FREEKICK || step.restart == MTC_RESTART_THROWIN);
    return isTheirs || step.restart == MTC_RESTART_CORNERKICK || step.restart == MTC_RESTART_PENALTYKICK ||
           step.restart == MTC_RESTART_KICKOFF || isShootOut(mPhase) || IS_OUTOFPLAY_GOAL(MTC_OUTOFPLAY_ID(step.out));
}

// Whether a keeper takes the ball into his hands in this step, or plays it out of them.
bool Stage::isWithKeeper(const Step& step) const {
    if (mBallIs == BallIs::InHands || step.restart == MTC_RESTART_GOALKICK) return true;
    if (step.playset < 0) return false;
    Family family = kindOf(step.playset).family;
    return family == Family::KeeperThrow || family == Family::KeeperKick;
}

// Where he goes in this step.
Vec3 Stage::destination(const Step& step, Who who) const {
    constexpr float kRunUp = 2;  // metres that those in the box go to meet a corner
    Vec3 here = placeOf(who);
    if (who == mRunner) return mRunsTo;
    if (isCornerInAir()) return isInBox(here) && who.slot > 0 ? here + Vec3{0, 0, std::copysign(kRunUp, here.z)} : here;
    if (waits(step, who)) return here;

    Vec3 place = spot(who, step.ballEnd);
    return who.team != offence && isWithKeeper(step) ? outsideTheirBox(who, place) : place;
}

// How far his way has to end beside `end`, so that a ball in flight doesn't go through him while he walks.
Vec3 Stage::lettingTheBallPass(const Step& step, Who who, Vec3 end) const {
    constexpr float kRoom = .6f;     // metres
    constexpr float kSoonest = .3f;  // of the step: he can't be out of the way at once
    Flight ball(step);

    // As he sees it, the ball comes towards him along this way.
    Vec3 way = ball.way - (end - placeOf(who)) * (ball.frames / step.time);
    Vec3 there = placeOf(who) - ball.from;
    float comesNearest = whenNearest(there, way);
    if (ball.way.length() < kRoom || comesNearest <= 0) return {};  // it rests, or leaves him

    comesNearest = std::min(comesNearest, 1.f);
    Vec3 aside = there - way * comesNearest;
    float missing = kRoom - aside.length();
    if (missing <= 0) return {};

    // When the ball passes, he has gone only this share of his way. So the end has to lie further aside than he has to be then.
    float gone = std::max(comesNearest * ball.frames / step.time, kSoonest);
    return directionAside(aside, way) * (missing / gone);
}

// How many metres the two keep from each other at the end of the step, at least.
float Stage::roomBetween(const Step& step, Who who, Who other) const {
    constexpr float kRoom = 1, kInTeam = 2, kForManOnTheBall = 2.5f;  // metres
    if (other.team != who.team) return kRoom;
    if (other == step.actor) return kForManOnTheBall;

    bool isCrowded = waits(step, who) || isCornerInAir();
    return isCrowded ? kRoom : kInTeam;
}

// How far his way has to end beside `end`, so that he stands neither in the way of the ball, nor in an actor or somebody who has
// his place already.
Vec3 Stage::keepingClear(const Step& step, Who who, Vec3 end) const {
    constexpr int kRounds = 3;  // the way out of one may lead into another
    bool isKeeper = who.slot == 0;
    Vec3 moved = isKeeper ? end : end + lettingTheBallPass(step, who, end);

    for (int round = 0; round < kRounds; ++round)
        for (int i = 0; i < 22; ++i) {
            Who other{i / 11, i % 11};
            bool acts = other == step.actor || other == step.rival;
            bool hasPlace = acts || i < who.team * 11 + who.slot;  // places are given in this order
            if (!plays(other) || !hasPlace) continue;

            Vec3 there = step.end[other.team][other.slot].at;
            Vec3 away = moved - there;
            float metres = away.length();
            float room = roomBetween(step, who, other);
            if (metres > 0 && metres < room) moved = there + away * (room / metres);
        }

    // At the end of the step, the ball may be kicked on towards mAim.
    bool isKicked = step.kick != Kick::INVALID;
    if (isKicked && !isKeeper) moved = moved + stepAside(step.ballEnd, mAim, moved);
    return moved - end;
}

// He runs towards his spot, the faster the further it is, and takes a moment to change his pace. A wall stands, then jumps.
Order Stage::giveOrder(const Step& step, Who who) {
    Man& me = man(who);
    Order order = {.begins = me.busy, .to = me.freePlace(), .pose = me.pose};

    // The pose that he is told with the next step: a wall jumps, and whoever has jumped or got up stands.
    bool poseTakesTime = framesOf(order.pose) > 0;
    me.pose = Pose::INVALID;
    if (order.pose == Pose::FKWALL) me.pose = Pose::FKWALL_JUMP;
    if (poseTakesTime) me.pose = standingOf(who);

    bool staysThere = order.pose >= Pose::FKWALL;  // in a wall, or glad or sad after a kick of the shoot-out
    if (poseTakesTime || staysThere || (isShootOut(mPhase) && who != mRunner)) return order;

    order.frames = step.time - me.busy;
    Vec3 from = order.to.at;
    Vec3 to = onPitch(destination(step, who));

    // His pace is in metres a frame. Whoever goes for the man with the ball hurries more than the others.
    bool presses = who.team != offence && (to - flat(step.ballEnd)).length() < 1.5f;
    float metres = (to - from).length();
    float usual = .03f + .02f * metres;
    float hurried = .06f + .05f * metres;
    float pace = who == mRunner ? kRunPace : std::min(kRunPace, presses ? hurried : usual);
    Vec3 wanted = (towards(from, to, pace * order.frames) - from) * (1 / order.frames);
    me.velocity = me.velocity + (wanted - me.velocity) * std::min(order.frames / framesToTurn(who), 1.f);

    // To get out of the way of others, he goes no faster than he could run.
    Vec3 end = from + me.velocity * order.frames;
    float reach = std::max(kRunPace, me.velocity.length()) * order.frames;
    end = towards(from, end + keepingClear(step, who, end), reach);
    if (onPitch(from) == from) end = onPitch(end);  // whoever is beyond a line, as after a throw-in, comes back by himself
    order.to = {end, headingOf(end, step.ballEnd, me.place.facing)};
    return order;
}

// If everybody changed his pace with each kick, they would look like a parade. So each goes on as before for a moment of his own,
// and comes to his new pace in three steps. He still gets to the end of his way in time.
std::array<Order, 4> Stage::inHisOwnTime(const Step& step, Who who, Vec3 from, const Order& order) {
    constexpr float kFastest = 1.15f * kRunPace;
    constexpr float kRoom = .45f;      // metres that he keeps from the ball
    constexpr float kBallRests = .6f;  // metres: if it goes no further, it is in nobody's way

    Vec3 way = order.to.at - from;
    Vec3 before = man(who).lastPace;
    man(who).lastPace = order.frames > 0 ? way * (1 / order.frames) : Vec3();  // unless the steps below give him another one

    // He goes on for `waits` frames, and each of the first two steps takes `change` frames.
    float change = std::floor(order.frames / 8);
    if (change < 2) return {order};                    // there is too little time for it
    int eighths = (who.team * 11 + who.slot) * 5 % 8;  // of `change`; neighbours differ
    float waits = 1 + std::floor(change * float(eighths) / 8);

    // These two steps take him as far as one step at the old pace and one at the new would. So it is as if he went `atOldPace`
    // frames at the old pace, and all others at the new one, which has to take him to the end of his way.
    float atOldPace = waits + change;
    Vec3 after = (way - before * atOldPace) * (1 / (order.frames - atOldPace));
    if (after.length() > kFastest) return {order};

    const float frames[] = {waits, change, change, order.frames - atOldPace - change};
    std::array<Order, 4> orders;
    Flight ball(step);
    Vec3 there = from;
    float begins = order.begins;
    for (int i = 0; i < 4; ++i) {
        Vec3 pace = before + (after - before) * (float(i) / 3);
        orders[i] = {.begins = begins, .frames = frames[i], .to = {there + pace * frames[i], order.to.facing}};
        if (ball.way.length() >= kBallRests && gapToBall(ball, there, orders[i]) < kRoom) return {order};
        there = orders[i].to.at;
        begins += frames[i];
    }

    orders.front().pose = order.pose;
    orders.back().to = order.to;  // exactly, whatever the steps have rounded
    man(who).lastPace = after;
    return orders;
}

void Stage::walk(Step& step, Who who) {
    Man& me = man(who);
    Place& end = step.end[who.team][who.slot];

    // His scene or his jump goes on after this step, at whose end he is still on his way.
    if (me.busy >= step.time) {
        end = {me.place.at + (me.placeAfter.at - me.place.at) * (step.time / me.busy), me.placeAfter.facing};
        me.busy -= step.time;
        return;
    }

    Vec3 from = me.freePlace().at;
    Order order = giveOrder(step, who);
    step.orders[who.team][who.slot] = inHisOwnTime(step, who, from, order);
    end = order.to;
    me.placeAfter = order.to;
    me.busy = std::max(order.begins + framesOf(order.pose) - step.time, 0.f);
}

// ---- Scenes

Wish Stage::wishOf(const Act& act) const {
    Wish wish = {.move = act.move,
        .result = act.result,
        .ballIs = mBallIs,
        .ball = mBall,
        .kick = mKick,
        .meets = act.from,
        .towards = act.towards};

    wish.actor = man(act.actor).freePlace();
    auto busy = [&](Who who) { return man(who).busy + framesOf(man(who).pose); };
    wish.actorBusy = busy(act.actor);
    wish.pace = man(act.actor).velocity.length();
    wish.stepNumber = int(steps.size());

    if (act.rival) {
        wish.rival = man(act.rival).freePlace();
        wish.rivalBusy = busy(act.rival);
    }

    if (act.move == Move::Dribble) wish.metres = flat(act.towards - mBall).length();
    if (!isFlying()) return wish;

    constexpr float kBeforeHim = .8f;  // metres
    if (act.from == Act::kWhereHeIs) wish.meets = towards(wish.actor.at, mBall, kBeforeHim);
    wish.meets = onPitch(wish.meets);

    // Unless he wants it at another height, a ball that flies comes to his chest or his head.
    constexpr float kChestHigh = 1.1f, kHeadHigh = 1.7f;
    bool isHeaded = act.move == Move::Header || act.move == Move::Clear;
    if (wish.meets.y <= 0 && rowOf(mKick).flies()) wish.meets.y = isHeaded ? kHeadHigh : kChestHigh;
    return wish;
}

std::optional<Act> Stage::leadIn(const Act& act) const {
    // A flying ball doesn't have to be stopped for these moves.
    constexpr Move kAtOnce[] = {Move::Trap, Move::Cut, Move::Clear, Move::Header, Move::Save, Move::EasySave, Move::Block};
    if (mBallIs == BallIs::Dead || mBallIs == BallIs::InHands || std::ranges::count(kAtOnce, act.move)) return {};

    // A dribble is the turn itself, and a fight for the ball may go in any direction.
    if (!isFlying() && (act.move == Move::Dribble || act.rival)) return {};
    if (fits(act)) return {};

    Act first = {.move = Move::Trap, .actor = act.actor, .towards = act.towards};
    if (act.move == Move::KeeperKick || act.move == Move::KeeperThrow) {
        first.move = Move::EasySave;  // a keeper takes the ball into his hands
        first.result = Result::BIG_SUCCESS;
    } else if (!isFlying()) {
        first.move = Move::Dribble;
        first.towards = towards(flat(mBall), act.towards, 1);
    }
    return first;
}

// Sends him to where his part begins, and keeps him busy until it ends.
Appearance Stage::appear(Step& step, Who who, const Casting& casting, const Movement& movement) {
    Man& me = man(who);
    Appearance part = {step.before + movement.begins(), step.before + movement.ends(),
        casting.placeOf(movement, movement.begins()), casting.placeOf(movement, movement.ends())};

    if (step.restart >= 0) step.start[who.team][who.slot] = part.from;  // while play rests, he may take his place unseen

    // If he lies on the ground, his first order is to get up. The next one leads him to his part.
    Order* order = step.orders[who.team][who.slot].data();
    if (float framesToRise = framesOf(me.pose)) {
        *order = {.begins = me.busy, .to = me.placeAfter, .pose = me.pose};
        ++order;
        me.pose = standingOf(who);
        me.busy += framesToRise;
    }

    if (me.busy < part.begins) {
        *order = {.begins = me.busy, .frames = part.begins - me.busy, .to = part.from, .pose = me.pose, .hurries = isFlying()};
        me.pose = Pose::INVALID;
    }

    step.end[who.team][who.slot] = casting.placeOf(movement, std::min(step.scene, movement.ends()));
    me.lastPace = part.to.at - casting.placeOf(movement, movement.ends() - 1).at;
    me.velocity = me.lastPace;
    me.busy = std::max(part.ends - step.time, 0.f);
    me.placeAfter = part.to;
    if (Pose last = risingFrom(movement); last != Pose::INVALID) me.pose = last;

    return part;
}

Step& Stage::act(const Act& act) {
    Casting casting = cast(wishOf(act));
    const Scene& scene = casting.scene();

    Step& step = begin();
    step.playset = casting.take->playset;
    step.aim = aimOf(act.move);
    step.result = act.result;
    step.kick = act.kick;

    // How he meets the ball decides what kind of clearance it is: only from the ground it can bounce twice.
    const Contact& kick = scene.contacts.back();
    if (step.kick == Kick::CLEAR_TWO_BOUND && kick.ball.y > .2f) step.kick = Kick::CLEAR_NORMAL;
    if (step.kick == Kick::CLEAR_NORMAL && kick.limb == Limb::Head) step.kick = Kick::CLEAR_HEADING_HIGH_BALL;

    step.actor = act.actor;
    step.rival = act.rival;
    step.before = casting.before;
    step.scene = scene.ballEnds();
    step.time = step.before + step.scene;
    step.origin[0] = casting.originAt(0);
    step.origin[1] = casting.originAt(step.scene);
    step.actorPart = appear(step, act.actor, casting, scene.actor);
    if (act.rival) step.rivalPart = appear(step, act.rival, casting, scene.rival);

    step.hasBall = scene.hasBall();
    step.ballEnd = aboveGround(casting.ballAt(step.scene));
    mFlown = step.hasBall ? 0 : mFlown + step.time;
    mAim = act.towards;

    if (step.hasBall) {
        mKickedFrom = step.ballEnd;
        mKicker = act.actor;
        mKickClock = step.clock;
        Vec3 ballStart = aboveGround(casting.ballAt(scene.ballBegins()));
        step.ballPart = {step.before + scene.ballBegins(), step.time, {ballStart}, {step.ballEnd}};
        mKick = step.kick;
        mBallIs = isInHands(scene) ? BallIs::InHands : BallIs::AtFoot;
        if (mKick != Kick::INVALID) mBallIs = BallIs::Arriving;
    }
    finish(step);
    return step;
}

// Where the ball's flight ends after so many frames, when it is at `at` after `time`.
Vec3 Stage::flightBeyond(Vec3 at, float time, float frames) const {
    MTC_POSITION_SIDE side = ahead(mKicker.team) > 0 ? MTC_POSITION_SIDE_LEFT : MTC_POSITION_SIDE_RIGHT;
    int chance = int(mKickClock);  // the clock decides whether the ball curves, as when the match is shown
    MTC_KickRequest kick{.kicker_mpidx = {side, mKicker.slot}, .time = frames, .randVal = chance};

    // The ball flies in a curve that leads through `at`: beyond it, the curve leaves this straight line.
    Vec3 straight = mKickedFrom + (at - mKickedFrom) * (frames / time);
    Vec3 end = straight;
    float bend = frames * (frames - time) / 2;  // how far an acceleration of 1 leads away from this line
    for (int round = 0; round < 3; ++round) {   // how much it curves depends on where it ends
        kick.targetPos = end;
        Vec3 curve = calcKickAccel(kickData(mKick), kick, mKickedFrom);
        Vec3 accel = curve + Vec3(0, Pitch::kGravity, 0);
        end = straight + accel * bend;
    }
    return end;
}

Step& Stage::rebound(Vec3 from) {
    Step& step = begin();
    step.time = flightOf(mKick, (flat(from) - flat(mBall)).length());
    step.ballEnd = from;
    finish(step);
    mKickedFrom = from;
    mFlown = 0;
    mKick = Kick::PASS_GROUNDER_NORMAL;  // from there it goes on like a pass along the ground
    return step;
}

Step& Stage::out(MTC_OUTOFPLAY_ID kind, Vec3 to) {
    constexpr float kRest = 6;  // frames until the whistle

    Step& step = begin();
    step.out = kind;
    step.time = isFlying() ? flightOf(mKick, (flat(to) - flat(mBall)).length()) : kRest;
    step.ballEnd = aboveGround(isFlying() ? to : mBall);

    Vec3 aim = step.ballEnd;
    if (isFlying() && IS_OUTOFPLAY_GOAL(kind)) {
        // Play stops when the ball is at its aim. To be seen in the net, it is aimed further along the same flight.
        float toGoal = mFlown + step.time;
        step.time = std::max(step.time, kFramesOfAGoal + (isShootOut(mPhase) ? kKeeperSits : 0));
        aim = flightBeyond(aim, toGoal, mFlown + step.time);
    }

    finish(step);
    step.ballEnd = aim;  // only now: the players, and the next step, go by where the ball was when play stopped
    return step;
}

}  // namespace sandbox::matches
