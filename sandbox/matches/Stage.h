#pragma once

#include "sandbox/matches/Casting.h"
#include "sandbox/matches/Man.h"

#include <optional>

namespace sandbox::matches {

// What somebody does with the ball, in one scene.
struct Act {
    Move move;
    Who actor;
    Vec3 target;  // where the ball is to go
    Result result = Result::SUCCESS;
    Kick kick = Kick::INVALID;  // how the ball leaves him
    Who rival;                  // the player who fights him for the ball
    // Where he meets a ball that is on its way to him, and how high; 0 if any height will do. If this is empty, he waits for it.
    std::optional<Vec3> meetsAt = {};
};

// Makes the steps of a match: gives each act its scene, its time and its place, and lets everybody else walk meanwhile.
// Places.h says where people want to be, and Man.h how they get there.
class Stage : public Situation {
public:
    Stage(const Formation& home, const Formation& away);

    void setFormation(int team, const Formation& formation) { mFormations[team] = &formation; }
    void setLineHeight(int team, float metres) { mLineHeights[team] = metres; }
    void setOffence(int team) { mOffence = team; }
    void sendOff(Who who) { mGone[who] = true; }
    void letRun(Who who, Vec3 to);                           // he goes there until the ball is kicked
    void hold(Who who, Pose pose) { mMen[who].hold(pose); }  // he takes this pose once he is free, and goes nowhere for it

    void startPhase(int phase);
    // Everybody takes his place; the next act is the restart. `taker` stands at the ball.
    void restart(MTC_RESTART_ID kind, Who taker, Vec3 ball);
    // What the actor has to do before this act, if anything: stop the ball, or turn with it.
    std::optional<Act> leadIn(const Act& act) const;
    bool fits(const Act& act) const { return cast(wishOf(act)).fits; }  // a scene can show it as things stand
    // These three add a step to `steps`. The reference is good until the next one is added.
    Step& act(const Act& act);
    // The ball flies, or rests, until play stops at `to`.
    Step& out(MTC_OUTOFPLAY_ID kind, Vec3 to);
    // The ball flies on against a post or the bar, and comes back.
    Step& rebound(Vec3 from);

    bool isBallOnItsWay() const { return mBallIs == BallIs::Arriving; }  // through the air or along the ground
    bool isBusy(Who who) const { return mMen[who].isBusy(); }

    Steps steps;

private:
    // The kick that has sent the ball on its way.
    struct LastKick {
        Kick kick = Kick::INVALID;
        Who by;
        Vec3 from;
        float clock = 0;
        float flown = 0;  // how many frames the ball has flown since
    };

    Wish wishOf(const Act& act) const;
    Step& begin();
    void finish(Step& step);
    Span appear(Step& step, Who who, const Casting& casting, const Movement& movement);
    Vec3 flightBeyond(Vec3 at, float framesToIt, float allFrames) const;

    BallIs mBallIs = BallIs::Dead;
    LastKick mLastKick;
    MTC_RESTART_ID mRestart = MTC_RESTART_INVALID;
    PerMan<Man> mMen;  // they know more than mPlaces: when each is free, and where
    Who mRunner;       // runs to mRunsTo, as letRun() has said
    Vec3 mRunsTo;
};

}  // namespace sandbox::matches
