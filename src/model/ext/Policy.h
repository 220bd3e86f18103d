#pragma once

#include "model/ext/Abilities.h"

namespace Palvo {
class ClManagerData;
}

namespace Palvo::HttpRequest {
namespace Common {
struct SSvFormationComboBase;
struct SSvHeadcoachAbilityGroupBase;
struct SSvTacticsBase;
}  // namespace Common

inline namespace SSvExt {

using CoachAbilityRow = Ref<Common::SSvHeadcoachAbilityBase>;

// ---- Abilities of head coaches

Array<Ref<Common::SSvHeadcoachAbilityGroupBase>> GetManagerAbilityGroupBase(int managerId);
Array<Ref<Common::SSvHeadcoachAbilityGroupBase>> GetManagerAbilityGroupBaseFromId(int managerId, int abilityGroupId);
bool IsEssenceAbility(int abilityId);                                        // whether the id stands for a group of abilities
int GetManagerSpecialPositionForPosition(int headcoachId, int posDetailId);  // the icon of how he uses that position; 0 for none

// ---- A policy: a player who suits the coach's own tactics gets its first ability (val_1), and its second one (val_2) where
// the formation combo needs him. So it is while a squad is being arranged, before it is saved.

bool IsPolicy(const CoachAbilityRow& ability);
CoachAbilityRow ExtIsPolicyAbility(const Ref<ClManagerData>& manager);  // the policy that the manager has, or none
bool ExtGetPolicyAbility(
    const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager, const Ref<Common::SSvTacticsBase>& tactics);
AbilityRow ExtGetValidPolicyAbilityBase(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager);

enum class FComboNeed { None, Missed, Met };  // what a combo asks for at the place of the player
FComboNeed MatchFCombo(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboBase>& combo);

AbilitySummary ExtSetPolicy(const CoachAbilityRow& policy, const Array<AbilityRow>& granted);
// Without `combo`, the combo of the coach for this formation and these tactics counts.
AbilitySummary ExtExtractPolicyInfo(const Ref<ClManagerData>& manager, const CardList& cards, int formationId, int tacticsId,
    Ref<Common::SSvFormationComboBase> combo);
AbilitySummary IsPolicyAbility(
    const Ref<SSvTeamDeckData>& deck, const CardList& cards, const Ref<Common::SSvFormationComboBase>& combo);

// Change the abilities of the card and what they are worth.
void UpdatePlayerPolicy(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager, const CoachAbilityRow& policy,
    const Ref<Common::SSvFormationComboBase>& combo);
void RemoveAllPolicy(const Ref<SSvPlayerDetail>& card, const CoachAbilityRow& policy);
int CalcPlayerAbilityScoreId(
    const Ref<SSvPlayerDetail>& card, const Array<Ref<SSvAbility>>& abilities, const CoachAbilityRow& policy);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
