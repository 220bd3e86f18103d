#pragma once

#include "sandbox/server/rules/Draws.h"

namespace Palvo::HttpRequest::User {
struct SSvExchangeTicket;
}

// Tickets for a player, an item or a manager of the user's choice. The players change every week.
namespace sandbox {

constexpr int kPlayerExchange = 1, kManagerExchange = 2;  // the ids of both exchanges

Array<Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaExchange>> exchangesOnOffer(World& world);
// The tickets that lead from the item list to their exchange. Those for managers don't: the list only knows the exchange of
// players.
Array<Ref<Palvo::HttpRequest::User::SSvExchangeTicket>> exchangeTickets(World& world);
void showExchange(World& world, int id, Palvo::HttpRequest::HumanRsrc::GachaExchangeListResponse& reply);
// Pays for an entry, and gives it, `num` times. Returns what became of a manager; none for a player or an item.
Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach> exchangeFor(World& world, int id, int entryId, int num);

}  // namespace sandbox
