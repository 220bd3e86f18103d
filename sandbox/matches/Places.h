// Where people would like to be, and how soon. These functions only ask how things stand; how somebody gets there is in Man.h.
#pragma once

#include "sandbox/matches/Situation.h"

namespace sandbox::matches {

// Everybody in his place when play starts anew.
class AtRestart : public Situation {
public:
    // `before` has the ball where the taker finds it, and his team as the offence. Everybody still stands where play has stopped.
    AtRestart(const Situation& before, MTC_RESTART_ID kind, Who taker);
    bool isInWall(Who who) const { return mIsInWall[who]; }

private:
    Vec3 placeInFormation(Who who, bool attacks) const;
    Vec3 usualPlace(MTC_RESTART_ID kind, Who who) const;
    Vec3 placeAtPenalty(Who who) const;
    void buildWall();
    void waitOnside(Who who);
    Vec3 awayFromBall(MTC_RESTART_ID kind, Who who, Vec3 at) const;
    void spreadOut(MTC_RESTART_ID kind, Who taker);

    PerMan<bool> mIsInWall = {};
};

inline constexpr float kLeastRoom = 1;  // metres that any two keep from each other, when play starts anew and later

// Where somebody wants to go while others act.
struct Errand {
    // `Usual` and `Fast` are the faster, the further he has to go; `Fastest` always is as fast as he can run.
    enum Haste { Usual, Fast, Fastest };
    Vec3 to;
    Haste haste = Usual;
    bool stays = false;  // he doesn't move at all, not even to make room for others
};

// What he wants during this step, whose ball and scene are known already.
Errand errandOf(const Situation& now, const Step& step, Who who);
// Whether he stays as close to his team mates as a restart has put him. At all other times they make room for each other.
bool staysClose(const Situation& now, const Step& step, Who who);

}  // namespace sandbox::matches
