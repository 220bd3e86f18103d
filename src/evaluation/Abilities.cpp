#include "evaluation/Abilities.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "evaluation/PitchAreas.h"
#include "evaluation/Rounding.h"

#include <algorithm>
#include <iterator>

namespace Palvo::HttpRequest {

using namespace Scenes::Organization::FieldDefine;

int AbilityScore(int rank, int playerLevel) {
    constexpr int kScores[] = {0, 0, 0, 0, 0, 25, 50, 75, 100};  // by rank, for a player of the highest level
    constexpr int kHighestLevel = 50;
    constexpr int kRevision = 5;  // levels that everybody is given, so that an ability also counts at the lowest ones
    if (rank < 0 || rank >= int(std::size(kScores))) return 0;
    return Ceil(float(kScores[rank]) * (float(playerLevel + kRevision) / (kHighestLevel + kRevision)));
}

int LaneOf(int posDetailId) {
    constexpr int kNone = GameDef::PLAYER_ABILITY_LANE_TYPE_NONE, kCenter = GameDef::PLAYER_ABILITY_LANE_TYPE_CENTER;
    constexpr int kLeft = GameDef::PLAYER_ABILITY_LANE_TYPE_LEFT, kRight = GameDef::PLAYER_ABILITY_LANE_TYPE_RIGHT;
    // GK, LSB, RSB, CB, DMF, LMF, RMF, OMF, LWG, RWG, CF
    constexpr int kLanes[] = {kNone, kLeft, kRight, kCenter, kCenter, kLeft, kRight, kCenter, kLeft, kRight, kCenter};
    return posDetailId >= 1 && posDetailId <= int(std::size(kLanes)) ? kLanes[posDetailId - 1] : kNone;
}

inline namespace SSvExt {

bool ExtGetAreaAbility(const Ref<SSvPlayerDetail>& card, int tacticsId, const AbilityRow& ability) {
    return card && ability && ability->tgt_tactics == tacticsId && card->tact_attr == tacticsId;
}

bool ExtGetCombinationAbility(const Ref<SSvPlayerDetail>& card, int tacticsId, const AbilityRow& ability) {
    return ExtGetAreaAbility(card, tacticsId, ability);  // both kinds have the same rule
}

bool IsReceiveAbilityTactics(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card) {
    return ability && card && ability->tgt_tactics == card->tact_attr;
}
bool IsReceiveAbilityCountry(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card) {
    return ability && card && ability->country == card->country;
}
bool IsReceiveAbilityClub(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card) {
    return ability && card && ability->club_team == card->club;
}

}  // namespace SSvExt

bool ReachesByCombination(const AbilityRow& ability, const PlacedCard& owner, const PlacedCard& other, int tacticsId) {
    if (!ExtGetCombinationAbility(owner.card, tacticsId, ability) || !IsReceiveAbilityTactics(ability, other.card)) return false;
    // Each of these numbers counts the owner's own cell as well.
    Area box = {ability->area_x_plus - 1, ability->area_x_minus - 1, ability->area_y_plus - 1, ability->area_y_minus - 1};
    return box.Contains(owner.x, owner.y, other.x, other.y);
}

// An area is a fixed part of the pitch, wherever the owner of the ability stands. It is measured from the cell in the middle.
static bool standsIn(const PlacedCard& player, int area) {
    return kAreas[area].Contains(DEFAULT_AREA_POS, DEFAULT_AREA_POS, player.x, player.y);
}

Array<int> AreasInForce(const AbilityRow& ability, const PlacedCard& owner, int tacticsId) {
    Array<int> areas(0);
    bool suitsTactics = ExtGetAreaAbility(owner.card, tacticsId, ability);
    if (!suitsTactics) return areas;
    for (int area = 0; area < std::min(owner.card->areas.size(), int(std::size(kAreas))); ++area)
        if (owner.card->areas[area] == 1 && standsIn(owner, area)) areas.add(area);
    return areas;
}

bool ReachesInArea(const AbilityRow& ability, const PlacedCard& other, int area) {
    if (!standsIn(other, area) || !IsReceiveAbilityTactics(ability, other.card)) return false;

    // The ability is for a country, for a club, or for both at once. 0 stands for none, also in a player without a club.
    bool isForCountry = ability->country > 0;
    bool isForClub = ability->club_team > 0;
    bool isOfCountry = isForCountry && IsReceiveAbilityCountry(ability, other.card);
    bool isOfClub = isForClub && IsReceiveAbilityClub(ability, other.card);
    if (isForCountry && isForClub) return isOfCountry && isOfClub;
    return isOfCountry || isOfClub;
}

}  // namespace Palvo::HttpRequest
