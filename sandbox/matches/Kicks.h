#pragma once

#include "matchcore/LogicTables.h"
#include "sandbox/matches/Playsets.h"

namespace sandbox::matches {

// How the ball travels: the kick table's trajectory function, and metres a second.
struct KickRow {
    int last;      // the row holds for all kick types up to this one
    int function;  // 0: flies and arrives on time, 2: bounces twice, 3: hops once and rolls
    float speed;

    bool flies() const { return function == 0; }
};

const KickRow& rowOf(Kick kick);
float flightOf(Kick kick, float metres);  // in frames
KickTypeData kickData(Kick kick);         // the row of this kick in the logic tables

}  // namespace sandbox::matches
