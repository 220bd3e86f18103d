#pragma once

#include "sandbox/server/rules/Decks.h"

namespace Palvo::HttpRequest {
struct SSvTeamDeckData;
namespace Team {
struct TeamOrderAutoSetRequest;
struct TeamTopResponse;
}  // namespace Team
}  // namespace Palvo::HttpRequest

// Line-ups: those that the user sends, those that the server picks, and the guides of their screen.
namespace sandbox {

class World;

// Lines up these players in this order. Zeros stand for free places, and are left out. Refuses strangers, two cards of one
// player, and a deck that shrinks.
void lineUp(World& world, Palvo::HttpRequest::SSvTeamDeckData& deck, const Array<int64_t>& places);
// How the server picks, by the order_type of a request.
Pick pickOf(int orderType);
// When players are picked for a combo, the deck takes formation and tactics of its manager's first one. Returns the players whom
// that combo needs.
Wishes prepareOrder(const Master& master, Palvo::HttpRequest::SSvTeamDeckData& deck, int orderType);
void autoOrder(
    World& world, Palvo::HttpRequest::SSvTeamDeckData& deck, const Palvo::HttpRequest::Team::TeamOrderAutoSetRequest& request);
void showLineUpGuides(World& world, Palvo::HttpRequest::Team::TeamTopResponse& reply);

}  // namespace sandbox
