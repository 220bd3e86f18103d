#pragma once

#include "api/SavedOrganization.h"

#include <functional>

// A squad beside the club's, which is arranged on the same screens: a national team, the deck of a final, an event's team.
// Keep a SideSquad in the feature's record, and end its rules with
//
//     static SideSquad& finalSquad(World& world) { return *world.ofAccount<SavedChampionship>(begin).squad; }
//     SQUAD(.prefix = "PvPCSFinal", .of = finalSquad, .check = refuseOverLimits)
//
// Each call that is named as the prefix and one of the club's deck calls (TeamTop, TeamOrderSet, TeamTacticsSet, …) is then
// answered as the club's is. An answer with more to tell begins with `answerForSquad(world, request, reply)`.
namespace sandbox {

class World;
struct Career;

struct SquadCalls {
    const char* prefix;
    SideSquad& (*of)(World&);
    // Called after every change, with the squad as a club and its deck as it was before. It may refuse the change.
    void (*check)(World&, const Career& squad, const Palvo::HttpRequest::SSvTeamDeckData& before) = nullptr;

    static bool add(const SquadCalls& calls);
};
#define SQUAD(...) static const bool kSquadAdded = SquadCalls::add({__VA_ARGS__});

// Returns false when the call is about no side squad.
bool answerForSquad(World& world, const wire::Record& request, wire::Record& reply);

// A squad of the club's players that begins with a copy of one of its decks; with 0, of all of them.
Ref<SideSquad> squadFromClub(World& world, int deck);
// A squad with the players, the kit and the active deck of another club, such as a `newRival`.
Ref<SideSquad> squadOf(const Career& club);
// The user's club with this squad in place of its own, for `teamOf`, `sideOf`, `showSquad` and `evaluate`. Both have the same
// decks, not copies: who changes a deck of this club changes the squad.
Ref<Career> asClub(World& world, const SideSquad& squad);
// While `act` runs, the user has the squad, the kit and the name of `club`: for `announce` and `play`.
void actAs(World& world, Career& club, const std::function<void()>& act);

}  // namespace sandbox
