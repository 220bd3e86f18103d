#pragma once

#include "api/Prize.h"
#include "api/PvPArena.h"
#include "api/SavedPvp.h"

namespace Palvo::HttpRequest::Common {
struct SSvEventMenu;
}

// The arena: a term a week, after which the user goes up or down. Every fourth term is an event with a ranking instead.
namespace sandbox {

class World;

constexpr int kArenaDivisions = 7, kMaxBattlePoints = 5, kRefillsADay = 5;
constexpr int kNeededMatches = 3;  // with fewer in a term, the user neither goes up nor down

SavedArena& arenaOf(World& world);  // brought up to the present moment
Ref<Palvo::HttpRequest::PvPArena::SSvPvpArenaDivision> arenaDivision(int division);
int lowerBorder(const SavedArena& arena);  // with fewer points at the end of a term, the user goes down
int upperBorder(const SavedArena& arena);  // with at least so many, he goes up
Ref<Palvo::HttpRequest::PvPArena::SSvPvPArenaInfo> arenaInfo(World& world);
Ref<Palvo::HttpRequest::Common::SSvEventMenu> arenaMenu(World& world);
Ref<Palvo::HttpRequest::Common::SSvEventMenu> arenaResult(World& world);  // the result of an event that has just ended, or none

// ---- Events

int arenaEventId(int term);  // 0 for an ordinary term
// The event whose ranking can be seen: that of the last term, if the user took part in one, or else that of this term. Never none:
// if this term is an ordinary one, its arenaEventId() is 0.
Ref<ArenaEvent> arenaEvent(World& world);

struct ArenaRank {
    int club, point;
};
Array<ArenaRank> arenaRanking(const ArenaEvent& event);  // the best first
constexpr int kArenaBands[] = {1, 3, 10, 30, 100};       // the last rank of each band of prizes
Array<Ref<Palvo::HttpRequest::SSvPrize>> arenaBandPrizes(int band);

}  // namespace sandbox
