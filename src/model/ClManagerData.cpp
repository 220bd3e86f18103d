/*
 * Builds the display data of a coach from his master row and, if there is one, an assistant's
 * detail. Each constructor leads to SetCommon, which looks up abilities, tactics, combo and
 * formation, and then to SetAssistant, which derives buffs and pitch places from that combo and
 * formation. The order of the two must stay.
 */
#include "model/ClManagerData.h"

#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Staff.h"
#include "evaluation/Team.h"
#include "model/BaseData.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Formations.h"

namespace Palvo {

using namespace HttpRequest;

ClManagerData::ClManagerData(const Base& base, int comboType, const Assistant& assistant, const Bonus& bonus)
    : ManagerId(base ? base->headcoach_id : 0),
      ManagerBase(base),
      ComboType(comboType),
      AssistantDetail(assistant),
      ManagerBonus(bonus) {
    SetCommon();
    SetAssistant();
}

ClManagerData::ClManagerData(int managerId, const Assistant& assistant, const Bonus& bonus)
    : ManagerId(managerId), ManagerBase(BaseData::Headcoach().get(managerId)), AssistantDetail(assistant), ManagerBonus(bonus) {
    SetCommon();
    SetAssistant();
}

ClManagerData::ClManagerData(const Ref<SSvHeadcoach>& headcoach)
    : ClManagerData(headcoach->id, headcoach->assistant, headcoach->bonus) {
    // Set after the delegated constructor has run, which is fine because neither SetCommon nor
    // SetAssistant reads it.
    ComboType = headcoach->combo_type;
}

ClManagerData::ClManagerData(const Ref<HumanRsrc::SSvOfferHeadcoach>& offer)
    : ClManagerData(offer->headcoach_id, offer->assistant) {
    ComboType = offer->combo_type;
}

void ClManagerData::SetCommon() {
    // Without a master row FComboBase stays none too, so SetAssistant also stops at once and both
    // of its lists stay empty.
    if (!ManagerBase) return;
    for (int id : ManagerBase->ability_list)
        if (auto ability = BaseData::HeadcoachAbility().get(id)) AbilityGroupIds.add(ability->group_id);

    // Only the first entry of the tactics list counts; TacticsId stays kNone if it is missing or
    // has no row.
    auto own = ManagerBase->tactics_list.get(0);
    auto tactics = own ? BaseData::Tactics().get(own->id) : nullptr;
    if (tactics) TacticsId = tactics->tactics_id;

    FComboBase = BaseData::FormationCombo().get(ManagerBase->formation_combo_list.get(0));
    if (FComboBase) NeedFormationType = FComboBase->need_formation_type;
    FormationBase = ExtGetFormationBase(NeedFormationType, kStarters);
    if (FormationBase) FormationName = FormationBase->name;
}

void ClManagerData::SetAssistant() {
    if (!AssistantDetail || !FComboBase) return;
    for (auto& effect : FComboBase->effect_list) {
        if (effect->type != kParameterUp) continue;
        // The id is the type of the parameter, and also that of the skill which is named for it.
        auto skill = BaseData::PlayerSkill().get(effect->id);
        AssistantBuffList.add({.mType = effect->id, .mValue = AssistantDetail->buff_val, .mShowLv = false, .mSkillBase = skill});
    }

    for (auto& need : FComboBase->need_player_list) {
        if (need->ps_group_id <= 0 && need->country <= 0) continue;  // anybody may stand there
        bool hasPupil = AssistantDetail->belong_list.contains(need->pos_idx);
        ChildrenInfoList.add({need, ExtPosIdx2PosDetailId(need->pos_idx, FormationBase), hasPupil});
    }
    // Descending by pos_idx: places 3, 10 and 7 come out as 10, 7, 3.
    ChildrenInfoList = ChildrenInfoList.sorted([](auto& a, auto& b) { return a.mPlayerInfo->pos_idx > b.mPlayerInfo->pos_idx; });
}

}  // namespace Palvo
