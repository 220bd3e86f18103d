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

// What the essences of a manager hold: all of them, or only the one with this id.
Array<Ref<Common::SSvHeadcoachAbilityGroupBase>> GetManagerAbilityGroupBase(int managerId);
Array<Ref<Common::SSvHeadcoachAbilityGroupBase>> GetManagerAbilityGroupBaseFromId(int managerId, int abilityGroupId);
bool IsEssenceAbility(int abilityId);  // whether it is an essence, which holds several others
// The icon of a position that this manager uses in two ways, such as for attack and midfield; 0 if he doesn't.
int GetManagerSpecialPositionForPosition(int headcoachId, int posDetailId);

// ---- A policy: a player who suits the coach's own tactics gets its first ability (val_1), and its second one (val_2) where
// the formation combo needs him. The server grants them when a squad is saved. While it is still being arranged, these functions
// show what that will bring.

bool IsPolicy(const CoachAbilityRow& ability);
CoachAbilityRow ExtIsPolicyAbility(const Ref<ClManagerData>& manager);  // the policy that the manager has, or none
// Whether these tactics are the manager's and the player's as well.
bool ExtGetPolicyAbility(
    const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager, const Ref<Common::SSvTacticsBase>& tactics);
// The first ability of the manager's policy, if the player gets it.
AbilityRow ExtGetValidPolicyAbilityBase(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager);

enum class FComboNeed { None, Missed, Met };  // what a combo asks for at the place of the player
FComboNeed MatchFCombo(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboBase>& combo);

// Makes a summary of what a policy is known to grant.
AbilitySummary ExtSetPolicy(const CoachAbilityRow& policy, const Array<AbilityRow>& granted);
// What the manager's policy grants a squad. Without `combo`, his combo for this formation and these tactics counts.
AbilitySummary ExtExtractPolicyInfo(const Ref<ClManagerData>& manager, const CardList& cards, int formationId, int tacticsId,
    Ref<Common::SSvFormationComboBase> combo);
// The same for the manager of the deck. It is no question, whatever the name says.
AbilitySummary IsPolicyAbility(
    const Ref<SSvTeamDeckData>& deck, const CardList& cards, const Ref<Common::SSvFormationComboBase>& combo);

// Gives the card what the policy grants it at its present place, and takes away what it no longer grants. The card's score for
// abilities follows, as it does in RemoveAllPolicy.
void UpdatePlayerPolicy(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& manager, const CoachAbilityRow& policy,
    const Ref<Common::SSvFormationComboBase>& combo);
void RemoveAllPolicy(const Ref<SSvPlayerDetail>& card, const CoachAbilityRow& policy);
// What the player's abilities would be worth if his card had these.
int CalcPlayerAbilityScoreId(
    const Ref<SSvPlayerDetail>& card, const Array<Ref<SSvAbility>>& abilities, const CoachAbilityRow& policy);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
