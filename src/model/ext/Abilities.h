#pragma once

#include "evaluation/Abilities.h"

namespace Palvo::HttpRequest {
struct SSvAbility;
struct SSvTeamDeckData;
namespace Common {
struct SSvHeadcoachAbilityBase;
}  // namespace Common

// Abilities of players, and which of them count in a squad.
inline namespace SSvExt {

using CardList = Array<Ref<SSvPlayerDetail>>;

// ---- One ability

bool IsUnlocked(const Ref<SSvAbility>& ability);
bool ExtIsCaptainAbility(const Ref<SSvAbility>& ability);
bool ExtIsAreaAbility(const Ref<SSvAbility>& ability);
bool ExtIsCombinationAbility(const Ref<SSvAbility>& ability);
// `keymanType`: 2 for the defence, any other for the attack.
bool ExtIsKeymanAbility(const Ref<SSvAbility>& ability, int keymanType);
// Whether it is one that helps the captain while the team has these tactics.
bool ExtIsCaptainSupportAbility(const Ref<SSvAbility>& ability, int tacticsId, bool unlockedOnly);
bool ExtIsCaptainSupportAbility(const AbilityRow& ability, int tacticsId);
int GetLaneTypeFromId(int abilityId);  // a number of `Lane`: where on the pitch it lifts players

// ---- One player. His first unlocked ability of a kind is the valid one.

AbilityRow ValidAbility(const Ref<SSvPlayerDetail>& card, int kind);  // `kind`: a PLAYER_ABILITY_VIEW_ATTR_…
AbilityRow ExtGetValidCaptainAbilityBase(const Ref<SSvPlayerDetail>& card);
AbilityRow ExtGetValidKeymanAbilityBase(const Ref<SSvPlayerDetail>& card, int keymanType);
AbilityRow ExtGetValidAreaAbilityBase(const Ref<SSvPlayerDetail>& card);
AbilityRow ExtGetValidCombinationAbilityBase(const Ref<SSvPlayerDetail>& card);
AbilityRow ExtGetValidCombinationAbilityBase(const Ref<SSvPlayerDetail>& card, int tacticsId);  // if it counts with these tactics
bool ExtHasCaptainSupportAbility(const Ref<SSvPlayerDetail>& card, int tacticsId);

// ---- A squad. The abilities of its captain and key men are active while they are on the pitch.

Ref<SSvPlayerDetail> ExtGetCaptainDetailData(const Ref<SSvTeamDeckData>& deck, const CardList& cards);
Ref<SSvPlayerDetail> ExtGetKeymanDetailData(const Ref<SSvTeamDeckData>& deck, const CardList& cards, int keymanType);
bool ExtIsActiveCaptainAbility(const Ref<SSvTeamDeckData>& deck, const CardList& cards);
bool ExtIsActiveKeymanAbility(const Ref<SSvTeamDeckData>& deck, const CardList& cards, int keymanType);

// The active abilities of one kind. A summary without any is false.
struct AbilitySummary {
    String name;  // that of the only ability, or a heading for several
    int num = 0;
    Array<AbilityRow> playerAbilityBaseList;                  // the highest id first
    Array<int> areaTypeList;                                  // the areas of the pitch in which an area ability counts
    Ref<Common::SSvHeadcoachAbilityBase> managerAbilityBase;  // the policy that has given them, in a summary of ExtSetPolicy()
    explicit operator bool() const { return num > 0; }
};
// The first two make a summary of abilities that are known to be active; the third one finds them.
AbilitySummary ExtSetArea(const Array<AbilityRow>& abilities, const Array<int>& areaTypes);
AbilitySummary ExtSetCombination(const Array<AbilityRow>& abilities);
AbilitySummary ExtExtractCombinationInfo(const CardList& fieldCards, int tacticsId);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
