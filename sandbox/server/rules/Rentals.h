#pragma once

#include "api/ZIzavHumanRsrc.h"

// Players whom one career lends to the other. The card itself moves, so he is missing at home and comes back as he has
// grown. The career of the call is the one that borrows.
namespace sandbox {

class World;

constexpr int kRentalSlots = 6;
constexpr int kRentalExpUp = 50;  // in percent, for players who play in the second career

Array<int64_t> rentedPlayers(World& world);
// Slots, candidates and their costs, under the second career's names. Marks all open slots as seen.
Ref<Palvo::HttpRequest::ZIzavHumanRsrc::ZIzavTeamPlayerSlotFromKldListResponse> rentalsOf(World& world);
void borrow(World& world, int64_t player, int slot);
void sendBack(World& world, int64_t player);  // from the career that has borrowed him

}  // namespace sandbox
