#pragma once

#include "sandbox/matches/Formation.h"
#include "sandbox/matches/Step.h"

namespace sandbox::matches {

// What somebody does with the ball, in one scene.
struct Act {
    Move move;
    Who actor;
    Vec3 to;       // where he takes the ball
    Vec3 towards;  // where he looks at the end: where the ball is to go
    Result result = Result::SUCCESS;
    Kick kick = Kick::INVALID;  // how the ball leaves him
    Who rival;                  // who fights him for it
    Vec3 from = kWhereHeIs;     // where he wants to meet a ball that is on its way
    static constexpr Vec3 kWhereHeIs{0, -1, 0};
};

// Gives each act its time and place, and lets everybody else walk meanwhile.
class Stage {
public:
    Stage(const Formation& home, const Formation& away);

    void startPhase(int phase);
    // Everybody takes his place; the next act is the restart. `taker` stands at the ball.
    void restart(MTC_RESTART_ID kind, Who taker, Vec3 ball);
    Step& act(const Act& act);
    // The ball flies, or rests, until play stops at `to`.
    Step& out(MTC_OUTOFPLAY_ID kind, Vec3 to);

    int phase() const { return mPhase; }
    float clock() const { return mClock; }
    Vec3 ball() const { return mBall; }
    bool isFlying() const { return mKick != Kick::INVALID; }
    Vec3 placeOf(Who who) const { return mMen[who.team][who.slot].at; }
    bool plays(Who who) const { return !mGone[who.team][who.slot]; }
    void sendOff(Who who) { mGone[who.team][who.slot] = true; }
    // +1 when the team attacks towards +z in this phase.
    float ahead(int team) const { return (team == 0) == (mPhase % 2 == 0) ? 1 : -1; }
    Vec3 goalOf(int team) const { return {0, 0, -26.5f * ahead(team)}; }
    // Next to the ball, of those who play; `except` may be nobody.
    Who nearest(int team, Vec3 to, Who except = {}) const;
    Who foremost(int team) const;
    Who kicker(int team, int round) const;  // of a shoot-out
    float distance(Who who, Vec3 to) const { return (placeOf(who) - to).length(); }
    // The line that a team's last but one man sets, as z.
    float lastLine(int team) const;
    void send(Who who, Vec3 to) { mSent = who, mSentTo = to; }  // where he runs in the next act

    Steps steps;
    int offence = 0;  // the team that has the ball

private:
    Step& begin();
    void finish(Step& step);
    void walk(Step& step);
    Vec3 meet(Who who, Vec3 wish) const;
    void placeActor(Step& step, const Act& act, const Scene& scene);
    void placeRival(Step& step, const Scene& scene);
    Vec3 spot(Who who, Vec3 ball) const;
    Vec3 stroll(Who who) const;
    Vec3 goalIn(const Step& step, Who who) const;
    Vec3 restartSpot(MTC_RESTART_ID kind, Who who, Vec3 ball) const;
    Vec3 keepAway(Vec3 place, Vec3 ball) const;
    void buildWall(Vec3 ball);

    const Formation* mFormations[2];
    int mPhase = 0;
    float mClock = 0;
    Vec3 mBall;
    Kick mKick = Kick::INVALID;  // in flight since the last act
    MTC_RESTART_ID mRestart = MTC_RESTART_INVALID;
    Place mMen[2][11];
    Pose mPoses[2][11];
    bool mGone[2][11] = {};
    Who mSent;
    Vec3 mSentTo;
};

}  // namespace sandbox::matches
