#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvTeamDeckData;
}

namespace sandbox {

class Master;
struct Account;

// Forty players, and decks of the best of them.
void signSquad(Account& account, const Master& master);

// Brings the graph, score and grade of a player, or of a deck, in line with his parameters.
void evaluate(Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);
void evaluate(Palvo::HttpRequest::SSvTeamDeckData& deck, const Account& account, const Master& master);

}  // namespace sandbox
