#include "model/FormationComboUtil.h"

#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"

namespace Palvo::FormationComboUtil {

using namespace HttpRequest;

static bool fits(int needed, int given) { return needed == 0 || needed == given; }

template <class Test>
static Ref<Common::SSvFormationComboBase> bestOf(const Array<int>& comboIds, int formationId, int tacticsId, Test test) {
    Ref<Common::SSvFormationComboBase> best;
    for (int id : comboIds) {
        auto combo = ExtGetFormationComboBase(id);
        bool isValid =
            combo && fits(combo->need_formation_type, formationId) && fits(combo->need_tactics_id, tacticsId) && test(*combo);
        if (isValid && (!best || combo->grade > best->grade)) best = combo;
    }
    return best;
}

ValidCombo GetValidFormationCombo(
    const Array<Ref<SSvPlayerDetail>>& cards, int formationId, int tacticsId, const Array<int>& comboIds) {
    int sum = 0, count = 0;  // over all combos that come into question
    auto hasPlayers = [&](const Common::SSvFormationComboBase& combo) {
        for (auto& need : combo.need_player_list) {
            auto* card = cards.find([&](auto& one) { return one && one->pos_idx == need->pos_idx; });
            if (!card) continue;
            if (!IsFormationComboEffectPlayer(*card, need)) return false;
            if (need->ps_group_id) sum += (*card)->ps_m_lv, ++count;
        }
        return true;
    };
    auto combo = bestOf(comboIds, formationId, tacticsId, hasPlayers);
    return {combo, Floor(Avg(sum, count))};
}

ValidCombo GetValidFormationCombo(const Ref<SSvTeamDeckData>& deck) {
    auto headcoach = ExtGetManagerBase(deck);
    if (!headcoach) return {};
    return GetValidFormationCombo(
        deck->player_detail_list, deck->formation_id, deck->tactics_id, headcoach->formation_combo_list);
}

Ref<Common::SSvFormationComboBase> GetValidFormationComboNotPlayer(int formationId, int tacticsId, const Array<int>& comboIds) {
    return bestOf(comboIds, formationId, tacticsId, [](auto&) { return true; });
}

bool IsFormationComboEffectPlayer(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboNeedPlayer>& need) {
    if (!card || !need) return false;
    auto style = ExtGetPlayStyle(card);
    return fits(need->ps_group_id, style ? style->group_id : 0) && fits(need->country, card->country);
}

}  // namespace Palvo::FormationComboUtil
