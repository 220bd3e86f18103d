#pragma once

#include "sandbox/matches/Formation.h"
#include "sandbox/matches/Step.h"

namespace sandbox::matches {

// How things stand between two steps: who plays and who attacks, and where everybody and the ball are. Places are in metres from
// the centre spot: x goes to the touch lines, at 16.5, and z to the goal lines, at 26.5. So the pitch is half as large as a real
// one, and so are all distances on it.
class Situation {
public:
    Situation(const Formation& home, const Formation& away) : mFormations{&home, &away} {}

    int phase() const { return mPhase; }
    float clock() const { return mClock; }
    int offence() const { return mOffence; }  // the team that has the ball
    Vec3 ball() const { return mBall; }
    bool plays(Who who) const { return !mGone[who]; }
    int sentOff(int team) const;  // how many of its men no longer play
    const PerMan<Place>& places() const { return mPlaces; }
    Vec3 placeOf(Who who) const { return mPlaces[who].at; }
    bool isCornerInAir() const { return mIsCornerInAir; }  // one has just been taken
    const Formation& formation(int team) const { return *mFormations[team]; }
    float lineHeight(int team) const { return mLineHeights[team]; }  // how many metres further forward than usual it defends

    // 1 when the team attacks towards +z in this phase, else -1. A place times this is the place as the team sees it, and back.
    // Teams change ends with each phase. A shoot-out has one for the kicks of each team, so that all go to the goal at +z.
    float ahead(int team) const { return (team == 0) == (mPhase % 2 == 0) ? 1 : -1; }
    // The goal that this team defends.
    Vec3 goalOf(int team) const { return {0, 0, -26.5f * ahead(team)}; }
    float distance(Who who, Vec3 to) const { return (placeOf(who) - to).length(); }
    // The man nearest to that place, of those who still play. `except` may be nobody.
    Who nearest(int team, Vec3 to, Who except = {}) const;
    Who nearestFieldPlayer(int team, Vec3 to) const { return nearest(team, to, {team, 0}); }
    Who foremost(int team) const { return fromTheFront(team).front(); }
    std::vector<Who> fromTheFront(int team) const;  // all who play but the keeper; strikers come first
    // The z of a team's last man but one. The last one is usually the keeper, so this is where its defence ends.
    float backLine(int team) const;
    // The z beyond which men of the attacking team are offside. It is never behind the ball or the halfway line.
    float offsideLine(int attacking) const;

protected:
    const Formation* mFormations[2];  // those of the line-ups, which outlive this
    float mLineHeights[2] = {};
    int mPhase = 0;
    float mClock = 0;
    int mOffence = 0;
    Vec3 mBall;
    bool mIsCornerInAir = false;
    PerMan<bool> mGone = {};  // sent off
    PerMan<Place> mPlaces;
};

}  // namespace sandbox::matches
