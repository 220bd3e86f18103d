/*
 * Answers questions about a player's card from its fields and from master data, and makes cards
 * and decks for display or for trying things out. Places in the squad are judged by ranges of
 * pos_idx, and positions by pd_id, which also selects the parameter in pms. Which career is
 * running, as told by IsInZIzav, changes who counts as lent and what healing costs. Most functions
 * only read; ExtMarkIsDispPlayer is the one that changes a card passed to it.
 */
#include "model/ext/Cards.h"

#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// Being below 1, this value also makes ExtIsReserve_PosIdx say yes. Where the difference matters,
// ask ExtIsDispPlayer as well.
constexpr int kOnlyShown = -9999999;  // in place of a place in the squad

static bool isBetween(int value, int first, int last) { return value >= first && value <= last; }

// ---- His place in the squad

int ExtGetPosIdxType(int posIdx) {
    // Whatever lies outside both ranges ends up as reserve, including 0 and kOnlyShown, so the
    // function has an answer for any number.
    if (isBetween(posIdx, GameDef::POS_IDX_G_0, GameDef::POS_IDX_F_10)) return GameDef::PLAYER_POS_IDX_TYPE_STAMEN;
    if (isBetween(posIdx, GameDef::POS_IDX_B_11, GameDef::POS_IDX_B_19)) return GameDef::PLAYER_POS_IDX_TYPE_BENCH;
    return GameDef::PLAYER_POS_IDX_TYPE_RESERVE;
}

int ExtGetPosIdxType(const Ref<SSvPlayerDetail>& card) { return ExtGetPosIdxType(card ? card->pos_idx : 0); }
// Without a card this says no, although ExtGetPosIdxType gives the reserve type for the same
// input.
bool ExtIsReserve_PosIdx(const Ref<SSvPlayerDetail>& card) { return card && card->pos_idx < 1; }
bool ExtIsField_PosIdx(const Ref<SSvPlayerDetail>& card) { return ExtGetPosIdxType(card) == GameDef::PLAYER_POS_IDX_TYPE_STAMEN; }
bool ExtIsBench_PosIdx(const Ref<SSvPlayerDetail>& card) { return ExtGetPosIdxType(card) == GameDef::PLAYER_POS_IDX_TYPE_BENCH; }

int GetPosDetailIdOnFormation(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationBase>& formation) {
    if (!formation || !ExtIsField_PosIdx(card)) return 0;
    int position = ExtPosIdx2PosDetailId(card->pos_idx, formation);  // -1 when the formation lacks this place
    return std::max(position, 0);
}

int GetPosDetailIdOnFormation(const Ref<SSvPlayerDetail>& card, int formationId) {
    return GetPosDetailIdOnFormation(card, ExtGetFormationBase(formationId, kStarters));
}

bool ExtIsFComboNeededPlayer(const Ref<SSvPlayerDetail>& card, const Ref<Common::SSvFormationComboNeedPlayer>& need) {
    auto style = ExtGetPlayStyle(card);
    // A country of 0 in the need lets players of any country pass. The group of the play style has
    // to match in either case.
    return need && style && style->group_id == need->ps_group_id && (need->country == 0 || need->country == card->country);
}

// ---- What he is

bool IsGK(const Ref<SSvPlayerDetail>& card) { return card && card->pd_id == GameDef::POS_DETAIL_GK; }
bool IsGK(const Ref<SSvPlayerDetailDisplay>& card) { return card && card->pd_id == GameDef::POS_DETAIL_GK; }

int ext_pdId_to_posId(int posDetailId) {
    // By detailed position, from the goalkeeper (1) and the defence (2) to the midfield (3) and the attack (4).
    constexpr int kPositions[] = {0, 1, 2, 2, 2, 3, 3, 3, 3, 4, 4, 4};
    // The table needs an entry for each id up to POS_DETAIL_CF, or the lookup would read past its
    // end. For example, id 4 gives 2, a defender, and id 5 gives 3, a midfielder. Ids outside the
    // range give 0.
    return isBetween(posDetailId, 0, GameDef::POS_DETAIL_CF) ? kPositions[posDetailId] : 0;
}

int ext_pdId_to_posId(const Ref<SSvPlayerDetail>& card) { return ext_pdId_to_posId(card ? card->pd_id : 0); }

// Behind TACTICS, there is a type for each position, in the order of the positions.
int ExtGetParamType(const Ref<SSvPlayerDetail>& card) {
    return card && isBetween(card->pd_id, 1, GameDef::POS_DETAIL_CF) ? card->pd_id + GameDef::PLAYER_PARAM_TYPE_TACTICS : 0;
}

Ref<SSvParamater> ExtGetParam(const Ref<SSvPlayerDetail>& card) {
    // Type 0 stands for no card or no valid position, so checking it also makes sure that there is
    // a card before pms is read.
    int type = ExtGetParamType(card);
    return type ? card->pms.get(type - 1) : nullptr;  // the list begins with type 1
}

Rarity ExtEnumRarity(const Ref<SSvPlayerDetail>& card) {
    // The range check comes before the cast, so that a number without a name in the enum can't get
    // through. A stored 0 or 7 becomes Common, and 7 would otherwise be Max.
    return card && isBetween(card->rarity, int(Rarity::Uncommon), int(Rarity::UR)) ? Rarity(card->rarity) : Rarity::Common;
}

template <class Card>
static String shortName(const Card& card) {
    // The full name steps in when the short one is empty. Without a card the text is empty.
    return !card ? "" : card->s_name.empty() ? card->name : card->s_name;
}
String GetShortOfDefaultName(const Ref<SSvPlayerDetail>& card) { return shortName(card); }
String GetShortOfDefaultName(const Ref<SSvPlayerDetailDisplay>& card) { return shortName(card); }
bool IsAwaken(const Ref<SSvPlayerDetail>& card) { return card && (card->aw_lv > 0 || card->evol_cnt > 0); }

bool IsRorizirodi(const Ref<SSvPlayerDetail>& card) { return card && card->d_type == GameDef::PLAYER_DATA_TYPE_EDIT; }
bool IsRorizirodi(const Ref<SSvPlayerDetailDisplay>& card) { return card && card->d_type == GameDef::PLAYER_DATA_TYPE_EDIT; }
bool IsRorizirodi(const Ref<SSvModelInfo>& model) { return model && model->photo_uniq_id > 0; }
bool IsKLDPlayer(const Ref<SSvPlayerDetail>& card) {
    return card && (card->d_type == GameDef::PLAYER_DATA_TYPE_NORMAL || card->d_type == GameDef::PLAYER_DATA_TYPE_EDIT);
}

bool IsRental(const Ref<SSvPlayerDetail>& card) {
    // Lent means belonging to the other career. In the second career those are the cards of the
    // main one, normal or edited; in the main career they are the ZIZAV cards.
    return IsInZIzav() ? IsKLDPlayer(card) : card && card->d_type == GameDef::PLAYER_DATA_TYPE_ZIZAV;
}

bool ExtIsRented(const Ref<SSvPlayerDetail>& card, const Array<int64_t>& rentalList) {
    // The list holds uniq_id, whereas ExtIsNew looks for d_id. The two kinds of list can't stand
    // in for each other.
    return card && rentalList.contains(card->uniq_id);
}
bool ExtIsNew(const Ref<SSvPlayerDetail>& card, const Array<int>& newIds) { return card && newIds.contains(card->d_id); }

// ---- What he can do now

bool ExtIsSuspended(const Ref<SSvPlayerDetail>& card) {
    return card && (card->inj_week > 0 || card->is_loan == 1 || card->sus_match > 0);
}
// The card has to be tested here too: ExtIsSuspended says no without a card, and turning that
// round would make a missing player available.
bool ExtAvailableTransferPlayer(const Ref<SSvPlayerDetail>& card) { return card && !ExtIsSuspended(card); }
bool ExtIsTransferTraining(const Ref<SSvPlayerDetail>& card) { return card && card->is_loan == 1; }

bool ExtHasAvailableTrainingSlot(const Ref<SSvPlayerDetail>& card) {
    if (!card) return false;
    int unlocked = card->loan_ress.where([](auto& slot) { return slot->is_unlock() != 0; }).size();
    int used = card->loan_ress.where([](auto& slot) { return slot->loan_id != 0; }).size();
    // With 3 unlocked slots and 2 filled ones the answer is yes, with 3 and 3 it is no. With 0
    // unlocked the first test decides, since 0 and 0 would otherwise count as full.
    return unlocked == 0 || unlocked != used;
}

bool IsOverflowAbility(const Ref<SSvPlayerDetail>& card) {
    // When all slots are locked, nothing is found and the answer is yes.
    // ExtHasAvailableTrainingSlot says yes to that card as well, so neither function is the
    // opposite of the other.
    return !card || !card->loan_ress.find([](auto& slot) { return slot->is_unlock() == 1 && slot->loan_id == 0; });
}

int IsInZIzav() { return !GameMode::isMainCareer(); }  // a number, since master data have it as a key

Ref<Common::SSvPlayerInjuryRecoveryCost> ExtGetInjuryBase(const Ref<SSvPlayerDetail>& card) {
    return card ? BaseData::PlayerInjuryRecoveryCost().get(IsInZIzav()).get(card->rarity) : nullptr;
}

Ref<SSvPrize> CostOfHealing(const Ref<SSvPlayerDetail>& card) {
    auto row = ExtGetInjuryBase(card);
    if (!row) return nullptr;
    // The row belongs to the master data, which all callers share. Multiplying its own cost would
    // raise the price with each call. As an example, 500 a week for 3 weeks makes 1500.
    auto cost = clone(row->cost);
    cost->num *= card->inj_week;
    return cost;
}

// A row is for players from its lowest level up to that of the next row, and the last row for all others. Where this number of
// limit breaks has no rows of its own, those for 0 count.
Ref<Common::SSvPlayerRetirePrizeBase> ExtGetRetireBase(int rarity, int level, int retireType, int breakthrough) {
    auto byBreakthrough = BaseData::PlayerRetirePrize().get(rarity).get(retireType);
    auto rows = byBreakthrough.get(byBreakthrough.contains(breakthrough) ? breakthrough : 0);
    // The rows must be sorted by min_level. With rows from 1, 20 and 50, level 35 lies within 20
    // to 49 and gets the second row. Level 50 matches none of the ranges and gets the last row
    // below, as would a level under the first minimum.
    for (int i = 0; i + 1 < rows.size(); ++i)
        if (isBetween(level, rows[i]->min_level, rows[i + 1]->min_level - 1)) return rows[i];
    return rows.get(rows.size() - 1);
}

Ref<Common::SSvPlayerRetirePrizeBase> ExtGetRetireBase(const Ref<SSvPlayerDetail>& card) {
    return card ? ExtGetRetireBase(card->rarity, card->lv, card->retire_type, card->lb_cnt) : nullptr;
}

// ---- Cards that are made or chosen here

void ExtMarkIsDispPlayer(const Ref<SSvPlayerDetail>& card) {
    // This overwrites his real place, so a card that is still used in the squad should not be
    // passed in.
    if (card) card->pos_idx = kOnlyShown;
}

bool ExtIsDispPlayer(const Ref<SSvPlayerDetail>& card) { return card && card->pos_idx == kOnlyShown; }

Ref<SSvPlayerDetail> ExtToPlayerDetail(const Ref<SSvPlayerDetailDisplay>& card) {
    if (!card) return nullptr;
    auto made = New<SSvPlayerDetail>();
    copySameFields(*card, *made);
    // The mark and the resets follow the copy, so that no copied field can overwrite them. With
    // evol_cnt at 0, IsAwaken depends on aw_lv alone for such a card.
    ExtMarkIsDispPlayer(made);

    // What only players of the squad show: evolution, nickname, long comment, and what he does as an assistant.
    made->evol_cnt = made->syn_p = made->syn_id = made->has_flv = 0;
    made->hc_assistant = nullptr;
    return made;
}

Array<Ref<SSvPlayerDetail>> SelectFromSkill(const Array<Ref<SSvPlayerDetail>>& cards, int skillId, int level) {
    return cards.where([&](auto& card) {
        // Id and level must match in one and the same skill, and the level exactly: a higher one
        // doesn't count.
        return card->ps_skls.find(
            [&](auto& skill) { return skill->cur_skill_id() == skillId && skill->cur_skill_level() == level; });
    });
}

Ref<SSvTeamDeckData> ExtGetClone(const Ref<SSvTeamDeckData>& deck) {
    if (!deck) return nullptr;
    auto made = shallowCopy(deck);  // the players themselves stay shared; their lists are copied below
    // The coaches' ids are cleared together with the objects below, so that the two can't
    // contradict each other in the new deck.
    made->hc_id = made->ac_id = made->flag_graph_change = 0;
    made->hc_assistant = made->ac_assistant = nullptr;
    made->bonus = nullptr;
    made->key_mans = nullptr;
    made->club_buff = nullptr;

    // With lists of its own, the new deck can swap players or places without touching the old one.
    // A change to a player himself still shows in both.
    made->player_uid_list = deck->player_uid_list.copy();
    made->t_evals = deck->t_evals.copy();
    made->rolls = deck->rolls.copy();
    made->player_detail_list = deck->player_detail_list.copy();
    made->gameplan_list = deck->gameplan_list.copy();
    made->pos_list = deck->pos_list.copy();
    return made;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
