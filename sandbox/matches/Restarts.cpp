// How play starts anew, and the shoot-out.
#include "matchcore/Pitch.h"
#include "sandbox/matches/Play.h"

#include <algorithm>
#include <cmath>

namespace sandbox::matches {

namespace {

constexpr float kReachesTheBox = 19;  // metres to the goal; from further away, a free kick is only passed on

// Metres to whoever may get the pass, how much men further forward are sought, and how often it arrives between equals.
// clang-format off
constexpr Pass
    //             near  far  forward  move               kick                        arrives
    kKickOff       {3,   20,  -.1f,    Move::ShortPass,   Kick::PASS_GROUNDER_NORMAL, .995f},
    kThrowIn       {2,   9,   .05f,    Move::ThrowIn,     Kick::THROWIN,              .86f},
    kShortFreeKick {3,   10,  .05f,    Move::ShortPass,   Kick::PASS_GROUNDER_NORMAL, .94f},
    kLongFreeKick  {12,  26,  .1f,     Move::LongPass,    Kick::PASS_LOBBING_NORMAL,  .6f},
    kShortGoalKick {4,   14,  0,       Move::GoalKick,    Kick::PASS_GROUNDER_NORMAL, .95f},
    kLongGoalKick  {14,  34,  .05f,    Move::GoalKick,    Kick::PASS_LOBBING_NORMAL,  .55f},
    kKeepersThrow  {4,   14,  0,       Move::KeeperThrow, Kick::GK_THROW,             .95f},
    kKeepersKick   {14,  34,  .05f,    Move::KeeperKick,  Kick::PASS_LOBBING_NORMAL,  .55f};
// clang-format on

}  // namespace

Who Play::takerOf(const Next& next) const {
    if (next.kind == MTC_RESTART_GOALKICK) return keeperOf(next.team);
    if (next.kind == MTC_RESTART_KICKOFF) return stage.foremost(next.team);

    // Nobody runs across the pitch for a throw-in, or for a free kick that is only passed on.
    bool isFar = (next.ball - stage.goalOf(1 - next.team)).length() > kReachesTheBox;
    if (next.kind == MTC_RESTART_THROWIN || (next.kind == MTC_RESTART_FREEKICK && isFar))
        return stage.nearestFieldPlayer(next.team, next.ball);

    // Set pieces are for the one who was named, or else for the one who does them best.
    const Takers& takers = mLineups[next.team]->takers;
    int named = next.kind == MTC_RESTART_PENALTYKICK  ? takers.penalty
                : next.kind == MTC_RESTART_CORNERKICK ? takers.corner
                                                      : takers.freeKick;
    auto skill = next.kind == MTC_RESTART_PENALTYKICK ? &Strength::attack : &Strength::technique;

    Who best;
    for (int i = 1; i < 11; ++i) {
        Who who{next.team, i};
        if (stage.plays(who) && playerOf(who) == named) return who;
        if (stage.plays(who) && (!best || strengthOf(who).*skill > strengthOf(best).*skill)) best = who;
    }
    return best;
}

void Play::takeRestart() {
    constexpr float kMetresAPoint = .5f;
    for (int team : {0, 1}) stage.setLineHeight(team, kMetresAPoint * mindsetPoints(team, &Mindset::lineHeight));

    mHolder = takerOf(mNext);
    stage.restart(mNext.kind, mHolder, mNext.ball);

    constexpr float kCrowdedHeader = .39f;  // the quality of a header after a corner, for which everybody waits
    switch (mNext.kind) {
        case MTC_RESTART_KICKOFF: return pass(kKickOff);
        case MTC_RESTART_THROWIN: return pass(kThrowIn);
        case MTC_RESTART_CORNERKICK: return cross(kCrowdedHeader);
        case MTC_RESTART_GOALKICK: return pass(mDice.happens(kPlaysShort) ? kShortGoalKick : kLongGoalKick);
        case MTC_RESTART_PENALTYKICK: return penalty();
        default: return freeKick();
    }
}

void Play::keeperPass() { pass(mDice.happens(kPlaysShort) ? kKeepersThrow : kKeepersKick); }

void Play::freeKick() {
    constexpr float kReachesTheGoal = 13;  // metres
    constexpr float kOverTheWall = .9f;    // the quality of the shot, against one from open play
    float metres = toGoal(mHolder);
    if (metres < kReachesTheGoal && mDice.happens(.6f))
        return shoot(Move::FreeKick, Kick::SHOOT_LINER_CURVE_ALMOST, kOverTheWall);
    if (metres < kReachesTheBox) return cross();
    pass(mDice.happens(.7f) ? kShortFreeKick : kLongFreeKick);
}

void Play::penalty() {
    Who who = mHolder;
    Who keeper = keeperOf(1 - who.team);
    Vec3 goal = stage.goalOf(1 - who.team);
    mShooter = who;
    mShotAssist = {};
    ++tallies[who.team].shots;
    ++deedsOf(who).shots;

    float lead = strengthNow(who, &Strength::attack) - strengthNow(keeper, &Strength::defence);
    constexpr Fate kFates[] = {In, Saved, Wide};
    Fate fate = kFates[mDice.pick({.77f + .002f * lead, .16f, .07f})];
    act({.move = Move::Penalty, .actor = who, .target = goal, .result = shownAs(fate), .kick = Kick::SHOOT_LINER_NORMAL});

    constexpr float kBehindLine = .6f;  // metres
    float fromMiddle = mDice.between(1.3f, 2.3f);
    float side = mDice.happens(.5f) ? 1 : -1;
    float height = mDice.between(.2f, 1.8f);
    Vec3 aim = goal + Vec3{fromMiddle * side, height, kBehindLine * stage.ahead(who.team)};
    if (fate != Wide) ++tallies[who.team].onTarget;
    if (fate == In) return score(aim);

    int shot = lastStep();
    if (fate == Saved) {
        saveShot(aim);
    } else {
        constexpr float kBesidePost = 3.4f;  // metres from the middle of the goal, whose posts stand at 2.7
        dive(keeper, aim);
        leaveByGoalLine({aim.x < 0 ? -kBesidePost : kBesidePost, 1, aim.z});
    }
    noteAttempt(shot, who.team);
}

// Five kicks each, or fewer if one side can't catch up any more. Then kick for kick.
void Play::shootOut() {
    constexpr int kKicksEach = 5, kHome = 0, kAway = 1;
    int kicks[2] = {};
    int firstKick = lastStep() + 1;

    auto isDecided = [&] {
        int home = tallies[kHome].shootOut;
        int away = tallies[kAway].shootOut;
        int rounds = std::max(kKicksEach, kicks[kHome]);  // the home team begins each round
        return home > away + (rounds - kicks[kAway]) || away > home + (rounds - kicks[kHome]);
    };

    for (int round = 0;; ++round)
        for (int team : {kHome, kAway}) {
            shootOutKick(round, team);
            ++kicks[team];
            // All kicks are one attempt, so that the highlights show them all. It is announced in the colours of the home team.
            if (isDecided()) return noteAttempt(firstKick, kHome);
        }
}

void Play::shootOutKick(int round, int team) {
    // Teams change ends with each phase, so both shoot at the same goal.
    stage.startPhase(MTC_MATCH_PHASE_PKMATCH_HOME + team);
    std::vector<Who> kickers = stage.fromTheFront(team);  // all but the keeper, in turn
    Who who = kickers[size_t(round) % kickers.size()];
    stage.restart(MTC_RESTART_PENALTYKICK, who, {0, 0, Pitch::PALVO_PENALTY_SPOT_Z});

    constexpr float kBehindLine = Pitch::PALVO_PITCH_Z + .6f, kKeepersLine = Pitch::PALVO_PITCH_Z - .7f;
    struct Ending {
        PKMATCH_RESULT_TYPE result;
        float beside, z;  // metres: where the ball ends up, or where the keeper reaches it
    };
    constexpr Ending kEndings[] = {
        {PKMATCH_RESULT_TYPE_SUCCESS, 1.9f, kBehindLine},
        {PKMATCH_RESULT_TYPE_STOP_BY_GK, 1.2f, kKeepersLine},
        {PKMATCH_RESULT_TYPE_OFF_GOAL_NEAR, 3.2f, kBehindLine},
        {PKMATCH_RESULT_TYPE_OFF_GOAL_FAR, 5, kBehindLine},
    };

    const Ending& ending = kEndings[mDice.pick({.75f, .17f, .05f, .03f})];
    bool scores = ending.result == PKMATCH_RESULT_TYPE_SUCCESS;
    Vec3 goal{0, 0, Pitch::PALVO_PITCH_Z};

    Step& kick = act({.move = Move::Penalty,
        .actor = who,
        .target = goal,
        .result = scores ? Result::BIG_SUCCESS : Result::FAILURE,
        .kick = Kick::SHOOT_LINER_NORMAL});
    kick.kickRound = round;
    kick.kickOfRound = team;
    kick.kickResult = ending.result;
    tallies[team].shootOut += scores;

    Vec3 at{ending.beside * (mDice.happens(.5f) ? 1 : -1), .6f, ending.z};
    Who keeper = keeperOf(1 - team);

    constexpr Pose kRegrets[] = {Pose::PKMATCH_KICKER_FAILURE1, Pose::PKMATCH_KICKER_FAILURE2, Pose::PKMATCH_KICKER_FAILURE3,
        Pose::PKMATCH_KICKER_FAILURE4};
    stage.hold(who, scores ? Pose::PKMATCH_KICKER_SUCCESS : kRegrets[(round + team) % 4]);

    if (ending.result == PKMATCH_RESULT_TYPE_STOP_BY_GK) {
        // Play::act() would count the keeper as the last to have touched the ball. That has to stay the kicker.
        note(stage.act(
            {.move = Move::Save, .actor = keeper, .target = stage.ball(), .kick = Kick::GK_PUNCHING_HIGH_BALL, .meetsAt = at}));
        at = {4 * at.x, 0, Pitch::PALVO_GOAL_AREA_Z};  // he punches it away to the side
    } else {
        dive(keeper, at);
        if (scores) stage.hold(keeper, Pose::PKMATCH_KEEPER_FAILURE);
    }

    out(scores ? MTC_OUTOFPLAY_PKMATCH_GOAL : MTC_OUTOFPLAY_PKMATCH_FAIL, at);
}

}  // namespace sandbox::matches
