#pragma once

#include "engine/Geometry.h"

#include <array>

// Keeps the players from running through each other. A replay only has straight ways from one place to the next, so whoever
// is free is drawn a little beside his way while he passes somebody.
class Sidesteps {
public:
    static constexpr size_t kPlayers = 22;
    struct Player {
        Vec3 place;  // where he stands on the grass
        bool plays = false;
        bool yields = false;  // whether he may make way; not while a scene moves him
    };

    void update(const std::array<Player, kPlayers>& players, float seconds);  // negative seconds: time has jumped
    Vec3 of(size_t player) const { return mOffsets[player]; }

private:
    std::array<Vec3, kPlayers> mOffsets{}, mPlaces{};
};
