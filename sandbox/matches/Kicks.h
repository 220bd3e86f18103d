#pragma once

#include "sandbox/matches/Playsets.h"

namespace sandbox::matches {

// How the ball travels: the kick table's trajectory function, and metres a second.
struct KickRow {
    int last;      // kick types up to this one
    int function;  // 0 flies and arrives on time, 3 hops once and rolls
    float speed;
};

const KickRow& rowOf(Kick kick);
float flightOf(Kick kick, float metres);  // frames

}  // namespace sandbox::matches
