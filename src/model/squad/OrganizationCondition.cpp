/*
 * Holds the conditions of players in one map for the whole program, keyed by uniq_id, and rates
 * pairs of players from it. Set must have filled the map before scores mean anything.
 */
#include "model/squad/OrganizationCondition.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/Map.h"
#include "model/ext/Players.h"

namespace Palvo::OrganizationCondition {

using namespace HttpRequest;

static Map<int64_t, Ref<SSvPlayerCondition>> gConditions;

void Set(const Conditions& conditions) {
    // Without this, players of the former team would still be found.
    Destroy();
    Update(conditions);
}

void Update(const Conditions& conditions) {
    // Players who are not in the list keep their entries.
    for (auto& condition : conditions) gConditions[condition->uniq_id] = condition;
}

void Destroy() { gConditions.clear(); }
Ref<SSvPlayerCondition> GetConditionData(int64_t uid) { return gConditions.get(uid); }

float GetConbinationScore(const Ref<SSvPlayerDetail>& one, const Ref<SSvPlayerDetail>& other) {
    auto first = GetConditionData(one->uniq_id);
    auto second = GetConditionData(other->uniq_id);
    if (!first || !second) return 0;

    // How the two get on decides first, and only then the lower one of their own scores.
    auto pair = GetCombinationBase(one->g_id, other->g_id);
    // With own scores of 30 and 50, the lower one counts: no pair gives 10300, a good one 100600,
    // a bad one -199970 and another type 30.
    auto [base, factor] = !pair                                                  ? std::pair(10000, 10)
                          : pair->combi_type == GameDef::PLAYER_COMBINATION_GOOD ? std::pair(100000, 20)
                          : pair->combi_type == GameDef::PLAYER_COMBINATION_BAD  ? std::pair(-200000, 1)
                                                                                 : std::pair(0, 1);
    return float(base + factor * std::min(first->combi_score, second->combi_score));
}

}  // namespace Palvo::OrganizationCondition
