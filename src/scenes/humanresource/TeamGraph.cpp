/*
 * Works out a deck's evaluation graph as if the given manager led it. First the cards are adapted
 * to that manager's policy, then the combo is looked up for these cards, and both go into the
 * evaluation together with the deck's own tactics and formation. The deck keeps its own manager
 * throughout.
 */
#include "scenes/humanresource/TeamGraph.h"

#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/FormationComboUtil.h"
#include "model/ext/Assistant.h"
#include "model/ext/Formations.h"
#include "model/ext/Policy.h"
#include "model/ext/TeamEvaluation.h"

namespace Palvo::Scenes::ManagerCoachChange {

using namespace HttpRequest;
using namespace FormationComboUtil;

// The players' cards as they would be with this manager's policy in place of that of the deck's own manager.
static CardList cardsUnder(const Ref<SSvTeamDeckData>& deck, const Ref<ClManagerData>& manager) {
    CoachAbilityRow policy = ExtIsPolicyAbility(manager);
    CoachAbilityRow former = ExtIsPolicyAbility(ExtGetManagerData(deck));
    // The deck's own list is handed on as it is, not a copy, when its manager stays or when
    // neither manager has a policy. Callers must therefore only read the result.
    if (manager->ManagerId == deck->hc_id || (!policy && !former)) return deck->player_detail_list;
    // For the policy, formation and tactics decide on the combo, whoever plays.
    auto combo =
        GetValidFormationComboNotPlayer(deck->formation_id, deck->tactics_id, manager->ManagerBase->formation_combo_list);
    return deck->player_detail_list.map([&](auto& card) {
        // The changes go into a clone, since the deck still holds the card.
        auto changed = clone(card);
        // The former policy goes first, so that the two never count together. Either may be
        // missing: then only the other step runs.
        if (former) RemoveAllPolicy(changed, former);
        if (policy) UpdatePlayerPolicy(changed, manager, policy, combo);
        return changed;
    });
}

TeamGraph CalcTeamGraph(
    const Ref<SSvTeamDeckData>& deck, const Ref<ClManagerData>& manager, const Ref<ClManagerData>& assistant) {
    auto cards = cardsUnder(deck, manager);
    // Unlike the lookup for the policy, this one takes the players into account, so it needs the
    // adapted cards.
    auto [combo, level] =
        GetValidFormationCombo(cards, deck->formation_id, deck->tactics_id, manager->ManagerBase->formation_combo_list);
    return CalcTeamEvalGraph(cards, {.tacticsId = deck->tactics_id,
                                        .formation = ExtGetFormationBase(deck, kStarters),
                                        .combo = combo,
                                        .comboRate = ExtGetComboEffectRate(level),
                                        .headcoach = manager->ManagerBase,
                                        .assistantBuffs = [&](auto& card) { return ExtCalcExtAcBuffs(card, assistant); }});
}

}  // namespace Palvo::Scenes::ManagerCoachChange
