#pragma once

#include "engine/Array.h"

// Who is captain, takes the kicks or is a key man after players have changed places.
namespace Palvo::HttpRequest {
struct SSvTeamDeckData;

// Who has a player's tasks once the deck has these members, in the order of their places: himself, or whoever took the place that
// he has left as a starter. 0 is nobody.
int64_t HeirOf(int64_t uid, const SSvTeamDeckData& deck, const Array<int64_t>& members);
// Passes the tasks on to these members. The deck's own list of members stays, so that more can be passed on.
void PassTasksOn(SSvTeamDeckData& deck, const Array<int64_t>& members);

}  // namespace Palvo::HttpRequest
