// Where people would like to be. These functions only ask how things stand; how somebody gets to his place is in Man.h.
#pragma once

#include "sandbox/matches/Situation.h"

namespace sandbox::matches {

// Everybody in his place when play starts anew: the situation that follows from the one before.
class AtRestart : public Situation {
public:
    AtRestart(const Situation& before, MTC_RESTART_ID kind, Who taker);
    bool isInWall(Who who) const { return mIsInWall[who]; }

private:
    Vec3 placeInFormation(Who who, bool attacks) const;
    Vec3 usualPlace(MTC_RESTART_ID kind, Who who) const;
    Vec3 placeAtPenalty(Who who) const;
    void buildWall();
    void waitOnside();
    void spreadOut(Who taker);

    PerMan<bool> mIsInWall = {};
};

// Where he goes during a step of which everything is known but where people go.
Vec3 placeAfter(const Situation& now, const Step& step, Who who);
// Whether he is among many who stand close together, as before a corner.
bool isCrowded(const Situation& now, const Step& step, Who who);

}  // namespace sandbox::matches
