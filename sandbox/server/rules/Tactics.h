#pragma once

#include "api/Career.h"
#include "sandbox/matches/Match.h"

namespace Palvo::HttpRequest {
struct SSvPosition;
}

// What a deck brings to a match besides its players' strength.
namespace sandbox {

class Master;

// Where an eleven with this formation stands in a match: a manager may want his strikers deeper than the line-up has them.
Array<Ref<Palvo::HttpRequest::SSvPosition>> placesInMatch(const Master& master, const Palvo::HttpRequest::SSvTeamDeckData& deck,
    int formation, const Array<Ref<Palvo::HttpRequest::SSvPosition>>& places);
// Gives a side its game plans, kickers, key players, formation combo, and the abilities that count. `cards` are by place.
void addTactics(matches::Side& side, const Master& master, const Palvo::HttpRequest::SSvTeamDeckData& deck,
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards);
// Lets the abilities of a side's players raise their team-mates or weaken the rival. The radar charts of the teams don't show it.
void useAbilities(const Master& master, matches::Side& side, matches::Side& rival);

}  // namespace sandbox
