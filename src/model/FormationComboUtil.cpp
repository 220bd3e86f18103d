#include "model/FormationComboUtil.h"

#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/ext/Lookups.h"

namespace Palvo::FormationComboUtil {

using namespace HttpRequest;

static bool fits(int needed, int given) { return needed == 0 || needed == given; }

Ref<Common::SSvFormationComboBase> GetValidFormationComboNotPlayer(int formationId, int tacticsId, const Array<int>& comboIds) {
    Ref<Common::SSvFormationComboBase> best;
    for (int id : comboIds) {
        auto combo = ExtGetFormationComboBase(id);
        bool isValid = combo && fits(combo->need_formation_type, formationId) && fits(combo->need_tactics_id, tacticsId);
        if (isValid && (!best || combo->grade > best->grade)) best = combo;
    }
    return best;
}

bool IsFormationComboEffectPlayer(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboNeedPlayer>& need) {
    if (!card || !need) return false;
    auto style = ExtGetPlayStyle(card);
    return fits(need->ps_group_id, style ? style->group_id : 0) && fits(need->country, card->country);
}

}  // namespace Palvo::FormationComboUtil
