#pragma once

#include "engine/Geometry.h"

// How the clips of walking and running are laid out, for whoever makes them and whoever plays them. A clip is one cycle:
// the right foot lands at its start, the left one at its half.
struct Gait {
    float stance;  // for which share of the cycle each foot is on the ground

    static constexpr float kFootTravel = .7f;         // metres that a foot goes back, evenly, while it is on the ground
    static constexpr float kAirSeconds = .13f;        // between two steps of a run, when no foot is on the ground
    static constexpr Vec3 kSole = {0, -.085f, .11f};  // the ball of the foot, as its bone sees it

    // Where in its cycle the clip is after so many metres and seconds. While a foot is on the ground, the metres count; in the
    // air, the seconds.
    float advance(float share, float metres, float seconds) const;
};

inline constexpr Gait kWalk = {.56f}, kRun = {.3f};
