#pragma once

#include "api/Career.h"
#include "evaluation/Team.h"
#include "sandbox/matches/Match.h"

// How strong the players of a deck are in a match. Whatever moves the line-up's radar counts. So do some things that no radar
// shows: skills, a mastered play style, the clubhouse's equipment, and a player's form. When that is good, he also tires later.
namespace sandbox {

class Master;

Palvo::HttpRequest::EvaluationTables tablesOf(const Master& master);

// What the clubhouse's equipment adds to the player's parameter of this type. No radar shows it.
int gainFromClubhouse(const Palvo::HttpRequest::SSvPlayerDetail& card, int type);

// `cards` are all players of the deck in their order, the eleven first, as `withCoachedCards` gives them.
Palvo::HttpRequest::TeamView teamViewOf(const Palvo::HttpRequest::SSvTeamDeckData& deck,
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards, const Master& master);
std::vector<matches::Strength> strengthsOf(const Master& master, const Palvo::HttpRequest::SSvTeamDeckData& deck,
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards);

}  // namespace sandbox
