#pragma once

#include "model/ext/Formations.h"

namespace Palvo::HttpRequest {
struct SSvModelInfo;
struct SSvParamater;
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvPrize;
struct SSvTeamDeckData;
namespace Common {
struct SSvFormationBase;
struct SSvFormationComboNeedPlayer;
struct SSvPlayerInjuryRecoveryCost;
struct SSvPlayerRetirePrizeBase;
}  // namespace Common

// What the card of a player tells. Without a card, the answer is no, none or 0, if nothing else is said.
inline namespace SSvExt {

// ---- His place in the squad

bool ExtIsReserve_PosIdx(const Ref<SSvPlayerDetail>& card);
bool ExtIsField_PosIdx(const Ref<SSvPlayerDetail>& card);
bool ExtIsBench_PosIdx(const Ref<SSvPlayerDetail>& card);
int ExtGetPosIdxType(int posIdx);                        // 1 a starter, 2 on the bench, 3 in reserve
int ExtGetPosIdxType(const Ref<SSvPlayerDetail>& card);  // 3 without a card
// His detailed position in this formation; 0 when he is not on the pitch.
int GetPosDetailIdOnFormation(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationBase>& formation);
int GetPosDetailIdOnFormation(const Ref<SSvPlayerDetail>& card, int formationId);
// Whether he is the kind of player that a formation combo needs there.
bool ExtIsFComboNeededPlayer(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboNeedPlayer>& need);

// ---- What he is

bool IsGK(const Ref<SSvPlayerDetail>& card);
bool IsGK(const Ref<SSvPlayerDetailDisplay>& card);
int ext_pdId_to_posId(int posDetailId);  // goalkeeper, defender, midfielder, forward: 1 to 4
int ext_pdId_to_posId(const Ref<SSvPlayerDetail>& card);
int ExtGetParamType(const Ref<SSvPlayerDetail>& card);                      // the type of the parameter that ExtGetParam returns
Ref<SSvParamater> ExtGetParam(const Ref<SSvPlayerDetail>& card);            // tells how well he fits his own position
enum class Rarity { Common = 1, Uncommon, Bronze, Silver, Gold, UR, Max };  // no card has Max
Rarity ExtEnumRarity(const Ref<SSvPlayerDetail>& card);
String GetShortOfDefaultName(const Ref<SSvPlayerDetail>& card);
String GetShortOfDefaultName(const Ref<SSvPlayerDetailDisplay>& card);
bool IsAwaken(const Ref<SSvPlayerDetail>& card);

bool IsRorizirodi(const Ref<SSvPlayerDetail>& card);  // made from a photo
bool IsRorizirodi(const Ref<SSvPlayerDetailDisplay>& card);
bool IsRorizirodi(const Ref<SSvModelInfo>& model);
bool IsKLDPlayer(const Ref<SSvPlayerDetail>& card);  // whether he belongs to the main career
bool IsRental(const Ref<SSvPlayerDetail>& card);     // whether the other career has lent him
// Whether he is on loan between the careers, in either direction, by the server's list.
bool ExtIsRented(const Ref<SSvPlayerDetail>& card, const Array<int64_t>& rentalList);
bool ExtIsNew(const Ref<SSvPlayerDetail>& card, const Array<int>& newIds);

// ---- What he can do now

bool ExtIsSuspended(const Ref<SSvPlayerDetail>& card);              // whether he is hurt, abroad or banned
bool ExtAvailableTransferPlayer(const Ref<SSvPlayerDetail>& card);  // whether he can go abroad for training
bool ExtIsTransferTraining(const Ref<SSvPlayerDetail>& card);       // whether he is abroad
// What he learns abroad fills one of his slots. Asked before a training: whether he would keep all that he has learnt so far.
// True also while all his slots are locked.
bool ExtHasAvailableTrainingSlot(const Ref<SSvPlayerDetail>& card);
// Asked after a training: whether no unlocked slot is free for what he has learnt. True also without a card.
bool IsOverflowAbility(const Ref<SSvPlayerDetail>& card);
int IsInZIzav();                                                                              // 1 in the second career, else 0
Ref<Common::SSvPlayerInjuryRecoveryCost> ExtGetInjuryBase(const Ref<SSvPlayerDetail>& card);  // the price of healing one week
Ref<SSvPrize> CostOfHealing(const Ref<SSvPlayerDetail>& card);  // the price of healing all weeks that he would still be hurt
// What the user gets for a player whom he sells. `retireType` is a RETIRE_PLAYER_TYPE_ of GameDef, `breakthrough` the number of
// the player's limit breaks.
Ref<Common::SSvPlayerRetirePrizeBase> ExtGetRetireBase(int rarity, int level, int retireType, int breakthrough);
Ref<Common::SSvPlayerRetirePrizeBase> ExtGetRetireBase(const Ref<SSvPlayerDetail>& card);

// ---- Cards that are made or chosen here

void ExtMarkIsDispPlayer(const Ref<SSvPlayerDetail>& card);  // for a player who is only shown, and not in the squad
bool ExtIsDispPlayer(const Ref<SSvPlayerDetail>& card);
Ref<SSvPlayerDetail> ExtToPlayerDetail(const Ref<SSvPlayerDetailDisplay>& card);
// The players whose play style has this skill at this level.
Array<Ref<SSvPlayerDetail>> SelectFromSkill(const Array<Ref<SSvPlayerDetail>>& cards, int skillId, int level);
// A deck of its own with the same players in the same places, but without coaches, key men and bonuses.
Ref<SSvTeamDeckData> ExtGetClone(const Ref<SSvTeamDeckData>& deck);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
