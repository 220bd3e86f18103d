#pragma once

#include "matchcore/LogicTables.h"
#include "sandbox/matches/Playsets.h"

namespace sandbox::matches {

// How the ball travels after a kick.
struct KickRow {
    int last;                    // the row holds for all kick types up to this one
    MTC_KICK_FUNCTION function;  // whether it flies, hops along the ground or bounces twice
    float speed;                 // metres a second

    bool flies() const { return function == MTC_KICK_FUNCTION::HIGH_BALL; }
};

const KickRow& rowOf(Kick kick);
float flightOf(Kick kick, float metres);  // in frames
KickTypeData kickData(Kick kick);         // the row of this kick in the logic tables

}  // namespace sandbox::matches
