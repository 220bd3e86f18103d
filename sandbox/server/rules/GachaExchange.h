#pragma once

#include "sandbox/server/rules/Draws.h"

namespace Palvo::HttpRequest::User {
struct SSvExchangeTicket;
}

// Tickets for a player, an item or a manager of the user's choice. The players change every week.
namespace sandbox {

constexpr int kPlayerExchange = 1, kManagerExchange = 2;

Array<Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaExchange>> exchangesOnOffer(World& world);
// The tickets in the item list that lead to their exchange.
Array<Ref<Palvo::HttpRequest::User::SSvExchangeTicket>> exchangeTickets(World& world);
void showExchange(World& world, int id, Palvo::HttpRequest::HumanRsrc::GachaExchangeListResponse& reply);
// Pays for an entry, and gives it `num` times. Returns what became of a manager; none for a player or an item.
Ref<Palvo::HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach> exchangeFor(World& world, int id, int entry, int num);

}  // namespace sandbox
