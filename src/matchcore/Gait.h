#pragma once

#include "engine/Geometry.h"

// How the clips of walking and running are laid out, for whoever makes them and whoever plays them. A clip is one cycle:
// the right foot lands at its start, the left one at its half.
struct Gait {
    float stance;  // the share of the cycle that each foot is down

    static constexpr float kFootTravel = .7f;  // metres that a foot goes back meanwhile, evenly
    static constexpr float kAirSeconds = .13f;
    static constexpr Vec3 kSole = {0, -.085f, .11f};  // the ball of the foot, as its bone sees it

    // The share of the cycle after a way and a time: by distance while a foot is down, by time in the air.
    float advance(float share, float metres, float seconds) const;
};

inline constexpr Gait kWalk = {.56f}, kRun = {.3f};
