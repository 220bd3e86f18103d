#pragma once

#include "api/Career.h"
#include "evaluation/Team.h"
#include "sandbox/matches/Match.h"

// How strong the players of a deck are in a match: what moves the radar of the line-up, and the clubhouse's equipment. The
// better their form, the later they tire.
namespace sandbox {

class Master;

Palvo::HttpRequest::EvaluationTables tablesOf(const Master& master);

// `cards` are those of `withPlacedCards`.
Palvo::HttpRequest::TeamView teamViewOf(const Palvo::HttpRequest::SSvTeamDeckData& deck,
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards, const Master& master);
std::vector<matches::Strength> strengthsOf(const Master& master, const Palvo::HttpRequest::SSvTeamDeckData& deck,
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& cards);

}  // namespace sandbox
