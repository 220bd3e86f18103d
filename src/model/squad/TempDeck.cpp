#include "model/squad/TempDeck.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "evaluation/Bonuses.h"
#include "evaluation/Tasks.h"
#include "model/ClManagerData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Banners.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Policy.h"

namespace Palvo {

using namespace HttpRequest;

namespace {

constexpr int kPlaces = GameDef::POS_IDX_B_19;  // of the starters and the bench

TempDeck::Card find(const TempDeck::Cards& cards, int64_t uid) {
    auto* card = cards.find([&](auto& one) { return one && one->uniq_id == uid; });
    return card ? *card : nullptr;
}

// Changes the bonuses that depend on how well he fits his position.
void rescale(SSvPlayerDetail& card, float oldFit, float newFit) {
    enum { kType, kValue, kFullValue, kBuffSize };  // what a buff holds; kValue is what it is worth at his position
    for (auto& param : card.pms) {
        // The types after TACTICS only tell how well he fits each position.
        if (!param || param->pm_type < 1 || param->pm_type > GameDef::PLAYER_PARAM_TYPE_TACTICS) continue;
        for (auto& buff : param->buffs)
            if (buff && buff->vals.size() == kBuffSize && DependsOnFit(buff->buff_type()))
                buff->vals[kValue] = Ceil(newFit * float(ExtGetInitBuffValue(*buff, oldFit)));
    }
}

}  // namespace

TempDeck::Card FreePlace(int posIdx) {
    auto card = New<SSvPlayerDetail>();
    card->is_empty = 1;
    card->pos_idx = posIdx;
    card->uniq_id = -posIdx;  // no player's is negative
    return card;
}

TempDeck::TempDeck(const Ref<SSvTeamDeckData>& deck, const Cards& squad)
    : ssvDeck(deck), PosList(deck->pos_list), mRolls(deck->rolls), mKeyMen(deck->key_mans) {
    auto formation = GetFormation();
    for (int posIdx = 1; posIdx <= kPlaces; ++posIdx) {
        int64_t uid = deck->player_uid_list.get(posIdx - 1);
        // The cards of the deck show what its coaches add. Those of the squad may not.
        Card known = find(deck->player_detail_list, uid);
        if (!known) known = find(squad, uid);

        Card card;
        if (!uid) {
            card = FreePlace(posIdx);
        } else if (known) {
            card = shallowCopy(known);
        } else {
            card = New<SSvPlayerDetail>();
            card->uniq_id = uid;  // he is in neither list, but the server must not lose him
        }

        card->pos_idx = posIdx;
        // On the bench he is worth what his card says: only the pitch asks for another position than his own.
        if (ExtIsField_PosIdx(card)) card->pl_evals = CalcPlayerEvalGraph(card, posIdx, formation, deck).graph.ToArray();
        mCards.add(card);
    }
}

// ---- Who plays

TempDeck::Cards TempDeck::GetFieldDetails() const {
    return mCards.where([](auto& card) { return !card->is_empty && ExtIsField_PosIdx(card); });
}

TempDeck::Card TempDeck::GetPlayerDetail(int64_t uid) const { return find(mCards, uid); }

int TempDeck::GetPlayerPosIdx(int64_t uid) const {
    auto card = GetPlayerDetail(uid);
    return card ? card->pos_idx : 0;
}

Array<int64_t> TempDeck::GetUidList() const {
    return mCards.map([](auto& card) { return card->is_empty ? 0 : card->uniq_id; });
}

bool TempDeck::IsChanged() const {
    auto uids = GetUidList();
    auto& before = ssvDeck->player_uid_list;
    int places = std::min(before.size(), uids.size());  // the server's list may leave out the last places
    return !std::equal(before.begin(), before.begin() + places, uids.begin());
}

// Formations are listed by how many play. In a deck, that is always eleven.
TempDeck::Formation TempDeck::GetFormation() const { return ExtGetFormationBase(ssvDeck, kStarters); }

// ---- What it is worth

FormationComboUtil::ValidCombo TempDeck::GetValidFormationCombo() const {
    auto headcoach = ExtGetManagerBase(ssvDeck);
    if (!headcoach) return {};
    return FormationComboUtil::GetValidFormationCombo(
        mCards, ssvDeck->formation_id, ssvDeck->tactics_id, headcoach->formation_combo_list);
}

TeamGraph TempDeck::CalcTeamEvalGraph() const {
    auto [combo, level] = GetValidFormationCombo();
    TeamView view = {.tacticsId = ssvDeck->tactics_id,
        .formation = GetFormation(),
        .combo = combo,
        .comboRate = ExtGetComboEffectRate(level),
        .headcoach = ExtGetManagerBase(ssvDeck)};
    return HttpRequest::CalcTeamEvalGraph(mCards, view);
}

// ---- Changing it

// Gives a player the ability that the manager's policy has for him, if there is one.
static void grantPolicyAbility(const TempDeck::Card& card, const Ref<SSvTeamDeckData>& deck) {
    auto manager = ExtGetManagerData(deck);
    auto policy = ExtIsPolicyAbility(manager);  // the policy itself, or none
    if (!policy) return;

    // The combo that formation and tactics allow, whoever plays where.
    auto& combos = manager->ManagerBase->formation_combo_list;
    auto combo = FormationComboUtil::GetValidFormationComboNotPlayer(deck->formation_id, deck->tactics_id, combos);
    UpdatePlayerPolicy(card, manager, policy, combo);
}

TempDeck TempDeck::With(int formationId, int tacticsId) const {
    TempDeck changed(*this);
    changed.ssvDeck = clone(ssvDeck);
    if (formationId) changed.ssvDeck->formation_id = formationId;
    if (tacticsId) changed.ssvDeck->tactics_id = tacticsId;
    auto oldFormation = GetFormation();
    changed.mCards =
        mCards.map([&](auto& card) { return card->is_empty ? card : changed.moved(card, oldFormation, card->pos_idx); });
    return changed;
}

TempDeck::Card TempDeck::CardAt(int posIdx, const Card& card) const { return moved(card, GetFormation(), posIdx); }

TempDeck::Card TempDeck::moved(const Card& card, const Formation& oldFormation, int posIdx) const {
    // The part of his parameters that the player keeps at a place of a formation.
    auto fitAt = [&](int place, auto& formation) { return ExtCalcDebuff(card, ExtPosIdx2PosDetailId(place, formation)); };
    auto formation = GetFormation();
    auto made = clone(card);
    rescale(*made, fitAt(card->pos_idx, oldFormation), fitAt(posIdx, formation));
    made->pos_idx = posIdx;
    made->form_pd = GetPosDetailIdOnFormation(made, formation);

    // What the coaches bring him there. The assistant does nothing for the reserve.
    auto assistant = posIdx ? ExtGetAssistantData(ssvDeck) : nullptr;
    SetAssistantBonus(*made, ExtCalcExtAcBuffs(made, assistant), fitAt(posIdx, formation));
    grantPolicyAbility(made, ssvDeck);

    auto [graph, score] = CalcPlayerEvalGraph(made, posIdx, formation, ssvDeck);
    made->pl_evals = graph.ToArray();
    made->pl_gr_sc = score;
    made->pl_gr = ExtScore2Grade(score);
    return made;
}

TempDeck::Card TempDeck::swap(const Card& one, const Card& other) {
    int from = GetPlayerPosIdx(one->uniq_id);  // 0 for a player of the reserve
    int to = GetPlayerPosIdx(other->uniq_id);
    // The deck's own cards are moved, if it has them: the given ones may come from a list, and know nothing of the deck.
    auto first = CardAt(to, from ? mCards[from - 1] : one);
    auto second = CardAt(from, to ? mCards[to - 1] : other);
    std::swap(first->pos_id, second->pos_id);  // goalkeeper, defender and so on: that of the place

    if (to) mCards[to - 1] = first;
    if (from) mCards[from - 1] = second;
    if (!from || !to) updateBandieraBonuses();  // makes new cards, so the one to return is asked of the deck
    return from ? mCards[from - 1] : second;
}

// A player with a Bandiera ability lifts others in the deck, so their bonuses change when he joins or leaves it.
void TempDeck::updateBandieraBonuses() {
    constexpr bool kEachOnce = true;
    auto bandieras = ExtExtractBanderiaBases(mCards, kEachOnce);
    auto formation = GetFormation();
    for (auto& card : mCards) {
        if (card->is_empty) continue;
        card = clone(card);  // TryPlayer() does this on a deck that shares its cards with the real one
        SetFlagBonus(*card, bandieras, ExtCalcDebuff(card, ExtPosIdx2PosDetailId(card->pos_idx, formation)));
    }
}

// Two players of the reserve have no places that they could change.
bool TempDeck::canSwap(const Card& one, const Card& other) const {
    return !one->is_empty && !other->is_empty && (GetPlayerDetail(one->uniq_id) || GetPlayerDetail(other->uniq_id));
}

void TempDeck::ChangePlayer(const Card& one, const Card& other) {
    if (!canSwap(one, other)) return;
    swap(one, other);

    // When the line-up is saved, the server compares it with the last one, and knows nothing of the changes in between. So each
    // change begins with the tasks that the server knows.
    ssvDeck->rolls = mRolls;
    ssvDeck->key_mans = mKeyMen;
    PassTasksOn(*ssvDeck, GetUidList());
}

TempDeck::Trial TempDeck::TryPlayer(const Card& one, const Card& other) const {
    if (!canSwap(one, other)) return {other, CalcTeamEvalGraph()};
    TempDeck trial(*this);
    trial.mCards = mCards.copy();
    auto player = trial.swap(one, other);
    return {player, trial.CalcTeamEvalGraph()};
}

void TempDeck::PositionEdit(int64_t uid, const Ref<SSvPosition>& position, int plan) {
    int place = GetPlayerPosIdx(uid) - 1;
    if (place < 0 || place >= PosList.get(plan).size()) return;
    PosList = PosList.copy();  // the server's deck, which has the same lists, keeps its own positions
    PosList[plan] = PosList[plan].copy();
    PosList[plan][place] = position;
}

void TempDeck::UpdatePlayer(const Card& card) {
    if (int posIdx = GetPlayerPosIdx(card->uniq_id)) mCards[posIdx - 1] = CardAt(posIdx, card);
}

}  // namespace Palvo
