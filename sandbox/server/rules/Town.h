#pragma once

#include "api/SavedTown.h"

namespace Palvo::HttpRequest::Town {
struct TownHomeResponse;
}

// The town: its stadium and clubhouse, and what stands in them. All of it takes time.
namespace sandbox {

class World;

SavedTown& savedTown(World& world);
Ref<Palvo::HttpRequest::Town::TownHomeResponse> townOf(World& world);

void needClubLevel(World& world, int level, const char* code);  // refuses with this code, and says which level it takes
void build(World& world, int64_t tile, int newBuilding);        // 0: a level more
void finishWork(World& world, int64_t work);                    // at once, for money
int missionsForNextLevel(World& world, int tile);  // of the second career's stadium (0) or clubhouse (1); 0 at its limit
int seats(World& world);                           // of the stadium
int supportersOf(World& world);                    // who want to see the next home match of the league
int stadiumLevel(World& world);                    // counted through all its buildings

// Tenants of the stadium and equipment of the clubhouse, told apart by the type of a prize.
void place(World& world, int type, int id, bool isAuto);
Placed& placedAt(World& world, int type, int id, int index);
void wearOut(World& world, int type);            // by a home match, or by a week
int incomeOfTenants(World& world, int tickets);  // in a home match; each level of the stadium adds a per cent of those

}  // namespace sandbox
