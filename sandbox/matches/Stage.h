#pragma once

#include "sandbox/matches/Casting.h"
#include "sandbox/matches/Formation.h"

#include <optional>

namespace sandbox::matches {

// What somebody does with the ball, in one scene.
struct Act {
    Move move;
    Who actor;
    Vec3 towards;  // where the ball is to go
    Result result = Result::SUCCESS;
    Kick kick = Kick::INVALID;                   // how the ball leaves him
    Who rival;                                   // the player who fights him for the ball
    Vec3 from = kWhereHeIs;                      // where he meets a ball that is on its way; y is the height, 0 if any will do
    static constexpr Vec3 kWhereHeIs{0, -1, 0};  // below the ground, where he can't want it
};

// Gives each act its time and place, and lets everybody else walk meanwhile. Places are in metres from the centre spot: x goes to
// the touch lines, at 16.5, and z to the goal lines, at 26.5. Slot 0 is the keeper. Where all 22 are counted through, i / 11 is
// the team and i % 11 the slot.
class Stage {
public:
    Stage(const Formation& home, const Formation& away);

    void setFormation(int team, const Formation& formation) { mFormations[team] = &formation; }
    void startPhase(int phase);
    // Everybody takes his place; the next act is the restart. `taker` stands at the ball.
    void restart(MTC_RESTART_ID kind, Who taker, Vec3 ball);
    // What the actor has to do before this act, if anything: stop the ball, or turn with it.
    std::optional<Act> leadIn(const Act& act) const;
    bool fits(const Act& act) const { return cast(wishOf(act)).fits; }  // a scene can show it as things stand
    Step& act(const Act& act);
    // The ball flies, or rests, until play stops at `to`.
    Step& out(MTC_OUTOFPLAY_ID kind, Vec3 to);
    // The ball flies on against a post or the bar, and comes back.
    Step& rebound(Vec3 from);

    int phase() const { return mPhase; }
    float clock() const { return mClock; }
    Vec3 ball() const { return mBall; }
    bool isFlying() const { return mBallIs == BallIs::Arriving; }
    Vec3 placeOf(Who who) const { return man(who).place.at; }
    bool plays(Who who) const { return !mGone[who.team][who.slot]; }
    bool isBusy(Who who) const { return man(who).busy > 0; }
    void sendOff(Who who) { mGone[who.team][who.slot] = true; }
    void setLineHeight(int team, float metres) { mLineHeights[team] = metres; }  // how much further forward it defends
    // 1 when the team attacks towards +z in this phase, else -1. A place times this is the place as the team sees it, and back.
    float ahead(int team) const { return (team == 0) == (mPhase % 2 == 0) ? 1 : -1; }
    // The goal that this team defends.
    Vec3 goalOf(int team) const { return {0, 0, -26.5f * ahead(team)}; }
    // The man nearest to that place, of those who still play. `except` may be nobody.
    Who nearest(int team, Vec3 to, Who except = {}) const;
    Who nearestFieldPlayer(int team, Vec3 to) const { return nearest(team, to, {team, 0}); }
    bool isFree(Vec3 from, Vec3 to) const;  // whether nobody stands in the way
    Who foremost(int team) const;
    Who kicker(int team, int round) const;  // the kicker in a round of the shoot-out
    float distance(Who who, Vec3 to) const { return (placeOf(who) - to).length(); }
    // The line that a team's last but one man sets, as z.
    float lastLine(int team) const;
    // The z beyond which men of the attacking team are offside. It is never behind the ball or the halfway line.
    float offsideLine(int attacking) const;
    void letRun(Who who, Vec3 to);                           // he goes there until the ball is kicked
    void hold(Who who, Pose pose) { man(who).pose = pose; }  // gives him the pose as soon as he is free, where he is then

    Steps steps;
    int offence = 0;  // the team that has the ball

private:
    struct Man {
        Place place;
        Vec3 velocity;              // metres a frame, on average over his last way
        Vec3 lastPace;              // metres a frame, at the end of his last way
        float busy = 0;             // for how many frames a scene or a jump still has him
        Place placeAfter;           // where he is after these frames
        Pose pose = Pose::INVALID;  // the pose that he has yet to be told

        const Place& freePlace() const { return busy > 0 ? placeAfter : place; }  // from where he can do something new
    };
    Man& man(Who who) { return mMen[who.team][who.slot]; }
    const Man& man(Who who) const { return mMen[who.team][who.slot]; }

    Wish wishOf(const Act& act) const;
    Step& begin();
    void finish(Step& step);
    Appearance appear(Step& step, Who who, const Casting& casting, const Movement& movement);
    void walk(Step& step, Who who);
    Vec3 flightBeyond(Vec3 at, float time, float frames) const;
    float roomBetween(const Step& step, Who who, Who other) const;
    Vec3 keepingClear(const Step& step, Who who, Vec3 end) const;
    Vec3 lettingTheBallPass(const Step& step, Who who, Vec3 end) const;
    Order giveOrder(const Step& step, Who who);
    std::array<Order, 4> inHisOwnTime(const Step& step, Who who, Vec3 from, const Order& order);
    Vec3 spot(Who who, Vec3 ball) const;
    Vec3 stroll(Who who) const;
    bool isCornerInAir() const;
    bool waits(const Step& step, Who who) const;
    bool isWithKeeper(const Step& step) const;
    Vec3 destination(const Step& step, Who who) const;
    Vec3 outsideTheirBox(Who who, Vec3 place) const;
    Vec3 restartSpot(MTC_RESTART_ID kind, Who who, Vec3 ball) const;
    Vec3 keepAway(Vec3 place, Vec3 ball, float metres) const;
    void spreadOut(Who taker);
    void buildWall(Vec3 ball);
    void waitOnside();

    const Formation* mFormations[2];
    int mPhase = 0;
    float mClock = 0;
    Vec3 mBall;
    BallIs mBallIs = BallIs::Dead;
    Kick mKick = Kick::INVALID;  // the kick that has sent the ball on its way
    Vec3 mKickedFrom, mAim;      // where it was kicked, and where it is to go
    Who mKicker;
    float mKickClock = 0;  // when the ball was kicked
    float mFlown = 0;      // how many frames it has flown since
    MTC_RESTART_ID mRestart = MTC_RESTART_INVALID;
    Man mMen[2][11];
    bool mGone[2][11] = {};
    float mLineHeights[2] = {};
    Who mRunner;  // runs to mRunsTo, as letRun() has said
    Vec3 mRunsTo;
};

}  // namespace sandbox::matches
