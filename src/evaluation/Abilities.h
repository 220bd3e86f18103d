#pragma once

#include "engine/Array.h"

// What the abilities of players are worth, and whom they reach.
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace Common {
struct SSvPlayerAbilityBase;
}

// What an ability adds to its player's score.
int AbilityScore(int rank, int playerLevel);
// The lane of the pitch in which somebody with this position plays, as the lane_type of abilities: the goalkeeper is in none.
int LaneOf(int posDetailId);

inline namespace SSvExt {

using AbilityRow = Ref<Common::SSvPlayerAbilityBase>;

// ---- Combination and area abilities, which reach players by where they stand

// Whether an ability of his counts: team, ability and owner must have the same tactics.
bool ExtGetAreaAbility(const Ref<SSvPlayerDetail>& card, int tacticsId, const AbilityRow& ability);
bool ExtGetCombinationAbility(const Ref<SSvPlayerDetail>& card, int tacticsId, const AbilityRow& ability);
// Whether an ability of somebody else reaches him.
bool IsReceiveAbilityTactics(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card);
bool IsReceiveAbilityCountry(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card);
bool IsReceiveAbilityClub(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card);

}  // namespace SSvExt

struct PlacedCard {
    Ref<SSvPlayerDetail> card;
    int x, y;  // the cell of the pitch in which he stands
};

// A combination ability reaches players in a box around its owner, himself among them, if they suit the tactics that it is for.
bool ReachesByCombination(const AbilityRow& ability, const PlacedCard& owner, const PlacedCard& other, int tacticsId);

// An area ability counts while its owner stands in one of its areas, for those there who suit it.
Array<int> AreasInForce(const AbilityRow& ability, const PlacedCard& owner, int tacticsId);
bool ReachesInArea(const AbilityRow& ability, const PlacedCard& other, int area);

}  // namespace Palvo::HttpRequest
