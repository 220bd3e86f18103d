#pragma once

#include "api/Career.h"
#include "sandbox/matches/Match.h"

// What a deck brings to a match besides its players' strength.
namespace sandbox {

class Master;

std::vector<matches::Skill> skillsOf(const Master& master, const Palvo::HttpRequest::SSvPlayerDetail& player);
// Its game plans, kickers, key players, formation combo, and the abilities that count.
void addTactics(matches::Side& side, const Master& master, const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck);

}  // namespace sandbox
