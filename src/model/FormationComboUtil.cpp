/*
 * Finds the formation combo in force by passing ClientTables() to the shared evaluation code. The
 * deck overload and the one without players both go through the first overload, so all three
 * follow the same rules.
 */
#include "model/FormationComboUtil.h"

#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Lookups.h"

namespace Palvo::FormationComboUtil {

using namespace HttpRequest;

ValidCombo GetValidFormationCombo(
    const Array<Ref<SSvPlayerDetail>>& cards, int formationId, int tacticsId, const Array<int>& comboIds) {
    return HttpRequest::GetValidFormationCombo(ClientTables(), cards, formationId, tacticsId, comboIds);
}

ValidCombo GetValidFormationCombo(const Ref<SSvTeamDeckData>& deck) {
    auto headcoach = ExtGetManagerBase(deck);
    // A deck without a coach has no combos to choose from, so the result is an empty ValidCombo.
    if (!headcoach) return {};
    return GetValidFormationCombo(
        deck->player_detail_list, deck->formation_id, deck->tactics_id, headcoach->formation_combo_list);
}

Ref<Common::SSvFormationComboBase> GetValidFormationComboNotPlayer(int formationId, int tacticsId, const Array<int>& comboIds) {
    return GetValidFormationCombo({}, formationId, tacticsId, comboIds).combo;
}

bool IsFormationComboEffectPlayer(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboNeedPlayer>& need) {
    // Both are dereferenced for the call, so a missing card or need counts as no match.
    return card && need && HttpRequest::IsFormationComboEffectPlayer(ClientTables(), *card, *need);
}

}  // namespace Palvo::FormationComboUtil
