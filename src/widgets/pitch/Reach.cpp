#include "widgets/pitch/Reach.h"

#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/Players.h"
#include "model/squad/OrganizationCondition.h"
#include "widgets/pitch/FieldIconLayout.h"

#include <algorithm>

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using FieldDefine::Area, FieldDefine::kAreas, FieldDefine::DEFAULT_AREA_POS;

bool HasCombination(const PlacedStarter& owner, int tacticsId) {
    return bool(ExtGetValidCombinationAbilityBase(owner.card, tacticsId));
}

bool ReachesByCombination(const PlacedStarter& owner, const PlacedStarter& other, int tacticsId) {
    auto ability = ExtGetValidCombinationAbilityBase(owner.card, tacticsId);
    if (!ability || ability->tgt_tactics != other.card->tact_attr) return false;
    // Each of these numbers counts the owner's own cell as well.
    Area box = {ability->area_x_plus - 1, ability->area_x_minus - 1, ability->area_y_plus - 1, ability->area_y_minus - 1};
    return box.Contains(owner.x, owner.y, other.x, other.y);
}

std::vector<Pair> PairsOf(const PlacedStarters& starters, int tacticsId) {
    std::vector<Pair> pairs;
    for (size_t i = 0; i < starters.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
            auto& from = starters[j];
            auto& to = starters[i];

            // Any two players have a grade. A combination ability is something else, and joins only some of them.
            auto grade = GetCombinationGrade(OrganizationCondition::GetConbinationScore(from.card, to.card));
            bool isCombination = ReachesByCombination(from, to, tacticsId) || ReachesByCombination(to, from, tacticsId);
            pairs.push_back({&from, &to, grade ? grade->grade : 1, isCombination});
        }
    constexpr int kAboveAllGrades = 10;
    auto rank = [](const Pair& pair) { return pair.grade + (pair.isCombination ? kAboveAllGrades : 0); };
    std::stable_sort(pairs.begin(), pairs.end(), [&](auto& one, auto& other) { return rank(one) < rank(other); });
    return pairs;
}

// An area is a fixed part of the pitch, wherever the owner of the ability stands. It is measured from the cell in the middle.
static bool standsIn(const PlacedStarter& player, int area) {
    return kAreas[area].Contains(DEFAULT_AREA_POS, DEFAULT_AREA_POS, player.x, player.y);
}

Array<int> AreasInForce(const PlacedStarter& owner, int tacticsId) {
    Array<int> areas(0);
    auto ability = ExtGetValidAreaAbilityBase(owner.card);
    bool suitsTactics = ExtGetAreaAbility(owner.card, tacticsId, ability);
    if (!suitsTactics) return areas;
    for (int area = 0; area < std::min(owner.card->areas.size(), int(std::size(kAreas))); ++area)
        if (owner.card->areas[area] == 1 && standsIn(owner, area)) areas.add(area);
    return areas;
}

bool ReachesInArea(const PlacedStarter& owner, const PlacedStarter& other, int area) {
    auto ability = ExtGetValidAreaAbilityBase(owner.card);
    if (!standsIn(other, area) || !IsReceiveAbilityTactics(ability, other.card)) return false;

    // The ability is for a country, for a club, or for both at once. 0 stands for none, also in a player without a club.
    bool isForCountry = ability->country > 0;
    bool isForClub = ability->club_team > 0;
    bool isOfCountry = isForCountry && IsReceiveAbilityCountry(ability, other.card);
    bool isOfClub = isForClub && IsReceiveAbilityClub(ability, other.card);
    if (isForCountry && isForClub) return isOfCountry && isOfClub;
    return isOfCountry || isOfClub;
}

}  // namespace Palvo::Scenes::Organization
