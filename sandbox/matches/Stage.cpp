#include "sandbox/matches/Stage.h"

#include "sandbox/matches/Kicks.h"

#include <algorithm>
#include <span>

namespace sandbox::matches {

namespace {

constexpr float kRun = .2f;    // metres a frame
constexpr float kFoot = .35f;  // what a man still has to go to stand behind the ball
constexpr float kBallRadius = .15f;
constexpr float kFreeRadius = 4.5f;  // what opponents keep from a restart

float headingOf(Vec3 from, Vec3 to, float otherwise) {
    Vec3 way = to - from;
    return way.x == 0 && way.z == 0 ? otherwise : std::atan2(way.x, way.z);
}

Vec3 turned(const Offset& offset, float heading) {
    float s = std::sin(heading), c = std::cos(heading);
    return {offset.aside * c + offset.ahead * s, offset.up, offset.ahead * c - offset.aside * s};
}

Place seen(const Place& from, const Offset& offset) {
    return {from.at + turned(offset, from.facing), std::remainder(from.facing + offset.turn, 6.2831853f)};
}

Vec3 flat(Vec3 place) { return {place.x, 0, place.z}; }

// From `from` towards `to`, but no further than `reach`.
Vec3 towards(Vec3 from, Vec3 to, float reach) {
    Vec3 way = flat(to - from);
    float length = way.length();
    return length <= reach ? flat(to) : from + way * (reach / length);
}

Vec3 onPitch(Vec3 place) { return {std::clamp(place.x, -16.2f, 16.2f), place.y, std::clamp(place.z, -26.2f, 26.2f)}; }

Vec3 lying(Vec3 ball) { return {ball.x, std::max(ball.y, kBallRadius), ball.z}; }

}  // namespace

Stage::Stage(const Formation& home, const Formation& away) : mFormations{&home, &away} {}

void Stage::startPhase(int phase) {
    mPhase = phase;
    mClock = 0;
    mKick = Kick::INVALID;
}

Who Stage::nearest(int team, Vec3 to, Who except) const {
    Who best;
    for (int i = 0; i < 11; ++i) {
        Who who{team, i};
        if (plays(who) && who != except && (!best || distance(who, to) < distance(best, to))) best = who;
    }
    return best;
}

Who Stage::foremost(int team) const { return kicker(team, 0); }

// Those at the front begin; the keeper never has to.
Who Stage::kicker(int team, int round) const {
    std::vector<Who> order;
    for (int i = 10; i > 0; --i)
        if (plays({team, i})) order.push_back({team, i});
    const Formation& formation = *mFormations[team];
    std::stable_sort(order.begin(), order.end(), [&](Who a, Who b) { return formation.depth(a.slot) > formation.depth(b.slot); });
    return order[round % order.size()];
}

float Stage::lastLine(int team) const {
    float last = 99, second = 99;
    for (int i = 0; i < 11; ++i) {
        float z = mMen[team][i].at.z * ahead(team);
        if (!plays({team, i}) || z >= second) continue;
        second = std::max(z, last);
        last = std::min(z, last);
    }
    return second * ahead(team);
}

// Nobody stands still in his place: each strolls around it in his own time.
Vec3 Stage::stroll(Who who) const {
    float time = mClock / 700 + float(who.slot) * 1.7f + float(who.team) * 2.3f;
    return who.slot == 0 ? Vec3() : Vec3{1.3f * std::sin(time), 0, 1.7f * std::cos(1.3f * time)};
}

// Where he would like to be while the ball is at `ball`.
Vec3 Stage::spot(Who who, Vec3 ball) const {
    float side = ahead(who.team);
    const Formation& formation = *mFormations[who.team];
    if (who.team == offence) {
        Vec3 place = formation.attack(who.slot, ball * side) + stroll(who);
        float line = std::max(lastLine(1 - who.team) * side, ball.z * side);
        place.z = std::min(place.z, line - .3f);
        return place * side;
    }
    if (who.slot > 0 && who == nearest(who.team, ball, {who.team, 0})) return towards(flat(ball), goalOf(who.team), 1.3f);
    return (formation.defend(who.slot, ball * side) + stroll(who) * .7f) * side;
}

// Where he stands when play starts anew at `ball`.
Vec3 Stage::restartSpot(MTC_RESTART_ID kind, Who who, Vec3 ball) const {
    float side = ahead(who.team);
    bool ours = who.team == offence;
    const Formation& formation = *mFormations[who.team];
    if (kind == MTC_RESTART_CORNERKICK)
        return (ours ? formation.attackCorner(who.slot) : formation.defendCorner(who.slot)) * side;
    bool attacks = ours && kind != MTC_RESTART_KICKOFF;
    Vec3 place =
        (attacks ? formation.attack(who.slot, ball * side) : formation.defend(who.slot, ball * side)) * side + stroll(who);
    if (kind == MTC_RESTART_KICKOFF) place.z = std::min(place.z * side, -.6f) * side;
    if (kind == MTC_RESTART_GOALKICK && !ours) place.z = std::min(place.z * side, 17.f) * side;
    if (isShootOut(mPhase) && who.slot > 0) return {float(who.slot) * 1.3f - 7, 0, ours ? 1.f : -1.f};
    if (isShootOut(mPhase) && ours) return {11, 0, 19};
    if (kind == MTC_RESTART_PENALTYKICK) {
        if (who.slot == 0) return goalOf(who.team) * (ours ? .9f : .995f);
        place.z = ball.z > 0 ? std::min(place.z, 17.f) : std::max(place.z, -17.f);
    }
    return place;
}

// Nobody of the other team may stand near the ball.
Vec3 Stage::keepAway(Vec3 place, Vec3 ball) const {
    Vec3 way = flat(place - ball);
    float length = way.length();
    if (length >= kFreeRadius) return place;
    if (length < .1f) return onPitch({place.x, 0, place.z + (ball.z > 0 ? -kFreeRadius : kFreeRadius)});
    return onPitch(flat(ball) + way * (kFreeRadius / length));
}

// Three men between a near free kick and their goal.
void Stage::buildWall(Vec3 ball) {
    int team = 1 - offence;
    Vec3 goal = goalOf(team), middle = towards(flat(ball), goal, kFreeRadius);
    if ((flat(ball) - goal).length() > 14) return;
    Vec3 way = goal - flat(ball), beside = Vec3{way.z, 0, -way.x} * (.55f / way.length());
    for (int i = -1; i <= 1; ++i) {
        Who who{team, 0};
        for (int slot = 1; slot < 11; ++slot) {
            bool free = plays({team, slot}) && mPoses[team][slot] != Pose::FKWALL;
            if (free && (who.slot == 0 || distance({team, slot}, middle) < distance(who, middle))) who.slot = slot;
        }
        mMen[team][who.slot] = {middle + beside * i, headingOf(middle, ball, 0)};
        mPoses[team][who.slot] = Pose::FKWALL;
    }
}

void Stage::restart(MTC_RESTART_ID kind, Who taker, Vec3 ball) {
    offence = taker.team;
    mBall = lying(ball);
    mKick = Kick::INVALID;
    mRestart = kind;
    bool far = kind == MTC_RESTART_KICKOFF || kind == MTC_RESTART_PENALTYKICK || kind == MTC_RESTART_CORNERKICK;
    for (int i = 0; i < 22; ++i) {
        Who who{i / 11, i % 11};
        Place& man = mMen[who.team][who.slot];
        man.at = towards(man.at, onPitch(restartSpot(kind, who, ball)), far ? 99 : 8);
        if (who.team != offence && kind != MTC_RESTART_THROWIN) man.at = keepAway(man.at, ball);
        man.facing = headingOf(man.at, ball, man.facing);
        mPoses[who.team][who.slot] = who.slot == 0 ? Pose::GK_STAND : Pose::STAND;
    }
    if (kind == MTC_RESTART_FREEKICK) buildWall(ball);
    Place& man = mMen[taker.team][taker.slot];
    man.at = towards(flat(ball), goalOf(taker.team), 1.2f);
    man.facing = headingOf(man.at, ball, 0);
}

Step& Stage::begin() {
    Step& step = steps.emplace_back();
    step.phase = mPhase;
    step.clock = mClock;
    step.offence = offence;
    step.restart = mRestart;
    step.ballStart = lying(mBall);
    std::copy_n(&mMen[0][0], 22, &step.start[0][0]);
    std::copy_n(&mPoses[0][0], 22, &step.pose[0][0]);
    for (Pose& pose : std::span(&mPoses[0][0], 22)) pose = pose == Pose::FKWALL ? Pose::STAND : Pose::INVALID;
    return step;
}

void Stage::finish(Step& step) {
    std::copy_n(&step.end[0][0], 22, &mMen[0][0]);
    mBall = step.ballEnd;
    mKick = step.kick;
    mRestart = MTC_RESTART_INVALID;
    mSent = {};
    mClock += 15 * step.time;
}

// Where he goes in this step. Before corners and penalties everybody waits where he is.
Vec3 Stage::goalIn(const Step& step, Who who) const {
    if (who == mSent) return mSentTo;
    bool waits = step.restart == MTC_RESTART_CORNERKICK || step.restart == MTC_RESTART_PENALTYKICK || isShootOut(mPhase);
    if (waits || step.pose[who.team][who.slot] == Pose::FKWALL) return step.start[who.team][who.slot].at;
    return spot(who, step.ballEnd);
}

// Everybody but those of the scene runs towards his spot, the faster the further it is.
void Stage::walk(Step& step) {
    for (int i = 0; i < 22; ++i) {
        Who who{i / 11, i % 11};
        if (who == step.actor || who == step.rival) continue;
        const Place& start = step.start[who.team][who.slot];
        Vec3 goal = onPitch(goalIn(step, who));
        float pace = who == mSent ? kRun : std::min(kRun, .04f + .02f * (goal - start.at).length());
        Place& end = step.end[who.team][who.slot];
        end.at = towards(start.at, goal, pace * step.time);
        end.facing = headingOf(end.at, step.ballEnd, start.facing);
    }
}

// The place nearest to `wish` where he gets to the flying ball in time.
Vec3 Stage::meet(Who who, Vec3 wish) const {
    Vec3 at = placeOf(who);
    for (int i = 0; i < 6; ++i) wish = towards(at, wish, kRun * flightOf(mKick, (flat(wish) - flat(mBall)).length()) - kFoot);
    return onPitch(wish);
}

void Stage::placeActor(Step& step, const Act& act, const Scene& scene) {
    const Place& now = step.start[act.actor.team][act.actor.slot];
    Place *man = step.actorInScene, *ball = step.ballInScene;
    man[0] = now;
    ball[0] = {lying(mBall), now.facing};
    if (step.restart >= 0 || isFlying()) {
        Vec3 at = flat(mBall);
        if (isFlying()) at = meet(act.actor, act.from == Act::kWhereHeIs ? now.at : act.from);
        step.before = step.restart >= 0 ? 15 : flightOf(mKick, (at - flat(mBall)).length());
        man[0].facing = headingOf(at, (act.to - at).length() > 1 ? act.to : act.towards, now.facing);
        man[0].at = at - flat(turned(scene.ball[0], man[0].facing));
        ball[0] = seen(man[0], scene.ball[0]);
    }
    Vec3 to = onPitch(towards(flat(ball[0].at), act.to, kRun * step.scene));
    man[1].facing = headingOf(to, act.towards, man[0].facing);
    man[1].at = to - flat(turned(scene.ball[1], man[1].facing));
    ball[1] = seen(man[1], scene.ball[1]);
}

void Stage::placeRival(Step& step, const Scene& scene) {
    Place now = step.start[step.rival.team][step.rival.slot], *man = step.rivalInScene;
    man[0] = seen(step.actorInScene[0], scene.rival[0]);
    man[0].at = towards(now.at, man[0].at, kRun * step.before);
    man[1] = seen(step.actorInScene[1], scene.rival[1]);
    man[1].at = towards(man[0].at, man[1].at, 1.3f * kRun * step.scene);
}

Step& Stage::act(const Act& act) {
    Step& step = begin();
    const MoveRow& row = rowOf(act.move);
    step.playset = row.playset;
    step.aim = row.aim;
    step.result = act.result;
    step.kick = act.kick;
    step.actor = act.actor;
    step.rival = act.rival;
    Scene scene = sceneOf(fileOf(row.playset, act.result));
    step.scene = scene.frames;
    placeActor(step, act, scene);
    if (act.rival) placeRival(step, scene);
    step.time = step.before + step.scene;
    step.ballEnd = step.ballInScene[1].at;
    step.end[act.actor.team][act.actor.slot] = step.actorInScene[1];
    if (act.rival) step.end[act.rival.team][act.rival.slot] = step.rivalInScene[1];
    walk(step);
    finish(step);
    return step;
}

Step& Stage::out(MTC_OUTOFPLAY_ID kind, Vec3 to) {
    Step& step = begin();
    step.out = kind;
    step.time = isFlying() ? flightOf(mKick, (flat(to) - flat(mBall)).length()) : 20;
    step.ballEnd = lying(isFlying() ? to : mBall);
    walk(step);
    finish(step);
    return step;
}

}  // namespace sandbox::matches
