#include "model/ext/Policy.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "engine/T.h"
#include "evaluation/Abilities.h"
#include "model/ClManagerData.h"
#include "model/FormationComboUtil.h"
#include "model/ext/Assistant.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Wear.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// ---- Abilities of head coaches

Array<Ref<Common::SSvHeadcoachAbilityGroupBase>> GetManagerAbilityGroupBase(int managerId) {
    return BaseData::HeadcoachAbilityGroup().where([&](auto& row) { return row->headcoach_id == managerId; });
}

Array<Ref<Common::SSvHeadcoachAbilityGroupBase>> GetManagerAbilityGroupBaseFromId(int managerId, int abilityGroupId) {
    return GetManagerAbilityGroupBase(managerId).where(
        [&](auto& row) { return row->headcoach_ability_group_ability_id == abilityGroupId; });
}

bool IsEssenceAbility(int abilityId) {
    return BaseData::HeadcoachAbilityGroup().find(
        [&](auto& row) { return row->headcoach_ability_group_ability_id == abilityId; });
}

// Of several groups, or several conditions for the position, the last one counts.
int GetManagerSpecialPositionForPosition(int headcoachId, int posDetailId) {
    auto headcoach = ExtGetManagerBase(headcoachId);
    int group = 0;  // of his rows in HeadcoachConvertCondition
    for (int id : headcoach ? headcoach->ability_list : nullptr)
        if (auto ability = GetManagerAbilityBaseFromId(id); ability && ability->convert_group_id > 0)
            group = ability->convert_group_id;

    int icon = 0;
    for (auto& row : BaseData::HeadcoachConvertCondition())
        if (group && row->convert_group_id == group && row->convert_pos_detail == posDetailId && row->icon_type > 0)
            icon = row->icon_type;
    return icon;
}

// ---- Whom a policy reaches

bool IsPolicy(const CoachAbilityRow& ability) {
    return ability && ability->effect_type == GameDef::HEADCOACH_ABILITY_TYPE_POLICY;
}

CoachAbilityRow ExtIsPolicyAbility(const Ref<ClManagerData>& manager) {
    for (int id : manager && manager->ManagerBase ? manager->ManagerBase->ability_list : nullptr)
        if (auto ability = GetManagerAbilityBaseFromId(id); IsPolicy(ability)) return ability;
    return nullptr;
}

bool ExtGetPolicyAbility(
    const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager, const Ref<Common::SSvTacticsBase>& tactics) {
    return card && manager && tactics && tactics->tactics_id == manager->TacticsId && tactics->tactics_id == card->tact_attr;
}

AbilityRow ExtGetValidPolicyAbilityBase(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager) {
    auto policy = ExtIsPolicyAbility(manager);
    bool isHis = policy && ExtGetPolicyAbility(card, manager, ExtGetTacticsBase(manager->TacticsId));
    return isHis ? GetAbilityBaseFromId(policy->val_1) : nullptr;
}

FComboNeed MatchFCombo(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboBase>& combo) {
    if (!card || !combo) return FComboNeed::None;
    // Where the combo asks for no play style, nobody in particular is needed.
    auto* need = combo->need_player_list.find([&](auto& one) { return one->ps_group_id != 0 && one->pos_idx == card->pos_idx; });
    if (!need) return FComboNeed::None;
    return FormationComboUtil::IsFormationComboEffectPlayer(card, *need) ? FComboNeed::Met : FComboNeed::Missed;
}

// ---- What it grants a squad

AbilitySummary ExtSetPolicy(const CoachAbilityRow& policy, const Array<AbilityRow>& granted) {
    if (granted.empty()) return {};
    return {.name = T("common_policy"), .num = granted.size(), .playerAbilityBaseList = granted, .managerAbilityBase = policy};
}

AbilitySummary ExtExtractPolicyInfo(const Ref<ClManagerData>& manager, const CardList& cards, int formationId, int tacticsId,
    Ref<Common::SSvFormationComboBase> combo) {
    auto policy = ExtIsPolicyAbility(manager);
    if (!policy) return {};
    auto& combos = manager->ManagerBase->formation_combo_list;
    if (!combo) combo = FormationComboUtil::GetValidFormationComboNotPlayer(formationId, tacticsId, combos);

    Array<AbilityRow> granted;
    for (auto& card : cards) {
        auto firstAbility = ExtGetValidPolicyAbilityBase(card, manager);
        if (!firstAbility) continue;
        if (!granted.contains(firstAbility)) granted.add(firstAbility);

        if (MatchFCombo(card, combo) != FComboNeed::Met) continue;
        if (auto secondAbility = GetAbilityBaseFromId(policy->val_2)) granted.add(secondAbility);
        break;  // a policy has no more than these two
    }
    return ExtSetPolicy(policy, granted);
}

AbilitySummary IsPolicyAbility(
    const Ref<SSvTeamDeckData>& deck, const CardList& cards, const Ref<Common::SSvFormationComboBase>& combo) {
    return deck ? ExtExtractPolicyInfo(ExtGetManagerData(deck), cards, deck->formation_id, deck->tactics_id, combo)
                : AbilitySummary();
}

// ---- What it grants a card

constexpr int kGranted = -1;  // in place of the awakening level that unlocks an ability

static bool isGranted(const Ref<SSvAbility>& ability, int id) {
    return ability && ability->ability_id() == id && ability->need_awake_level() == kGranted;
}

static Ref<SSvAbility> grant(int id) {
    constexpr int kUnlocked = 1;
    auto ability = New<SSvAbility>();
    ability->vals = {id, kUnlocked, kGranted};
    return ability;
}

static void setAbilities(
    const Ref<SSvPlayerDetail>& card, const Array<Ref<SSvAbility>>& abilities, const CoachAbilityRow& policy) {
    card->o_sc = CalcPlayerAbilityScoreId(card, abilities, policy);
    card->abis = abilities;
}

void UpdatePlayerPolicy(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager, const CoachAbilityRow& policy,
    const Ref<Common::SSvFormationComboBase>& combo) {
    if (!policy || !ExtGetValidPolicyAbilityBase(card, manager)) return;  // the policy is never for this player
    if (card->pos_idx < 1) return RemoveAllPolicy(card, policy);          // in the reserve, a policy grants nothing

    // He keeps what the policy has granted him, except its second ability where the combo doesn't need him.
    bool isNeeded = MatchFCombo(card, combo) == FComboNeed::Met && GetAbilityBaseFromId(policy->val_2);
    // Nobody is granted the second ability without the first, so any granted one tells that he has the first.
    bool hasFirst = card->abis.find([](auto& one) { return one && one->need_awake_level() == kGranted; });
    bool hasSecond = card->abis.find([&](auto& one) { return isGranted(one, policy->val_2); });
    auto abilities = card->abis.where([&](auto& one) { return isNeeded || !isGranted(one, policy->val_2); });

    // In the list of a player who can become a coach, the last entry stands for that coach, and stays the last. The first entry is
    // always an ability.
    bool canBecomeCoach = abilities.size() > 1 && ExtGetManagerBase(card->hc_id);
    auto add = [&](int id) {
        int end = abilities.size();
        abilities.insert(canBecomeCoach ? end - 1 : end, grant(id));
    };

    if (!hasFirst) add(policy->val_1);
    if (isNeeded && !hasSecond) add(policy->val_2);
    setAbilities(card, abilities, policy);
}

void RemoveAllPolicy(const Ref<SSvPlayerDetail>& card, const CoachAbilityRow& policy) {
    if (!card || !policy) return;
    auto isOwn = [&](auto& one) { return !isGranted(one, policy->val_1) && !isGranted(one, policy->val_2); };
    setAbilities(card, card->abis.where(isOwn), policy);
}

// Counts all abilities of a player, with those that his nickname, his trainings and his set of wear bring. The second
// ability of a policy counts for nothing, as on the server.
int CalcPlayerAbilityScoreId(
    const Ref<SSvPlayerDetail>& card, const Array<Ref<SSvAbility>>& abilities, const CoachAbilityRow& policy) {
    if (!card) return 0;
    Array<int> ids;
    for (auto& ability : abilities)
        if (IsUnlocked(ability) && !(policy && isGranted(ability, policy->val_2))) ids.add(ability->ability_id());
    if (auto nickname = GetNickname(card)) ids.addAll(nickname->ability_list);
    for (auto& training : card->loan_ress)
        if (training && training->abi_id) ids.add(training->abi_id);
    auto set = IsEnableWearSetEffect(card) ? GetEnableSetEffectWearGroup(card) : nullptr;
    if (set) ids.addAll(set->ability_id);

    int score = 0;
    for (int id : ids)
        if (auto ability = GetAbilityBaseFromId(id)) score += AbilityScore(ability->rank, card->lv);
    return score;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
