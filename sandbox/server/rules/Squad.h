#pragma once

#include "engine/Array.h"
#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest

namespace sandbox {

class Master;
struct Account;

constexpr int kSquad = 40;

// Forty players, and decks of the best of them. Another squad has other names, and nobody from abroad.
void signSquad(Account& account, const Master& master, int squad = 0);
String nameIn(int squad, int player);
// Every player gets better, or worse, in everything.
void strengthen(Account& account, const Master& master, int points);

// Brings the graph, score and grade of a player, or of a deck, in line with his parameters.
void evaluate(Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);
void evaluate(Palvo::HttpRequest::SSvTeamDeckData& deck, const Account& account, const Master& master);

}  // namespace sandbox
