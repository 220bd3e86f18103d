#pragma once

#include "api/ZIzavHumanRsrc.h"

// Players whom one career lends to the other. The card itself moves, so he is missing at home and comes back as he has
// grown. The career of the call is the one that borrows.
namespace sandbox {

class World;

constexpr int kRentalSlots = 6;
constexpr int kRentalExpUp = 50;  // in percent, for players who play in the second career

Array<int64_t> rentedPlayers(World& world);
// What the screen of rentals shows: slots, candidates and their costs. Both careers get it as the reply of the second one. The
// slots that are open count as seen from now on.
Ref<Palvo::HttpRequest::ZIzavHumanRsrc::ZIzavTeamPlayerSlotFromKldListResponse> rentalsToShow(World& world);
void borrow(World& world, int64_t player, int slot);
void sendBack(World& world, int64_t player);  // from the career that has borrowed him

}  // namespace sandbox
