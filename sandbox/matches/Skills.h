#pragma once

#include "sandbox/matches/Play.h"

namespace sandbox::matches {

// Chooses the moves in which a skill is seen: about eight a match, and the more a move matters, the likelier. Some skills open a
// chain. The next skill of the same team ends it, if it comes soon.
void castSkills(Play& play, const Lineup (&lineups)[2], Dice dice);

}  // namespace sandbox::matches
