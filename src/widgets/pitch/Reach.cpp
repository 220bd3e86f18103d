/*
 * Looks up the valid ability of the owner's card and hands it, with the places of the players, to
 * the rules in HttpRequest. PairsOf uses this to grade every two starters and put the pairs in
 * drawing order.
 */
#include "widgets/pitch/Reach.h"

#include "api/MasterPlayer.h"
#include "model/ext/Players.h"
#include "model/squad/OrganizationCondition.h"

#include <algorithm>

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;

bool HasCombination(const PlacedStarter& owner, int tacticsId) {
    return bool(ExtGetValidCombinationAbilityBase(owner.card, tacticsId));
}

bool ReachesByCombination(const PlacedStarter& owner, const PlacedStarter& other, int tacticsId) {
    return HttpRequest::ReachesByCombination(ExtGetValidCombinationAbilityBase(owner.card), owner, other, tacticsId);
}

std::vector<Pair> PairsOf(const PlacedStarters& starters, int tacticsId) {
    std::vector<Pair> pairs;
    // As j stays below i, each two starters meet once and nobody is paired with himself: three
    // starters give 0-1, 0-2 and 1-2.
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
    // Grades end at 6, so adding 10 puts combinations after all plain pairs: a combination of
    // grade 1 ranks 11, a plain pair of grade 6 ranks 6. Pairs of equal rank keep their order.
    auto rank = [](const Pair& pair) { return pair.grade + (pair.isCombination ? kAboveAllGrades : 0); };
    std::stable_sort(pairs.begin(), pairs.end(), [&](auto& one, auto& other) { return rank(one) < rank(other); });
    return pairs;
}

Array<int> AreasInForce(const PlacedStarter& owner, int tacticsId) {
    return HttpRequest::AreasInForce(ExtGetValidAreaAbilityBase(owner.card), owner, tacticsId);
}

bool ReachesInArea(const PlacedStarter& owner, const PlacedStarter& other, int area) {
    return HttpRequest::ReachesInArea(ExtGetValidAreaAbilityBase(owner.card), other, area);
}

}  // namespace Palvo::Scenes::Organization
