/*
 * Tells which abilities a player has and which of them count in a squad. An ability on a card is
 * joined with its row, whose view_attr gives its kind, and ValidAbility picks the first unlocked
 * one of a kind. The squad functions find the card of the captain or a key man by the unique id in
 * the deck, then ask for his place and his valid ability. Summaries gather such rows for display.
 * A card or row that can't be found gives null, false or 0.
 */
#include "model/ext/Abilities.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/ext/TeamRoll.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {
namespace {

// An ability without a row is of no kind.
bool isOfKind(const Ref<SSvAbility>& ability, int kind) {
    auto row = GetAbilityBase(ability);
    return row && row->view_attr == kind;
}

// There is no invalid type here: 0 or 5 also means the attack.
int keymanKind(int keymanType) {
    return keymanType == GameDef::TEAM_KEY_MAN_TYPE_DEFENCE ? GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_DEFENSE_KEYMAN
                                                            : GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_OFFENCE_KEYMAN;
}

// Empty places in the list are skipped, and an id that no card has gives null.
Ref<SSvPlayerDetail> cardOf(const CardList& cards, int64_t uniqId) {
    auto* card = cards.find([&](auto& one) { return one && one->uniq_id == uniqId; });
    return card ? *card : nullptr;
}

// Every row must be there, since sorting reads its id. Ids 12, 40 and 7 come out as 40, 12, 7,
// while `abilities` keeps its order. Without abilities the name stays empty.
AbilitySummary summaryOf(const Array<AbilityRow>& abilities, const char* heading) {
    AbilitySummary summary;
    summary.playerAbilityBaseList = abilities.sorted([](auto& a, auto& b) { return a->ability_id > b->ability_id; });
    summary.num = abilities.size();
    if (summary.num) summary.name = summary.num == 1 ? abilities[0]->name : T(heading);
    return summary;
}

}  // namespace

// ---- One ability

bool IsUnlocked(const Ref<SSvAbility>& ability) { return ability && ability->is_unlock() == 1; }  // 1: yes
// This check and the three after it look at the kind alone, so a locked ability passes too.
bool ExtIsCaptainAbility(const Ref<SSvAbility>& ability) {
    return isOfKind(ability, GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN);
}
bool ExtIsAreaAbility(const Ref<SSvAbility>& ability) {
    return isOfKind(ability, GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_AREA);
}
bool ExtIsCombinationAbility(const Ref<SSvAbility>& ability) {
    return isOfKind(ability, GameDef::PLAYER_ABILITY_VIEW_ATTR_COMBINATION_BUFF);
}
bool ExtIsKeymanAbility(const Ref<SSvAbility>& ability, int keymanType) { return isOfKind(ability, keymanKind(keymanType)); }

// With `unlockedOnly` false a locked ability passes as well. The row then goes to the overload
// below, which compares the tactics.
bool ExtIsCaptainSupportAbility(const Ref<SSvAbility>& ability, int tacticsId, bool unlockedOnly) {
    return (IsUnlocked(ability) || !unlockedOnly) && ExtIsCaptainSupportAbility(GetAbilityBase(ability), tacticsId);
}

bool ExtIsCaptainSupportAbility(const AbilityRow& ability, int tacticsId) {
    return ability && ability->view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN_SUPPORT &&
           ability->tgt_tactics == tacticsId;
}

// An unknown id gives 0.
int GetLaneTypeFromId(int abilityId) {
    auto row = GetAbilityBaseFromId(abilityId);
    return row ? row->lane_type : 0;
}

// ---- One player

AbilityRow ValidAbility(const Ref<SSvPlayerDetail>& card, int kind) {
    // The order on the card decides. If the first ability of this kind is locked and the second
    // and third are unlocked, the second is taken.
    auto* ability = card ? card->abis.find([&](auto& one) { return IsUnlocked(one) && isOfKind(one, kind); }) : nullptr;
    return ability ? GetAbilityBase(*ability) : nullptr;
}

AbilityRow ExtGetValidCaptainAbilityBase(const Ref<SSvPlayerDetail>& card) {
    return ValidAbility(card, GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN);
}
AbilityRow ExtGetValidKeymanAbilityBase(const Ref<SSvPlayerDetail>& card, int keymanType) {
    return ValidAbility(card, keymanKind(keymanType));
}
AbilityRow ExtGetValidAreaAbilityBase(const Ref<SSvPlayerDetail>& card) {
    return ValidAbility(card, GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_AREA);
}
AbilityRow ExtGetValidCombinationAbilityBase(const Ref<SSvPlayerDetail>& card) {
    return ValidAbility(card, GameDef::PLAYER_ABILITY_VIEW_ATTR_COMBINATION_BUFF);
}

// Tests just the first unlocked combination ability. If that one doesn't count with these tactics
// the result is null, even if the card has another one further on.
AbilityRow ExtGetValidCombinationAbilityBase(const Ref<SSvPlayerDetail>& card, int tacticsId) {
    auto ability = ExtGetValidCombinationAbilityBase(card);
    return ExtGetCombinationAbility(card, tacticsId, ability) ? ability : nullptr;
}

// Unlike ValidAbility this doesn't stop at the first ability of the kind, but goes on until one
// fits the tactics.
bool ExtHasCaptainSupportAbility(const Ref<SSvPlayerDetail>& card, int tacticsId) {
    constexpr bool kUnlockedOnly = true;
    return card && card->abis.find([&](auto& ability) { return ExtIsCaptainSupportAbility(ability, tacticsId, kUnlockedOnly); });
}

// ---- A squad

Ref<SSvPlayerDetail> ExtGetCaptainDetailData(const Ref<SSvTeamDeckData>& deck, const CardList& cards) {
    return deck ? cardOf(cards, TeamRoll(deck->rolls).captain) : nullptr;
}

Ref<SSvPlayerDetail> ExtGetKeymanDetailData(const Ref<SSvTeamDeckData>& deck, const CardList& cards, int keymanType) {
    // Types count from 1 and the list from 0: type 2 reads key_mans[1]. Type 0, or type 3 in a
    // list of two, gives null.
    bool isThere = deck && keymanType > 0 && keymanType <= deck->key_mans.size();
    return isThere ? cardOf(cards, deck->key_mans[keymanType - 1]) : nullptr;
}

// Both conditions are needed: a captain off the pitch, or one whose captain ability is still
// locked, makes this false.
bool ExtIsActiveCaptainAbility(const Ref<SSvTeamDeckData>& deck, const CardList& cards) {
    auto captain = ExtGetCaptainDetailData(deck, cards);
    return ExtIsField_PosIdx(captain) && ExtGetValidCaptainAbilityBase(captain);
}

// The type is used twice, for the place in key_mans and for the kind of ability. A key man of the
// defence who has only the ability for the attack is therefore not active.
bool ExtIsActiveKeymanAbility(const Ref<SSvTeamDeckData>& deck, const CardList& cards, int keymanType) {
    auto keyman = ExtGetKeymanDetailData(deck, cards, keymanType);
    return ExtIsField_PosIdx(keyman) && ExtGetValidKeymanAbilityBase(keyman, keymanType);
}

// The areas are passed on as given and aren't compared with the abilities.
AbilitySummary ExtSetArea(const Array<AbilityRow>& abilities, const Array<int>& areaTypes) {
    AbilitySummary summary = summaryOf(abilities, "common_area_ability");
    summary.areaTypeList = areaTypes;
    return summary;
}

AbilitySummary ExtSetCombination(const Array<AbilityRow>& abilities) {
    return summaryOf(abilities, "common_combination_ability");
}

AbilitySummary ExtExtractCombinationInfo(const CardList& fieldCards, int tacticsId) {
    Array<AbilityRow> active(0);
    // Each card adds at most one ability, and equal ones aren't merged. Two players with the same
    // ability give a num of 2 and the general heading instead of its name. That the cards are on
    // the pitch is up to the caller.
    for (auto& card : fieldCards)
        if (auto ability = ExtGetValidCombinationAbilityBase(card, tacticsId)) active.add(ability);
    return ExtSetCombination(active);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
