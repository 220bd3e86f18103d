// What the team with the ball tries, and what becomes of it.
#include "engine/space/Vectors.h"
#include "matchcore/Pitch.h"
#include "sandbox/matches/Kicks.h"
#include "sandbox/matches/Play.h"

#include <algorithm>
#include <cmath>

namespace sandbox::matches {

namespace {

constexpr float kWing = 7;            // metres: so far to the side of the pitch's middle a wing begins
constexpr float kComesOut = 12;       // metres: a keeper may come out to whoever is as near to his goal
constexpr float kBehindLine = .6f;    // metres: a shot is aimed at a point so far behind the goal line
constexpr float kGreatChance = .22f;  // a shot that is so likely a goal is a highlight even when it misses
constexpr float kForSave = 3.5f;      // points that a save adds to the keeper's mark

// Places just outside the pitch, in metres from its middle: beside a touch line, and behind a goal line.
constexpr float kOutsideX = 17.3f, kOutsideZ = 27.2f;

// How often a ball that comes off somebody goes out for a corner.
constexpr float kCornerOffCloseShot = .4f, kCornerOffPunch = .9f, kCornerOffBlock = .8f;

// How likely somebody succeeds against a rival: `base` between equals. If one is 40 points stronger, that moves it a long way,
// but more points hardly any further.
float chance(float base, float mine, float theirs) {
    // A small lead in strength is added in full to the logarithm of the odds, and no lead adds more than kMostGain.
    constexpr float kPoints = 30, kMostGain = .9f;
    float lead = (mine - theirs) / kPoints;
    float gain = kMostGain * std::tanh(lead / kMostGain);
    float logOdds = std::log(base / (1 - base)) + gain;
    return 1 / (1 + std::exp(-logOdds));
}

// The nearest place beyond a touch line.
Vec3 besideThePitch(Vec3 at) { return {std::copysign(kOutsideX, at.x), 0, at.z}; }

// Whether a ball that was kicked to `aim` may go to `there` instead. Any further aside, one would see it fly where nobody kicks it.
bool mayStray(Vec3 from, Vec3 aim, Vec3 there) {
    constexpr float kMostAside = .7f;  // the cosine of 45 degrees
    return engine::dot(engine::unit(flat(aim - from)), engine::unit(flat(there - from))) > kMostAside;
}

}  // namespace

Who Play::receiver(const Pass& pass) {
    constexpr float kReturned = .3f;   // how often, against others, the ball goes back to whom it has come from
    constexpr float kEnoughRoom = 4;   // metres to the next rival; more makes nobody a better receiver
    constexpr float kLeastRoom = .3f;  // metres that are added for everybody: even a marked man may get the ball
    constexpr float kBarred = .1f;     // how often, against others, the ball is played past somebody who stands in its way
    float weights[11] = {};
    float ahead = stage.ahead(mHolder.team);  // the direction of the attack along z: 1 or -1
    float offsideLine = stage.offsideLine(mHolder.team);

    // In its own half, a team looks less for men further forward: it builds up its attack from the back.
    float seeksForward = pass.forward * mindsetFactor(mHolder.team, &Mindset::runsBehind);
    if (isInOwnHalf(mHolder)) seeksForward /= 2;
    Who passer = passerTo(mHolder);

    // Gets the ball when nobody is within reach. It is the keeper only if there is no one else: he would take it into his hands.
    Who nearest = keeperOf(mHolder.team);

    for (int i = 1; i < 11; ++i) {
        Who who{mHolder.team, i};
        Vec3 at = stage.placeOf(who);
        float metres = stage.distance(mHolder, at);
        bool isBeyondLine = (at.z - offsideLine) * ahead > 0;
        if (who == mHolder || !stage.plays(who) || isBeyondLine) continue;
        if (nearest.slot == 0 || metres < stage.distance(mHolder, stage.placeOf(nearest))) nearest = who;
        if (metres < pass.near || metres > pass.far) continue;

        // He gets the ball the more often, the more room he has, and the further he is in the direction that this pass seeks.
        Who rival = stage.nearest(1 - who.team, at);
        float room = std::min(stage.distance(rival, at), kEnoughRoom);
        float metresForward = (at.z - stage.placeOf(mHolder).z) * ahead;
        weights[i] = std::exp(metresForward * seeksForward) * (kLeastRoom + room);
        if (std::abs(at.x) > kWing) weights[i] *= mindsetFactor(who.team, &Mindset::width);
        if (!isFree(stage, stage.ball(), at)) weights[i] *= kBarred;
        if (who == passer) weights[i] *= kReturned;
    }

    int slot = mDice.pick(weights, 11);  // -1 when nobody is within reach
    return slot >= 0 ? Who{mHolder.team, slot} : nearest;
}

void Play::passTo(Who to, const Pass& pass) {
    constexpr float kLessPressure = 40;  // points: a defence lets go of a team that is still in its own half
    Who rival = stage.nearest(1 - to.team, stage.placeOf(to));
    float guard = strengthNow(rival, &Strength::defence) + mindsetPoints(rival.team, &Mindset::marking);
    if (isInOwnHalf(mHolder)) guard -= kLessPressure;

    // A pass behind the defence has to be reached, any other one to be taken.
    auto receiving = pass.move == Move::ThroughPass ? &Strength::speed : &Strength::technique;
    float skill = (strengthNow(mHolder, &Strength::attack) + strengthNow(to, receiving)) / 2;
    Vec3 at = stage.placeOf(to);
    Vec3 from = mMeetsAt.value_or(stage.ball());  // where the passer kicks it
    bool arrives = mDice.happens(chance(pass.arrives, skill, guard));
    if (!arrives) arrives = !inTheWay(rival.team, from, at);  // nobody could win it

    // While the ball is still on its way to the passer, the receiver could run past the place that it will be kicked to. So he only
    // goes on a little, and waits there. When the ball comes out of the box, the defence comes out with it. Then he has to come out,
    // too, or he would be offside.
    if (stage.isBallOnItsWay()) {
        constexpr float kGoesOn = 2;      // metres
        constexpr float kOnsideBy = .5f;  // metres that he stays before the offside line
        constexpr float kFollows = .6f;   // how far the defence follows the ball, as a share of the ball's way
        float ahead = stage.ahead(to.team);
        float ballComesOut = std::max((stage.ball() - from).z * ahead, 0.f);  // metres
        float lineThen = stage.offsideLine(to.team) * ahead - kFollows * ballComesOut;
        at.z = std::min(at.z * ahead + kGoesOn, lineThen - kOnsideBy) * ahead;
        stage.letRun(to, at);
    }

    act({.move = pass.move,
        .actor = mHolder,
        .target = at,
        .result = arrives ? Result::SUCCESS : Result::FAILURE,
        .kick = pass.kick});

    ++tallies[to.team].passes;
    if (arrives) completePass(to);
    else losePass(to);
}

// The pass that is on its way gets to him, unless he is offside.
void Play::completePass(Who to) {
    if (isOffside(to)) return giveOffside(to);

    ++tallies[to.team].arrived;
    ++deedsOf(mHolder).passes;
    mArrived = true;

    // He meets the ball a little behind or before the place where he is now.
    mMeetsAt = stage.placeOf(to) + Vec3{0, 0, mDice.between(-.5f, 2) * stage.ahead(to.team)};
    mHolder = to;
}

// The ball never gets to him.
void Play::losePass(Who to) {
    Vec3 ball = flat(stage.ball());
    Vec3 at = stage.placeOf(to);
    bool isWide = std::abs(at.x) > kWing;
    Who rival = inTheWay(1 - to.team, ball, at);
    if (!rival) rival = stage.nearestFieldPlayer(1 - to.team, at);  // while the ball was played, everybody has moved on

    // A rival gets into its way, or it goes into touch, or a defender clears it: each as often as its weight says.
    constexpr float kInterceptWeight = 1;
    float touchWeight = isWide ? 8 : .4f;
    bool isThrown = stage.steps.back().restart == MTC_RESTART_THROWIN;
    if (isThrown) touchWeight = 0;  // a throw comes into the pitch, and not back over the touch line
    if (!mayStray(ball, at, besideThePitch(at))) touchWeight = 0;

    constexpr float kDangerous = 17;  // metres to the goal, within which a defender may just clear the ball
    float clearWeight = toGoal(to) < kDangerous ? 2 : 0;

    switch (mDice.pick({kInterceptWeight, touchWeight, clearWeight})) {
        case 0: return intercept(rival, towards(ball, at, stage.distance(rival, ball)));
        case 1: return leaveByTouchLine(at);
        default:
            mMeetsAt = at;
            mHolder = stage.nearestFieldPlayer(1 - to.team, at);
            return clear();
    }
}

// Of the men of this team who could get to a ball that the holder plays from `from` to `to`, the one who is nearest to its way. It is
// nobody when all stand behind the ball, or far aside.
Who Play::inTheWay(int team, Vec3 from, Vec3 to) const {
    // A keeper only plays balls that he has in his hands, or puts down for a goal kick. He has time to look, and plays them past
    // whoever is right before him.
    constexpr float kRightBeforeHim = 7;  // metres
    bool isKeepersBall = mHolder.slot == 0;

    Who best;
    float nearest = INFINITY;
    for (int slot = 0; slot < 11; ++slot) {
        Who who{team, slot};
        Vec3 at = stage.placeOf(who);
        float metres = stage.distance(who, flat(from));
        bool isPlayedPast = isKeepersBall && metres < kRightBeforeHim;
        if (!stage.plays(who) || !mayStray(from, to, at) || isPlayedPast) continue;

        Vec3 ballThen = towards(flat(from), to, metres);  // when it has come as far as he stands
        float aside = (at - ballThen).length();
        bool mayTouch = slot > 0 || inBox(1 - team, ballThen);  // a keeper would take it into his hands
        if (aside >= nearest || !mayTouch) continue;
        nearest = aside;
        best = who;
    }
    return best;
}

void Play::intercept(Who by, Vec3 at) {
    mMeetsAt = at;
    mTakesBall = true;
    mHolder = by;
    rate(by, .6f);
    ++deedsOf(by).ballsWon;

    // Every second time, a field player is first shown cutting out the pass. Otherwise his next move begins where he wins the ball,
    // and so does a keeper's, who takes it into his hands.
    if (by.slot > 0 && mDice.happens(.5f)) act({.move = Move::Cut, .actor = by, .target = stage.goalOf(1 - by.team)});
}

void Play::leaveByTouchLine(Vec3 at) {
    constexpr float kInside = 16.4f;  // metres from the middle, just before the touch line
    Vec3 throwIn{std::copysign(kInside, at.x), 0, std::clamp(at.z, -25.f, 25.f)};
    ballOut(MTC_OUTOFPLAY_TOUCHLINE, besideThePitch(at), {MTC_RESTART_THROWIN, 1 - mTouched.team, throwIn});
}

void Play::playThroughPass() {
    constexpr int kDefenders = 4;  // the places right after the keeper's: these men aren't caught offside
    Pass pass = {
        .near = 6, .far = 16, .forward = .2f, .move = Move::ThroughPass, .kick = Kick::PASS_GROUNDER_FAST, .arrives = .56f};
    Who to = receiver(pass);

    // The pass may come so late that the runner is offside, above all against a high line. The showcase has one offside at least.
    bool isOffsideDue = mKind == Kind::Showcase && tallies[0].offsides + tallies[1].offsides == 0;
    float chanceToBeLate = isOffsideDue ? 1 : .33f * mindsetFactor(1 - to.team, &Mindset::lineHeight);
    if (to.slot > kDefenders && mDice.happens(chanceToBeLate)) return passLate(to);

    // A high line leaves more room behind it.
    pass.arrives += .01f * mindsetPoints(1 - to.team, &Mindset::lineHeight);
    passTo(to, pass);
}

// The pass comes late: the passer first goes on with the ball, while `to` runs on. Unless he has stayed level with the defence all
// the same, he is offside by then. A passer who has come near to the goal meanwhile shoots, rather than pass to somebody further away
// from it.
void Play::passLate(Who to) {
    constexpr int kTouches = 3;   // of the passer, at the most
    constexpr float kRunsOn = 3;  // metres beyond the last defender
    float ahead = stage.ahead(to.team);

    control();  // before `to` starts his run: as long as the ball is on its way to the passer, the defence may come far out
    for (int touches = 0; touches < kTouches && !isOffside(to); ++touches) {
        stage.letRun(to, {stage.placeOf(to).x, 0, stage.backLine(1 - to.team) + kRunsOn * ahead});
        act({.move = Move::Dribble, .actor = mHolder, .target = stage.ball() + Vec3{0, 0, 1.5f * ahead}});
    }

    constexpr float kNear = 10;  // metres
    bool isNear = toGoal(mHolder) < kNear;
    if (isNear && toGoal(mHolder) < toGoal(to)) return shoot(Move::Shot, Kick::SHOOT_LINER_CURVE_SOMETIMES);

    act({.move = Move::ThroughPass, .actor = mHolder, .target = stage.placeOf(to), .kick = Kick::PASS_GROUNDER_FAST});
    ++tallies[to.team].passes;
    completePass(to);
}

// Whether he stands so far offside that it is seen. After a pass, everybody still is where he was when the ball was kicked.
bool Play::isOffside(Who who) const {
    constexpr float kSeen = .3f;  // metres beyond the line
    constexpr int kWithoutOffside[] = {MTC_RESTART_THROWIN, MTC_RESTART_GOALKICK, MTC_RESTART_CORNERKICK};
    float beyondLine = (stage.placeOf(who).z - stage.offsideLine(who.team)) * stage.ahead(who.team);
    return beyondLine > kSeen && !std::ranges::count(kWithoutOffside, stage.steps.back().restart);
}

void Play::giveOffside(Who who) {
    ++tallies[who.team].offsides;
    ++tallies[1 - who.team].freeKicks;

    Vec3 at = stage.placeOf(who);
    Step& whistled = out(MTC_OUTOFPLAY_OFFSIDE, at);
    whistled.fouler = who;  // an offside counts as a foul of the man who is offside
    mNext = {MTC_RESTART_FREEKICK, 1 - who.team, at};
    makeSubstitutions();
}

void Play::cross(float headerQuality) {
    float ahead = stage.ahead(mHolder.team);
    Vec3 beforeGoal{mDice.between(-3, 3), 0, 21.5f * ahead};
    Who to = stage.nearest(mHolder.team, beforeGoal, mHolder);
    Who rival = stage.nearestFieldPlayer(1 - mHolder.team, beforeGoal);
    bool arrives =
        mDice.happens(chance(.34f, strengthNow(mHolder, &Strength::technique), strengthNow(rival, &Strength::defence)));

    act({.move = Move::Cross,
        .actor = mHolder,
        .target = beforeGoal,
        .result = arrives ? Result::SUCCESS : Result::FAILURE,
        .kick = stage.ball().x * ahead < 0 ? Kick::PASS_LOBBING_CROSS_LEFT : Kick::PASS_LOBBING_CROSS_RIGHT});
    ++tallies[to.team].passes;
    if (arrives && isOffside(to)) return giveOffside(to);

    mMeetsAt = beforeGoal + Vec3{0, mDice.between(1, 2.4f), 0};

    // As in completePass(), but he goes to the ball, which doesn't come to where he stands.
    if (arrives) {
        ++tallies[to.team].arrived;
        ++deedsOf(mHolder).passes;
        mArrived = true;
        mHolder = to;
        return shoot(Move::Header, Kick::SHOOT_HEADING_NORMAL, headerQuality);
    }

    bool isCaught = mDice.happens(.3f);
    if (isCaught) return intercept(keeperOf(1 - to.team), {beforeGoal.x * .5f, 0, 24.5f * ahead});
    mHolder = rival;
    clear();
}

// Away from the own goal, to nobody in particular. With an opponent close to him, a defender near the goal line puts the ball
// behind it instead; from a corner kick he doesn't, or one corner would follow another.
void Play::clear() {
    constexpr float kNearGoalLine = 10, kClose = 6;  // metres
    constexpr float kIntoTouch = .27f;
    float ahead = stage.ahead(mHolder.team);
    Vec3 from = mMeetsAt.value();  // never empty: only a ball that is on its way is cleared
    float toGoalLine = std::abs(stage.goalOf(mHolder.team).z - from.z);
    bool isPressed = stage.distance(stage.nearest(1 - mHolder.team, from), from) < kClose;
    bool isFromCorner = stage.steps.back().restart == MTC_RESTART_CORNERKICK;
    mTakesBall = true;  // only a ball of the other team is cleared

    auto clearTo = [&](Vec3 to, Kick kick) { act({.move = Move::Clear, .actor = mHolder, .target = to, .kick = kick}); };

    if (toGoalLine < kNearGoalLine && isPressed && !isFromCorner) {
        Vec3 behind{std::copysign(mDice.between(4, 12), from.x), 0, -kOutsideZ * ahead};
        clearTo(behind, Kick::CLEAR_NORMAL);
        return leaveByGoalLine(behind);
    }

    if (mDice.happens(kIntoTouch)) {
        Vec3 touch{std::copysign(kOutsideX, from.x), 0, -12 * ahead};
        clearTo(touch, Kick::CLEAR_NORMAL);
        return leaveByTouchLine(touch);
    }

    Vec3 far{mDice.between(-14, 14), 0, mDice.between(-6, 6) * ahead};
    clearTo(far, Kick::CLEAR_TWO_BOUND);
    Who mine = stage.nearestFieldPlayer(mHolder.team, far);  // a keeper would catch it, far outside his box
    Who theirs = stage.nearestFieldPlayer(1 - mHolder.team, far);

    // The nearer one is the likelier to get it: somebody far away couldn't be there in time, and the ball would turn towards him.
    constexpr float kSurelyFirst = 5;  // metres: whoever is so much nearer always gets it
    float lead = stage.distance(theirs, far) - stage.distance(mine, far);
    bool isOurs = mDice.happens(.5f + .5f * lead / kSurelyFirst);
    mHolder = isOurs ? mine : theirs;
    mMeetsAt = far;
}

void Play::carry() {
    control();
    Who rival = stage.nearestFieldPlayer(1 - mHolder.team, stage.ball());
    if (canChallenge(rival) && mDice.happens(.85f)) return duel(rival);

    constexpr float kSprint = 4;  // metres
    Vec3 way{mDice.between(-1.5f, 1.5f), 0, mDice.between(2, 3.8f) * stage.ahead(mHolder.team)};
    Vec3 to = isPastDefence(mHolder) ? towards(stage.ball(), stage.goalOf(1 - mHolder.team), kSprint) : stage.ball() + way;
    act({.move = Move::Dribble, .actor = mHolder, .target = to}).dribbled = true;
}

// Whoever has only the keeper before him runs on, and shoots once he is near.
void Play::breakAway() {
    constexpr float kNear = 9;  // metres
    if (toGoal(mHolder) > kNear) carry();
    else shoot(Move::Shot, Kick::SHOOT_LINER_CURVE_SOMETIMES);
}

// Stops a ball that is still on its way to him, and turns towards the goal.
void Play::control() {
    if (stage.isBallOnItsWay()) act({.move = Move::Trap, .actor = mHolder, .target = stage.goalOf(1 - mHolder.team)});
}

// Whether the rival is near enough to foul him. Any fight for the ball begins with this question, since it may end as a foul.
bool Play::canChallenge(Who rival) const { return stage.fits({.move = Move::Foul, .actor = mHolder, .rival = rival}); }

void Play::duel(Who rival) {
    float attack = (strengthNow(mHolder, &Strength::technique) + strengthNow(mHolder, &Strength::speed)) / 2;
    float guard = (strengthNow(rival, &Strength::defence) + strengthNow(rival, &Strength::power)) / 2;
    bool wins = mDice.happens(chance(.52f, attack, guard + 2 * mindsetPoints(rival.team, &Mindset::pressing)));
    Act fight = {.move = Move::Duel, .actor = mHolder, .result = wins ? Result::SUCCESS : Result::FAILURE, .rival = rival};

    // Where no scene of a duel fits, the rival fouls him: canChallenge() has made sure that a foul does.
    float clumsiness = mKind == Kind::Showcase ? .34f : .16f;
    bool isFoul = !stage.fits(fight) || mDice.happens(clumsiness - strengthNow(rival, &Strength::mental) * .001f);
    if (isFoul) return foul(rival);

    Step& step = act(fight);
    step.dribbled = wins;
    rate(wins ? mHolder : rival, .8f);
    if (wins) {
        ++deedsOf(mHolder).dribbles;
        return;
    }

    // The step was noted with the loser as the last to touch the ball.
    ++deedsOf(rival).ballsWon;
    mHolder = rival;
    touch(rival);
    step.touched = mTouched;
}

// Whether it is a goal depends first on the place that he shoots from, and then on his strength and the keeper's.
void Play::shoot(Move move, Kick kick, float quality) {
    Who who = mHolder;
    Who keeper = keeperOf(1 - who.team);
    Vec3 goal = stage.goalOf(1 - who.team);
    float ahead = stage.ahead(who.team);
    Vec3 at = mMeetsAt.value_or(stage.ball());
    float metres = (Vec3{at.x, 0, at.z} - goal).length();
    float straight = std::abs(at.z - goal.z) / metres;  // 1 right before the goal, 0 beside it

    // How likely it is a goal: first between equals, then with the strength of both.
    constexpr float kLeast = .015f, kMost = .65f;
    constexpr float kAtGoal = .9f;  // the chance right before the goal, if there were no kMost
    constexpr float kFarther = 6;   // metres: from so much farther away, a shot is about a third as likely a goal
    float nearness = std::exp(-metres / kFarther);
    float goalChance = std::min(kMost, kAtGoal * nearness * straight * quality + kLeast);
    constexpr float kNerves = .2f;  // how much of a shot is mentality
    float shooting = strengthNow(who, move == Move::Header ? &Strength::power : &Strength::attack);
    float skill = std::lerp(shooting, strengthNow(who, &Strength::mental), kNerves);
    goalChance = chance(goalChance, skill, strengthNow(keeper, &Strength::defence));
    bool isGreat = goalChance > kGreatChance;

    // The goals of the showcase fall in this order: 1:0, 1:1, 2:1, 2:2.
    if (mKind == Kind::Showcase) {
        int own = tallies[who.team].goals;
        int theirs = tallies[1 - who.team].goals;
        bool equalizes = own < theirs;
        bool takesLead = own == theirs && who.team == 0 && own < 2;
        goalChance = equalizes || takesLead ? .4f : 0;
    }

    // Whoever is in the way blocks it, unless a free kick clears the wall.
    constexpr float kClearsTheWall = .6f;
    bool isInTheWay = canBlock(keeper.team, at) && (move != Move::FreeKick || !mDice.happens(kClearsTheWall));
    Fate fate = In;
    if (!mDice.happens(goalChance)) {
        Fate withoutKeeper = isInTheWay ? Blocked : Wide;
        fate = mDice.happens(.3f) ? Saved : withoutKeeper;

        // From right before the line nobody misses, since the ball couldn't rise above the bar.
        constexpr float kAtLine = 1.5f;  // metres
        bool isAtLine = std::abs(goal.z - at.z) < kAtLine;
        if (fate == Wide && isAtLine) fate = Saved;
    }

    // The keeper may come out to somebody who is alone before him. He is played round, or gets the ball. The showcase has to have
    // such a scene, so there he comes out to others as well.
    bool isOnTarget = fate == In || fate == Saved;
    bool mayComeOut = move == Move::Shot && metres < kComesOut && isOnTarget && (mKind == Kind::Showcase || isWayFree(who));
    if (mayComeOut && mDice.happens(.5f)) {
        if (fate == In) meetKeeper(Move::OneOnOne, Result::SUCCESS);
        else if (loseToKeeper()) return;
    }

    mShotAssist = passerTo(who);
    mShooter = who;
    ++tallies[who.team].shots;
    ++deedsOf(who).shots;

    float fromMiddle = fate == In ? mDice.between(1.4f, 2.4f) : mDice.between(0, 2.2f);  // metres; a goal goes near a post
    float height = mDice.between(.2f, stage.isBusy(keeper) ? .5f : 2);                   // low, when the keeper is on the ground
    Vec3 aim = goal + Vec3{fromMiddle * (mDice.happens(.5f) ? 1 : -1), height, kBehindLine * ahead};

    // `aim` lies behind the line. A ball from the side crosses the line `beside` metres away from there, and has to do so between
    // the posts. This leaves out the way that he may have run since, to meet the keeper.
    constexpr float kWithinPosts = 2;
    float beside = kBehindLine * (at.x - aim.x) / std::max(std::abs(goal.z - at.z), .5f);
    float crossing = std::clamp(aim.x + beside, -kWithinPosts, kWithinPosts);
    aim.x = crossing - beside;

    // From beside the goal, a ball that curves could come in so flat that it ends at the outside of the net.
    bool isFromBeside = std::abs(at.x) > std::abs(goal.z - at.z);
    if (isFromBeside && kick == Kick::SHOOT_LINER_CURVE_SOMETIMES) kick = Kick::SHOOT_LINER_NORMAL;

    if (move == Move::Shot && metres > kLongShot) move = Move::LongShot;

    act({.move = move, .actor = who, .target = goal, .result = shownAs(fate), .kick = kick});

    // On his way to the shot, he may have left behind whoever could have blocked it.
    if (fate == Blocked && !blockerOf(keeper.team, stage.ball())) fate = Saved;
    if (fate == In || fate == Saved) ++tallies[who.team].onTarget;
    if (fate == In) return score(aim);

    int shot = lastStep();
    bool hitsWood = fate == Wide && mDice.happens(.07f);
    if (fate == Saved) {
        saveShot(aim);
    } else if (fate == Blocked) {
        blockShot();
    } else if (hitsWood) {
        hitWood();
    } else {
        missGoal();
    }

    constexpr float kSave = 1;  // any save is better to watch than a miss
    float appeal = goalChance + (fate == Saved ? kSave : 0);
    noteAttempt(shot, who.team, isGreat || hitsWood ? Attempt::kMustSee : appeal);
}

// A shot that a defender or the keeper has to stop counts as a success of the shooter.
Result Play::shownAs(Fate fate) {
    if (fate == In) return Result::BIG_SUCCESS;
    return fate == Wide ? Result::FAILURE : Result::SUCCESS;
}

// Only the keeper stands in his way to the goal, though others may be as near to it.
bool Play::isWayFree(Who who) const {
    float ahead = stage.ahead(who.team);
    for (int i = 1; i < 11; ++i) {
        Who rival{1 - who.team, i};
        Vec3 way = (stage.placeOf(rival) - stage.placeOf(who)) * ahead;
        if (stage.plays(rival) && way.z > .5f && std::abs(way.x) < 1.5f) return false;
    }
    return true;
}

// The keeper comes out and the two run towards each other. None when they don't come together.
Step* Play::meetKeeper(Move move, Result result, Kick kick) {
    constexpr int kTouches = 2;    // of the holder, at the most
    constexpr float kRun = 2;      // metres that he runs with each touch
    constexpr float kMeet = 3.5f;  // metres from the end of his run to where the keeper runs meanwhile
    Who who = mHolder;
    Who keeper = keeperOf(1 - who.team);
    Vec3 goal = stage.goalOf(keeper.team);
    Act fight = {.move = move, .actor = who, .target = goal, .result = result, .kick = kick, .rival = keeper};
    control();
    for (int touches = 0; touches < kTouches && !stage.fits(fight); ++touches) {
        stage.letRun(keeper, towards(stage.ball(), goal, kRun + kMeet));
        act({.move = Move::Dribble, .actor = who, .target = towards(stage.ball(), goal, kRun)});
    }
    return stage.fits(fight) ? &act(fight) : nullptr;
}

// The keeper takes the ball off the holder's feet, or stops his shot there. False when the two don't meet.
bool Play::loseToKeeper() {
    Who who = mHolder;
    Who keeper = keeperOf(1 - who.team);

    bool shoots = mDice.happens(.5f);
    Who lastShooter = mShooter;
    Who lastShotAssist = mShotAssist;
    if (shoots) {  // noted already now, since the step names both
        mShooter = who;
        mShotAssist = passerTo(who);
    }

    // Against a keeper, BIG_FAILURE means that he punches a shot away, and FAILURE that he takes the ball.
    Step* step = shoots ? meetKeeper(Move::CloseShot, Result::BIG_FAILURE, Kick::GK_PUNCHING_SLOW_HIGH_BALL)
                        : meetKeeper(Move::OneOnOne, Result::FAILURE);

    if (!step) {
        mShooter = lastShooter;
        mShotAssist = lastShotAssist;
        return false;
    }

    int duel = lastStep();

    // The step was noted with the attacker as the last to touch the ball.
    touch(keeper);
    step->touched = mTouched;
    rate(keeper, kForSave);
    mHolder = keeper;

    if (shoots) {
        ++tallies[who.team].shots;
        ++tallies[who.team].onTarget;
        ++deedsOf(who).shots;
        ++deedsOf(keeper).saves;
        bounceOff(flat(stage.ball()) + Vec3{mDice.between(-6, 6), 0, 2 * stage.ahead(keeper.team)}, kCornerOffCloseShot);
    }

    noteAttempt(duel, who.team);
    return true;
}

// The shot goes past a post. From close by it goes over the bar, since a ball that misses the post would fly far aside of where he
// shoots. If it misses by little, the keeper dives for it.
void Play::missGoal() {
    // Metres from the middle of the goal, whose posts stand at 2.7.
    constexpr float kBesidePost = 3.1f, kFarBeside = 7;
    constexpr float kWorthADive = 3.7f;
    constexpr float kInCorner = 1.2f, kWithinPosts = 2.2f;

    constexpr float kAboveBar = 2.9f, kHighAboveBar = 3.3f;  // metres above the ground
    constexpr float kAsidePerMetre = .45f;                   // how far beside the middle it may go, for each metre from there
    Vec3 goal = stage.goalOf(1 - mTouched.team);
    Vec3 from = flat(stage.ball()) - goal;
    float furthest = std::min(kFarBeside, kAsidePerMetre * from.length());
    bool goesOver = furthest <= kBesidePost;

    // From a sharp angle it goes past the near post: on its way past the far one, it could cross the line between the two. Over the
    // bar it passes above the near corner: on its way to the far one, it could fly right over the keeper, who would dive aside of it.
    bool isSharp = std::abs(from.x) > std::abs(from.z);
    bool goesRight = isSharp || goesOver ? from.x > 0 : mDice.happens(.5f);
    float side = goesRight ? 1 : -1;

    float aside = goesOver ? mDice.between(kInCorner, kWithinPosts) : mDice.between(kBesidePost, furthest);
    float height = goesOver ? mDice.between(kAboveBar, kHighAboveBar) : mDice.between(.2f, 3);
    Vec3 at{aside * side, height, goal.z};

    // From beside the goal, the ball passes between the keeper and his goal line, where he has no room for a dive. A ball over the bar,
    // which ends nearer to the middle, does so even from less far beside.
    float mostBeside = goesOver ? 1 : 1.5f;  // metres from the middle, for each metre before the line
    bool hasRoom = std::abs(from.x) <= mostBeside * std::abs(from.z);
    if (aside < kWorthADive && hasRoom) dive(keeperOf(1 - mTouched.team), at);
    leaveByGoalLine(at);
}

// The shot comes off a post or the bar, and goes out or back into play.
void Play::hitWood() {
    constexpr float kPost = Pitch::PALVO_GOAL_MOUTH_X, kBar = Pitch::PALVO_GOAL_MOUTH_Y;

    Who keeper = keeperOf(1 - mTouched.team);
    float ahead = stage.ahead(mTouched.team);
    float front = (Pitch::PALVO_PITCH_Z - Pitch::kBallRadius - Pitch::kPostRadius) * ahead;
    float edge = mDice.happens(.5f) ? 1 : -1;
    bool isBar = mDice.happens(.3f);
    bool goesOut = mDice.happens(.4f);

    // A ball that is to go out hits the post or the bar a little further outside.
    Vec3 wood = isBar ? Vec3{mDice.between(0, 2.2f) * edge, kBar + (goesOut ? .08f : 0), front}
                      : Vec3{(kPost + (goesOut ? .08f : 0)) * edge, mDice.between(.2f, 2), front};

    dive(keeper, wood);
    note(stage.rebound(wood));
    if (goesOut) {
        Vec3 overTheBar{wood.x, 2.9f, kOutsideZ * ahead};
        if (isBar) return leaveByGoalLine(overTheBar);
        return leaveByGoalLine({mDice.between(4, 9) * edge, 0, kOutsideZ * ahead});
    }

    mMeetsAt = {wood.x + mDice.between(-1, 5) * edge, 0, front - mDice.between(4, 9) * ahead};
    mHolder = stage.nearestFieldPlayer(mDice.happens(.7f) ? keeper.team : mTouched.team, *mMeetsAt);
    if (mHolder.team == keeper.team && mDice.happens(.5f)) clear();
}

// Where a shot at `aim` passes the keeper.
Vec3 Play::whereItPasses(Who keeper, Vec3 aim) const {
    constexpr float kOffHisLine = .4f;
    Vec3 from = stage.ball();
    Vec3 way = aim - from;
    float z = stage.placeOf(keeper).z + kOffHisLine * stage.ahead(keeper.team);
    float share = std::clamp((z - from.z) / way.z, .3f, .9f);  // of the way; never near its ends, wherever the keeper stands
    Vec3 at = from + way * share;
    return {at.x, aim.y, at.z};
}

// He goes for a ball that he won't reach: it passes above him when he stays low, and below him when he flies. A ball as high as the bar
// passes above him even then. If he is still on the ground, he stays there.
void Play::dive(Who keeper, Vec3 aim) {
    if (stage.isBusy(keeper)) return;

    // At a penalty he has to guess the corner, and is wrong every second time.
    bool isPenalty = stage.steps.back().restart == MTC_RESTART_PENALTYKICK;
    if (isPenalty && mDice.happens(.5f)) aim.x = -aim.x;

    Vec3 at = whereItPasses(keeper, aim);
    bool staysLow = aim.y > 1.1f && aim.y < Pitch::PALVO_GOAL_MOUTH_Y;
    at.y = staysLow ? .4f : 1.7f;
    // Without Play::act(), after which the keeper would count as the last to touch the ball.
    note(stage.act({.move = Move::Save, .actor = keeper, .target = stage.ball(), .result = Result::BIG_FAILURE, .meetsAt = at}));
}

void Play::score(Vec3 at) {
    int team = mTouched.team;
    int shot = lastStep();
    dive(keeperOf(1 - team), at);
    ++tallies[team].goals;
    out(team == 0 ? MTC_OUTOFPLAY_GOAL_HOME : MTC_OUTOFPLAY_GOAL_AWAY, at);

    log(Event::Goal, team, playerOf(mTouched));
    noteAttempt(shot, team);
    rate(mTouched, 10);
    ++deedsOf(mTouched).goals;
    if (mAssist) {
        rate(mAssist, 6);
        ++deedsOf(mAssist).assists;
        events.back().assist = playerOf(mAssist);
    }
    rate(keeperOf(1 - team), -3);
    for (Who defender : defendersOf(1 - team)) rate(defender, -2);

    mNext = {MTC_RESTART_KICKOFF, 1 - team, {}};
    makeSubstitutions();
}

void Play::saveShot(Vec3 aim) {
    Who keeper = keeperOf(1 - mTouched.team);
    Vec3 at = whereItPasses(keeper, aim);
    mMeetsAt = at;
    bool holds = mDice.happens(.5f);

    rate(keeper, kForSave);
    ++deedsOf(keeper).saves;
    riskInjury(keeper);

    if (holds) {
        act({.move = Move::Save, .actor = keeper, .target = stage.ball(), .result = Result::BIG_SUCCESS});
        mHolder = keeper;
        return;
    }

    // He punches it away to the side.
    act({.move = Move::Save, .actor = keeper, .target = stage.ball(), .kick = Kick::GK_PUNCHING_HIGH_BALL});
    bounceOff({at.x < 0 ? -5.f : 5.f, 0, -21 * stage.ahead(keeper.team)}, kCornerOffPunch);
}

// The man nearest to the middle of a shot's way. It is nobody when all are behind the ball.
Who Play::blockerOf(int team, Vec3 shot) const {
    Who best;
    Vec3 middle = whereBlocked(team, shot);
    for (int slot = 1; slot < 11; ++slot) {
        Who who{team, slot};
        bool isBehindBall = (stage.placeOf(who).z - shot.z) * stage.ahead(team) > 0;
        if (!stage.plays(who) || isBehindBall) continue;
        if (!best || stage.distance(who, middle) < stage.distance(best, middle)) best = who;
    }
    return best;
}

// A defender is near enough to get into the way of a shot.
bool Play::canBlock(int team, Vec3 from) const {
    constexpr float kReach = 3;  // metres
    Who by = blockerOf(team, from);
    return by && stage.distance(by, whereBlocked(team, from)) < kReach;
}

void Play::blockShot() {
    int team = 1 - mTouched.team;
    Vec3 at = whereBlocked(team, stage.ball());
    at.y = mDice.between(.2f, 1.6f);
    mMeetsAt = at;
    Who by = blockerOf(team, stage.ball());
    mTakesBall = true;
    ++deedsOf(by).ballsWon;
    act({.move = Move::Block, .actor = by, .target = stage.ball(), .kick = Kick::DF_BLOCK});
    bounceOff(flat(at) + Vec3{mDice.between(-6, 6), 0, 4 * stage.ahead(team)}, kCornerOffBlock);
}

// The ball comes off a defender or the keeper. It goes out for a corner, or to `at`, where the nearest man of
// one of the teams gets it.
void Play::bounceOff(Vec3 at, float cornerChance) {
    int team = mTouched.team;
    if (mDice.happens(cornerChance))
        return leaveByGoalLine({(at.x < 0 ? -1 : 1) * mDice.between(4, 9), 0, -kOutsideZ * stage.ahead(team)});
    mMeetsAt = at;
    mHolder = stage.nearestFieldPlayer(mDice.happens(.7f) ? team : 1 - team, at);
    if (mHolder.team == team && mDice.happens(.5f)) clear();
}

}  // namespace sandbox::matches
