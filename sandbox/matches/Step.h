#pragma once

#include "engine/Geometry.h"
#include "sandbox/matches/Playsets.h"

#include <vector>

namespace sandbox::matches {

// A player on the pitch.
struct Who {
    int team = -1;  // 0 is home, 1 is away; nobody when it is below 0
    int slot = -1;  // his place among the eleven; the keeper has 0
    explicit operator bool() const { return team >= 0; }
    bool operator==(const Who&) const = default;
};

// The home team first, and in each team the keeper.
inline constexpr std::array<Who, 22> kEverybody = [] {
    std::array<Who, 22> all;
    for (int i = 0; i < 22; ++i) all[size_t(i)] = {i / 11, i % 11};
    return all;
}();

// Something that each man has, by team and slot.
template <class T>
struct PerMan : std::array<std::array<T, 11>, 2> {
    using std::array<std::array<T, 11>, 2>::operator[];
    T& operator[](Who who) { return (*this)[size_t(who.team)][size_t(who.slot)]; }
    const T& operator[](Who who) const { return (*this)[size_t(who.team)][size_t(who.slot)]; }
};

constexpr bool isShootOut(int phase) { return phase >= MTC_MATCH_PHASE_PKMATCH_HOME; }

struct Place {
    Vec3 at;
    float facing = 0;  // radians; 0 is towards +z
};

// From when to when, and from where to where, somebody or the ball takes part in a scene. Frames count from the start of the step.
struct Span {
    float begins = 0, ends = 0;
    Place from, to;
};

// What a player is told to do while no scene has him.
struct Order {
    float begins = -1;  // frames since the step began; -1 when he is told nothing
    float frames = 0;   // how long he has for the way; 0 when he stays where he is
    Place to;
    Pose pose = Pose::INVALID;
    bool arrivesEarly = false;  // he gets there as soon as he can, and waits
};

// What he is told during one step: several things, since nobody changes his pace at once.
using Orders = std::array<Order, 4>;

// One move of a match. Records.h makes a record of the replay from it.
struct Step {
    int phase = 0;
    float clock = 0;  // how long the period has been played, in thirtieths of a second
    int score[2] = {};
    int offence = 0;  // the team with the ball

    int restart = -1;  // how play is taken up: an MTC_RESTART_ID, or -1
    int out = -1;      // why play stops: an MTC_OUTOFPLAY_ID, or -1
    Who fouler;
    FoulDegree degree = FoulDegree::INVALID;

    // Only in a shoot-out:
    int kickRound = -1;    // counts from 0
    int kickOfRound = -1;  // 0 is the home team's kick, 1 the other one
    int kickResult = -1;   // a PKMATCH_RESULT_TYPE

    int playset = -1;  // the move that is shown; -1 for none
    Result result = Result::INVALID;
    Aim aim = Aim::INVALID;
    Kick kick = Kick::INVALID;
    Who actor, rival;               // who makes the move, and who fights him for the ball
    int skill = 0, rivalSkill = 0;  // the skills that the actor and his rival use; 0 for none
    // Which of the skills that are shown here opens or ends a chain: 1 is the first one, 2 the second, 0 none. The actor's comes
    // before the rival's.
    int chained = 0;
    int chainedFrom = 0;        // the skill that has opened the chain which ends here; 0 for none
    bool wonByDefence = false;  // the defence won the ball here
    bool passArrived = false, dribbled = false;
    Who touched, assist;                  // who touched the ball last, and the team mate who did before him
    Who shooter, shotAssist;              // the same at the last shot
    float before = 0;                     // frames until the scene begins
    float scene = 0;                      // frames that the scene takes
    float time = 0;                       // frames that the whole step takes
    Place sceneAt[2];                     // where the scene lies on the pitch, at its start and at its end
    bool hasBall = false;                 // whether the ball takes part in the scene
    Span ballPart, actorPart, rivalPart;  // the parts of the two players may outlast the step

    Vec3 ballStart, ballEnd;
    BallIs ballIs = BallIs::Dead;  // at the end
    Vec3 kickedTo;                 // where a ball that is kicked goes then
    PerMan<Place> start, end;
    PerMan<Orders> orders;
    PerMan<int> stamina;

    // A step without a playset has the roles of a dribble, and no status.
    Role actorRole() const { return actorOf(kindOf(playset).family); }
    Role rivalRole() const { return rivalOf(kindOf(playset).family); }
    Status status() const { return playset < 0 ? Status::INVALID : kindOf(playset).status[int(result)]; }
};

using Steps = std::vector<Step>;

}  // namespace sandbox::matches
