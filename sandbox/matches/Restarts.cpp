// How play starts anew, and the shoot-out.
#include "matchcore/Pitch.h"
#include "sandbox/matches/Play.h"

#include <algorithm>
#include <cmath>

namespace sandbox::matches {

Who Play::takerOf(const Next& next) const {
    if (next.kind == MTC_RESTART_GOALKICK) return keeperOf(next.team);
    if (next.kind == MTC_RESTART_KICKOFF) return stage.foremost(next.team);
    if (next.kind == MTC_RESTART_THROWIN) return stage.nearest(next.team, next.ball, keeperOf(next.team));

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
    Who who = mHolder = takerOf(mNext);
    stage.restart(mNext.kind, who, mNext.ball);
    switch (mNext.kind) {
        case MTC_RESTART_KICKOFF: return passTo(receiver(3, 20, -.1f), Move::ShortPass, Kick::PASS_GROUNDER_NORMAL, .995f);
        case MTC_RESTART_THROWIN: return passTo(receiver(2, 9, .05f), Move::ThrowIn, Kick::THROWIN, .86f);
        case MTC_RESTART_CORNERKICK: return cross();
        case MTC_RESTART_GOALKICK: return keeperPass(Move::GoalKick, Move::GoalKick);
        case MTC_RESTART_PENALTYKICK: return penalty();
        default: return freeKick();
    }
}

void Play::keeperPass(Move near, Move far) {
    if (mDice.happens(.6f))
        passTo(receiver(4, 14, 0), near, near == Move::GoalKick ? Kick::PASS_GROUNDER_NORMAL : Kick::GK_THROW, .95f);
    else passTo(receiver(14, 34, .05f), far, Kick::PASS_LOBBING_NORMAL, .55f);
}

void Play::freeKick() {
    float metres = toGoal(mHolder);
    if (metres < 13 && mDice.happens(.6f)) return shoot(Move::FreeKick, Kick::SHOOT_LINER_CURVE_ALMOST, .9f);
    if (metres < 19) return cross();
    if (mDice.happens(.7f)) passTo(receiver(3, 10, .05f), Move::ShortPass, Kick::PASS_GROUNDER_NORMAL, .94f);
    else passTo(receiver(12, 26, .1f), Move::LongPass, Kick::PASS_LOBBING_NORMAL, .6f);
}

void Play::penalty() {
    Who who = mHolder;
    Who keeper = keeperOf(1 - who.team);
    Vec3 goal = stage.goalOf(1 - who.team);
    mShooter = who;
    mShotAssist = {};
    ++tallies[who.team].shots;
    ++deedsOf(who).shots;

    int fate =
        mDice.pick({.77f + (strengthNow(who, &Strength::attack) - strengthNow(keeper, &Strength::defence)) * .002f, .16f, .07f});
    act({.move = Move::Penalty,
        .actor = who,
        .towards = goal,
        .result = fate == 0   ? Result::BIG_SUCCESS
                  : fate == 1 ? Result::SUCCESS
                              : Result::FAILURE,
        .kick = Kick::SHOOT_LINER_NORMAL});

    Vec3 aim = goal + Vec3{mDice.between(1.3f, 2.3f) * (mDice.happens(.5f) ? 1 : -1), mDice.between(.2f, 1.8f),
                          .6f * stage.ahead(who.team)};
    if (fate < 2) ++tallies[who.team].onTarget;
    if (fate == 0) return score(aim);

    int shot = lastStep();
    if (fate == 1) saved(aim);
    else goalLine({aim.x < 0 ? -3.4f : 3.4f, 1, aim.z});
    noteNearMiss(shot, who.team);
}

// Five kicks each, as long as the other side can still catch up; then kick for kick.
void Play::shootOut() {
    auto decided = [this](int round, int team) {
        int left[2] = {5 - round - 1, 5 - round - (team == 1)};
        int lead = tallies[0].shootOut - tallies[1].shootOut;
        if (round >= 5) return team == 1 && lead != 0;
        return lead > left[1] || -lead > left[0];
    };
    for (int round = 0;; ++round)
        for (int team : {0, 1}) {
            shootOutKick(round, team);
            if (decided(round, team)) return;
        }
}

void Play::shootOutKick(int round, int team) {
    stage.startPhase(MTC_MATCH_PHASE_PKMATCH_HOME + team);
    Who who = stage.kicker(team, round);
    stage.restart(MTC_RESTART_PENALTYKICK, who, {0, 0, Pitch::PALVO_PENALTY_SPOT_Z});

    int fate = mDice.pick({.75f, .17f, .05f, .03f});
    bool scores = fate == PKMATCH_RESULT_TYPE_SUCCESS;
    Vec3 goal{0, 0, Pitch::PALVO_PITCH_Z};

    Step& kick = act({.move = Move::Penalty,
        .actor = who,
        .towards = goal,
        .result = scores ? Result::BIG_SUCCESS : Result::FAILURE,
        .kick = Kick::SHOOT_LINER_NORMAL});
    kick.kickRound = round;
    kick.kickOfRound = team;
    kick.kickResult = fate;
    tallies[team].shootOut += scores;

    constexpr float besides[] = {1.9f, 1.2f, 3.2f, 5};
    Vec3 at{besides[fate] * (mDice.happens(.5f) ? 1 : -1), .6f, fate == PKMATCH_RESULT_TYPE_STOP_BY_GK ? 25.8f : 27.1f};
    Who keeper = keeperOf(1 - team);

    constexpr Pose kRegrets[] = {Pose::PKMATCH_KICKER_FAILURE1, Pose::PKMATCH_KICKER_FAILURE2, Pose::PKMATCH_KICKER_FAILURE3,
        Pose::PKMATCH_KICKER_FAILURE4};
    stage.hold(who, scores ? Pose::PKMATCH_KICKER_SUCCESS : kRegrets[(round + team) % 4]);

    if (fate == PKMATCH_RESULT_TYPE_STOP_BY_GK) {
        note(stage.act(
            {.move = Move::Save, .actor = keeper, .towards = stage.ball(), .kick = Kick::GK_PUNCHING_HIGH_BALL, .from = at}));
        at = {4 * at.x, 0, 23};
    } else {
        dive(keeper, at);
        if (scores) stage.hold(keeper, Pose::PKMATCH_KEEPER_FAILURE);
    }

    out(scores ? MTC_OUTOFPLAY_PKMATCH_GOAL : MTC_OUTOFPLAY_PKMATCH_FAIL, at);
}

}  // namespace sandbox::matches
