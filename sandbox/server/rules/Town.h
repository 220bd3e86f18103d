#pragma once

#include "api/SavedTown.h"

namespace Palvo::HttpRequest::Town {
struct TownHomeResponse;
}

// The town: its stadium and clubhouse, and what stands in them.
namespace sandbox {

class World;

SavedTown& savedTown(World& world);  // the first of its tiles is the stadium, the second the clubhouse
Ref<Palvo::HttpRequest::Town::TownHomeResponse> townOf(World& world);

// Refuses with this code if the club is below that level, and says so.
void needClubLevel(World& world, int level, const char* code);
// With `newBuilding`, the present one makes way for it; with 0, it gains a level.
void build(World& world, int64_t tileUid, int newBuilding);
void finishWork(World& world, int64_t workUid);  // ends it at once, for money
// How many of the second career's tasks, which the town calls missions, lead to the next level of the stadium (0) or clubhouse
// (1); 0 when there is none.
int missionsForNextLevel(World& world, int tile);
int seats(World& world);                    // how many the stadium has
int supportersOf(World& world);             // how many want to see the next home match of the league
int supportersOf(World& world, int usual);  // the same for a competition that usually draws so many
int stadiumLevel(World& world);             // counted on through all its buildings

// Tenants of the stadium and equipment of the clubhouse, told apart by the type of a prize.
void place(World& world, int type, int id, bool isAuto);        // with isAuto, it is replaced from the stock when it is worn out
Placed& placedAt(World& world, int type, int id, int listIdx);  // `listIdx` tells apart several of the same kind
void wearOut(World& world, int type);  // to be called after a home match for tenants, after a week for equipment
// What the tenants pay for a home match: each level of the stadium adds a percent of the tickets.
int incomeOfTenants(World& world, int tickets);

}  // namespace sandbox
