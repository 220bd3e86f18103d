#pragma once

#include "api/Event.h"

// The league ranking: the user's best season of the week in each league. Once he has opened this event,
// it is also shown after each league match.
namespace sandbox {

class World;

// The user takes part from now on. Fills the menu of the leagues.
void joinLeagueRanking(World& world, Palvo::HttpRequest::Event::EventLeagueRankingMenuResponse& menu);
// Returns false when the id is that of another event.
bool showLeagueRanking(World& world, int eventId, Palvo::HttpRequest::Event::EventResultViewResponse& reply);

}  // namespace sandbox
