/*
 * Finds formations and managers' combos in the master data. The lookups build on each other: a
 * manager leads to his first combo, a combo or a deck to a formation type, and the type together
 * with the number of players to one row. A formation that isn't found comes back as null, so
 * callers have to check. Effect rates and tactics buffs are left to functions that take the tables
 * as an argument, and get those of this client.
 */
#include "model/ext/Formations.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterIds.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "engine/T.h"
#include "model/BaseData.h"
#include "model/ext/TeamEvaluation.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

Ref<Common::SSvFormationBase> ExtGetFormationBase(int formationId, int playerNum) {
    // The type alone isn't enough, since a formation may have a row for each number of players.
    auto isOne = [&](auto& row) { return row->formation_type == formationId && row->player_num == playerNum; };
    auto* row = BaseData::Category2().Formation.find(isOne);
    return row ? *row : nullptr;
}

Ref<Common::SSvFormationBase> ExtGetFormationBase(const Ref<Common::SSvFormationComboBase>& combo, int playerNum) {
    return combo ? ExtGetFormationBase(combo->need_formation_type, playerNum) : nullptr;
}

Ref<Common::SSvFormationBase> ExtGetFormationBase(const Ref<SSvTeamDeckData>& deck, int playerNum) {
    return deck ? ExtGetFormationBase(deck->formation_id, playerNum) : nullptr;
}

Array<int> GetPosDetailArea(int formationId, int posDetailId, int playerNum) {
    auto* row =
        BaseData::Category5().PosIdxArea.find([&](auto& one) { return one->form_type == formationId && one->num == playerNum; });
    // The outer row is for the whole formation; its areas are then looked up by detailed position.
    // Without a row the array is empty.
    return row ? (*row)->areas.get(posDetailId) : nullptr;
}

Ref<Common::SSvFormationComboBase> ExtGetFormationComboBase(const Ref<Common::SSvHeadcoachBase>& headcoach) {
    // Only the first combo in his list counts. The size is checked first, as he may have none.
    return headcoach && headcoach->formation_combo_list.size()
               ? BaseData::FormationCombo().get(headcoach->formation_combo_list[0])
               : nullptr;
}

Ref<Common::SSvFormationComboBase> ExtGetFormationComboBaseFormationId(int formationId) {
    // If several combos need the same formation, the order of the map decides which one is
    // returned.
    for (auto& [_, combo] : BaseData::FormationCombo())
        if (combo->need_formation_type == formationId) return combo;
    return nullptr;
}

Ref<Common::SSvFormationComboEffectRate> ExtGetComboEffectRate(int level) { return ExtGetComboEffectRate(ClientTables(), level); }

bool SpFormationCheck(const Ref<Common::SSvHeadcoachBase>& headcoach) {
    auto combo = ExtGetFormationComboBase(headcoach);
    if (!combo) return false;
    // The number of players isn't compared here, so the first row of that formation type decides
    // whether it is special.
    auto* row =
        BaseData::Category2().Formation.find([&](auto& one) { return one->formation_type == combo->need_formation_type; });
    return row && (*row)->formation_rough_type == GameDef::FORMATION_ROUGH_TYPE_SPECIAL;
}

Ref<Common::SSvHcTacticsBuffValueBase> ExtGetHcTacticsBuffValueBase(int tacticsGrade) {
    return ExtGetHcTacticsBuffValueBase(ClientTables(), tacticsGrade);
}

String FormationComboTxt(int tacticsId) {
    constexpr const char* kKeys[] = {"tactics_balance", "tactics_center", "tactics_position", "tactics_side", "tactics_counter"};
    // The keys have to stay in the order of the tactics ids, which start at BALANCE: that id gives
    // index 0 and "tactics_balance", BALANCE + 4 gives "tactics_counter". Ids outside this range
    // give an empty text.
    int index = tacticsId - TacticsDef::BALANCE;
    return index >= 0 && index < int(std::size(kKeys)) ? T(kKeys[index]) : "";
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
