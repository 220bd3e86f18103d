#pragma once

#include "api/Career.h"

namespace Palvo::HttpRequest {
struct SSvGamePlan;
struct SSvMatchTeam;
struct SSvGameGuide;
namespace Team {
struct TeamTopResponse;
}
namespace Match {
struct SSvCoachingEffectResult;
}
}  // namespace Palvo::HttpRequest

// Guides, instructions, the affinity of tactics, the eleven of a game plan, and shirt numbers.
namespace sandbox {

class Master;
class World;
struct Arrangement;
namespace matches {
struct Side;
}

using Palvo::HttpRequest::SSvGamePlan, Palvo::HttpRequest::SSvPlayerDetail, Palvo::HttpRequest::SSvTeamDeckData;

// Puts in the guides that explain tactics, roles and the like on a first visit.
void showStrategyGuides(World& world, Palvo::HttpRequest::Team::TeamTopResponse& top);
Ref<Palvo::HttpRequest::SSvGameGuide> numbersGuide(World& world);

// ---- Formations. One that a deck has had before comes back as it was arranged.

// Notes how the deck stands in its formation. To be called before it takes another.
void rememberArrangement(World& world, const SSvTeamDeckData& deck);
// Puts the places of the deck's formation where they were when it was left. Returns that arrangement; none if the formation is new.
Ref<Arrangement> restorePlaces(World& world, SSvTeamDeckData& deck);

// ---- Instructions. One holds until the next is given.

int instructionOf(World& world);
// Returns what the instruction does to which players of this deck.
Array<Ref<Palvo::HttpRequest::Match::SSvCoachingEffectResult>> giveInstruction(
    World& world, int id, const Career& club, const SSvTeamDeckData& deck);
void followInstruction(World& world, matches::Side& side, const Career& club, const SSvTeamDeckData& deck);

// ---- Tactics and a formation that beat the other team's make a side a little stronger.

void showAffinity(
    const Master& master, Palvo::HttpRequest::SSvMatchTeam& team, const SSvTeamDeckData& deck, const SSvTeamDeckData& other);
void useAffinity(const Master& master, matches::Side& side, const SSvTeamDeckData& deck, const SSvTeamDeckData& other);

// The deck's starters, by their places in the plan's formation. Who has come into the team has the place of one who has left.
Array<int64_t> elevenOf(const SSvTeamDeckData& deck, const SSvGamePlan& plan);

// ---- Shirt numbers; each deck has its own.

int numberIn(const Career& club, int deck, const SSvPlayerDetail& player);    // 0 when he has none in that deck
void giveFreeShirts(Career& club, SSvPlayerDetail& player);                   // for a player who is about to join
Array<int> numbersForMatch(const Career& club, const SSvTeamDeckData& deck);  // one for each place, and none twice

}  // namespace sandbox
