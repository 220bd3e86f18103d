#pragma once

#include "sandbox/matches/Play.h"

namespace sandbox::matches {

// Lets some of the moves that came off be done with a skill that suits them: about eight a match, rather those that matter.
// A pass with a skill that opens chains makes his team's next skill a chain's end, if it comes soon.
void castSkills(Play& play, const Lineup (&lineups)[2], Dice dice);

}  // namespace sandbox::matches
