#include "sandbox/matches/Stage.h"

#include "matchcore/Kick.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "sandbox/matches/Kicks.h"
#include "sandbox/matches/Places.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

constexpr size_t kStepsOfAMatch = 500;  // room for them from the beginning saves copying them later
constexpr float kClockPerFrame = 15;    // the clock of a match counts frames, and runs 15 times as fast as what one sees

Vec3 aboveGround(Vec3 ball) { return {ball.x, std::max(ball.y, Pitch::kBallRadius), ball.z}; }

bool isInHands(const Scene& scene) { return scene.contacts.back().limb == Limb::Hands; }

// The pose in which a player still lies or sits when his part is over; INVALID when he is on his feet.
Pose lyingAfter(const Movement& movement) {
    bool endsBeforeHisPath = movement.partEnd > 0;
    if (!endsBeforeHisPath) return Pose::INVALID;  // he runs on
    Shape last = Shape::Run;
    for (const Beat& beat : movement.poses)
        if (beat.frame <= movement.partEnd) last = beat.shape;
    if (last == Shape::Prone) return Pose::DOWN_F;
    return last == Shape::Supine || last == Shape::Sit ? Pose::DOWN_B : Pose::INVALID;
}

}  // namespace

Stage::Stage(const Formation& home, const Formation& away) : Situation(home, away) {
    steps.reserve(kStepsOfAMatch);
    for (Who who : kEverybody) mMen[who] = Man(who);
}

void Stage::startPhase(int phase) {
    mPhase = phase;
    mClock = 0;
}

void Stage::letRun(Who who, Vec3 to) {
    mRunner = who;
    mRunsTo = to;
}

void Stage::restart(MTC_RESTART_ID kind, Who taker, Vec3 ball) {
    mOffence = taker.team;
    mBall = aboveGround(ball);
    mBallIs = BallIs::Dead;
    mRestart = kind;

    AtRestart next(*this, kind, taker);
    mPlaces = next.places();
    for (Who who : kEverybody) {
        mMen[who].takePlace(mPlaces[who]);
        if (next.isInWall(who)) mMen[who].hold(Pose::FKWALL);
    }
}

// ---- Which scene shows an act

Wish Stage::wishOf(const Act& act) const {
    Wish wish = {
        .move = act.move, .result = act.result, .ballIs = mBallIs, .ball = mBall, .kick = mLastKick.kick, .target = act.target};

    wish.actor = mMen[act.actor].freePlace();
    wish.actorBusy = mMen[act.actor].readyIn();
    wish.pace = mMen[act.actor].pace();
    wish.stepNumber = int(steps.size());

    if (act.rival) {
        wish.rival = mMen[act.rival].freePlace();
        wish.rivalBusy = mMen[act.rival].readyIn();
    }

    if (act.move == Move::Dribble) wish.metres = flat(act.target - mBall).length();
    if (!isBallOnItsWay()) return wish;

    constexpr float kBeforeHim = .8f;  // metres
    wish.meets = onPitch(act.meetsAt ? *act.meetsAt : towards(wish.actor.at, mBall, kBeforeHim));

    // Unless he wants it at another height, a ball that flies comes to his chest or his head.
    constexpr float kChestHigh = 1.1f, kHeadHigh = 1.7f;
    bool isHeaded = act.move == Move::Header || act.move == Move::Clear;
    if (wish.meets.y <= 0 && rowOf(mLastKick.kick).flies()) wish.meets.y = isHeaded ? kHeadHigh : kChestHigh;
    return wish;
}

std::optional<Act> Stage::leadIn(const Act& act) const {
    // A flying ball doesn't have to be stopped for these moves.
    constexpr Move kAtOnce[] = {Move::Trap, Move::Cut, Move::Clear, Move::Header, Move::Save, Move::EasySave, Move::Block};
    if (mBallIs == BallIs::Dead || mBallIs == BallIs::InHands || std::ranges::count(kAtOnce, act.move)) return {};

    // A dribble needs no turn before it, since it can turn itself, and a fight for the ball may go in any direction.
    if (!isBallOnItsWay() && (act.move == Move::Dribble || act.rival)) return {};
    if (fits(act)) return {};

    Act first = {.move = Move::Trap, .actor = act.actor, .target = act.target};
    if (act.move == Move::KeeperKick || act.move == Move::KeeperThrow) {
        first.move = Move::EasySave;  // a keeper takes the ball into his hands
        first.result = Result::BIG_SUCCESS;
    } else if (!isBallOnItsWay()) {
        first.move = Move::Dribble;
        first.target = towards(flat(mBall), act.target, 1);
    }
    return first;
}

// ---- Steps: begin() says how things stand, then follow the ball and those who act, and finish() lets all others walk

Step& Stage::begin() {
    Step& step = steps.emplace_back();
    step.phase = mPhase;
    step.clock = mClock;
    step.offence = mOffence;
    step.restart = mRestart;
    step.ballStart = aboveGround(mBall);
    step.ballIs = mBallIs;
    step.start = mPlaces;
    return step;
}

void Stage::finish(Step& step) {
    // Each makes room for those who stand before him in the list. Men who were sent off do it, too, but nobody sees or minds them.
    Clearance clearance(*this, step);
    for (Who who : kEverybody) {
        if (who == step.actor || who == step.rival) continue;
        Errand errand = who == mRunner ? Errand{.to = onPitch(mRunsTo), .haste = Errand::Fastest} : errandOf(*this, step, who);
        step.orders[who] = mMen[who].walk(errand, step, clearance);
        step.end[who] = mMen[who].place();
        clearance.reserve(who, mMen[who].place().at);
    }

    mPlaces = step.end;
    mBall = step.ballEnd;
    mBallIs = step.ballIs;
    mIsCornerInAir = step.restart == MTC_RESTART_CORNERKICK;
    mRestart = MTC_RESTART_INVALID;
    if (step.kick != Kick::INVALID) mRunner = {};
    mClock += kClockPerFrame * step.time;
}

// Gives him his part in the scene, and says when and where he has it.
Span Stage::appear(Step& step, Who who, const Casting& casting, const Movement& movement) {
    // Frames of the scene, which begins later than the step.
    const float begins = movement.begins();
    const float ends = movement.ends();
    auto placeAt = [&](float frame) { return casting.placeOf(movement, frame); };
    Span span = {.begins = step.before + begins, .ends = step.before + ends, .from = placeAt(begins), .to = placeAt(ends)};

    Vec3 velocity = span.to.at - placeAt(ends - 1).at;  // over his last frame
    Part part = {
        .span = span, .atEndOfStep = placeAt(std::min(step.scene, ends)), .velocity = velocity, .lies = lyingAfter(movement)};

    if (step.restart >= 0) step.start[who] = span.from;  // while play rests, he may take his place unseen
    bool waitsForBall = isBallOnItsWay();
    step.orders[who] = mMen[who].act(part, step.time, waitsForBall);
    step.end[who] = mMen[who].place();
    return span;
}

Step& Stage::act(const Act& act) {
    Casting casting = cast(wishOf(act));
    const Scene& scene = casting.scene();

    Step& step = begin();
    step.playset = casting.take->playset;
    step.aim = aimOf(act.move);
    step.result = act.result;

    // How he meets the ball decides what kind of clearance it is: only from the ground it can bounce twice.
    const Contact& kick = scene.contacts.back();
    step.kick = act.kick;
    if (step.kick == Kick::CLEAR_TWO_BOUND && kick.ball.y > .2f) step.kick = Kick::CLEAR_NORMAL;
    if (step.kick == Kick::CLEAR_NORMAL && kick.limb == Limb::Head) step.kick = Kick::CLEAR_HEADING_HIGH_BALL;

    step.before = casting.before;
    step.scene = scene.ballEnds();  // the players may go on in the next step
    step.time = step.before + step.scene;
    step.sceneAt[0] = casting.originAt(0);
    step.sceneAt[1] = casting.originAt(step.scene);
    step.actor = act.actor;
    step.rival = act.rival;
    step.actorPart = appear(step, act.actor, casting, scene.actor);
    if (act.rival) step.rivalPart = appear(step, act.rival, casting, scene.rival);

    step.hasBall = scene.hasBall();
    step.ballEnd = aboveGround(casting.ballAt(step.scene));
    step.kickedTo = act.target;
    if (!step.hasBall) {
        mLastKick.flown += step.time;  // the keeper is beaten, and the ball flies on
    } else {
        Vec3 ballStart = aboveGround(casting.ballAt(scene.ballBegins()));
        step.ballPart = {step.before + scene.ballBegins(), step.time, {ballStart}, {step.ballEnd}};
        step.ballIs = isInHands(scene) ? BallIs::InHands : BallIs::AtFoot;
        if (step.kick != Kick::INVALID) step.ballIs = BallIs::Arriving;
        mLastKick = {.kick = step.kick, .by = act.actor, .from = step.ballEnd, .clock = step.clock};
    }

    finish(step);
    return step;
}

Step& Stage::rebound(Vec3 from) {
    Step& step = begin();
    step.time = flightOf(mLastKick.kick, (flat(from) - flat(mBall)).length());
    step.ballEnd = from;
    finish(step);

    // From there it goes on like a pass along the ground.
    mLastKick.kick = Kick::PASS_GROUNDER_NORMAL;
    mLastKick.from = from;
    mLastKick.flown = 0;
    return step;
}

// ---- When play stops

// How far from a straight line something is that accelerates evenly, when it leaves this line at frame 0 and is back on it at frame
// `back`. For that, it must leave with a velocity of -acceleration * back / 2. To the way that this makes in so many frames comes
// acceleration * frames * frames / 2.
static Vec3 offStraightLine(Vec3 acceleration, float back, float frames) { return acceleration * (frames * (frames - back) / 2); }

// Where a ball that comes to `at` after some frames would be after more of them.
Vec3 Stage::flightBeyond(Vec3 at, float framesToIt, float allFrames) const {
    MTC_POSITION_SIDE side = ahead(mLastKick.by.team) > 0 ? MTC_POSITION_SIDE_LEFT : MTC_POSITION_SIDE_RIGHT;
    int chance = int(mLastKick.clock);  // the clock decides whether the ball curves, as when the match is shown
    MTC_KickRequest kick{.kicker_mpidx = {side, mLastKick.by.slot}, .time = allFrames, .randVal = chance};

    Vec3 straight = mLastKick.from + (at - mLastKick.from) * (allFrames / framesToIt);
    Vec3 end = straight;
    Vec3 gravity = {0, Pitch::kGravity, 0};    // a negative number
    for (int round = 0; round < 3; ++round) {  // how much it curves depends on where it ends
        kick.targetPos = end;
        Vec3 curve = calcKickAccel(kickData(mLastKick.kick), kick, mLastKick.from);
        end = straight + offStraightLine(curve + gravity, framesToIt, allFrames);
    }
    return end;
}

Step& Stage::out(MTC_OUTOFPLAY_ID kind, Vec3 to) {
    constexpr float kRest = 6;         // frames until the whistle
    constexpr float kKeeperSits = 10;  // frames that a shoot-out shows him beaten

    Step& step = begin();
    step.out = kind;
    step.time = isBallOnItsWay() ? flightOf(mLastKick.kick, (flat(to) - flat(mBall)).length()) : kRest;
    step.ballEnd = aboveGround(isBallOnItsWay() ? to : mBall);

    Vec3 aim = step.ballEnd;
    if (isBallOnItsWay() && IS_OUTOFPLAY_GOAL(kind)) {
        float toGoal = mLastKick.flown + step.time;
        float leastToSee = kFramesOfAGoal + (isShootOut(mPhase) ? kKeeperSits : 0);
        step.time = std::max(step.time, leastToSee);

        // The replay lets the ball reach its aim when the step ends. So the aim lies further along the same flight, in the net.
        aim = flightBeyond(aim, toGoal, mLastKick.flown + step.time);
    }

    finish(step);
    step.ballEnd = aim;  // only now: the players, and the next step, go by where the ball has left the pitch
    return step;
}

}  // namespace sandbox::matches
