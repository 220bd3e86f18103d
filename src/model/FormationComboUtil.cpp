#include "model/FormationComboUtil.h"

#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/ext/Lookups.h"
#include "model/ext/TeamEvaluation.h"

namespace Palvo::FormationComboUtil {

using namespace HttpRequest;

ValidCombo GetValidFormationCombo(
    const Array<Ref<SSvPlayerDetail>>& cards, int formationId, int tacticsId, const Array<int>& comboIds) {
    return validCombo(cards, formationId, tacticsId, comboIds, masterTables());
}

ValidCombo GetValidFormationCombo(const Ref<SSvTeamDeckData>& deck) {
    auto headcoach = ExtGetManagerBase(deck);
    if (!headcoach) return {};
    return GetValidFormationCombo(
        deck->player_detail_list, deck->formation_id, deck->tactics_id, headcoach->formation_combo_list);
}

Ref<Common::SSvFormationComboBase> GetValidFormationComboNotPlayer(int formationId, int tacticsId, const Array<int>& comboIds) {
    return validCombo({}, formationId, tacticsId, comboIds, masterTables()).combo;
}

bool IsFormationComboEffectPlayer(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboNeedPlayer>& need) {
    return card && need && meetsNeed(*card, *need, masterTables());
}

}  // namespace Palvo::FormationComboUtil
