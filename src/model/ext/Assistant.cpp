/*
 * Works out what an assistant coach adds to players and to the graph of a team, and converts bonus
 * values. A deck is turned into ClManagerData, whose list of places says which players profit and
 * whose list of buffs says by how much. The flags mark the axes of the graph that such a buff
 * touches, either from the bonuses already on a card or from the coach's own list.
 */
#include "model/ext/Assistant.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/BaseData.h"
#include "model/ClManagerData.h"
#include "model/ext/Numbers.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// Axes count from 1, and 0 means that the parameter belongs to none: axis 3 sets flags[2].
static void markAxis(AcBuffFlgs& flags, int paramType) {
    if (int axis = GetParamRoughType(paramType)) flags[size_t(axis - 1)] = true;
}

// Tactics, position and playstyle must all fit. One place has to match both position and playstyle
// group, so two places that match one each don't count.
bool ExtIsChildrenPlayer(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& assistant) {
    if (!assistant || !card || card->is_empty) return false;
    auto tactics = BaseData::Tactics().get(card->tact_attr);
    auto style = BaseData::PlayerPlaystyle().get(card->ps_id);
    if (!tactics || tactics->tactics_id != assistant->TacticsId || !style) return false;
    return assistant->ChildrenInfoList.find(
        [&](auto& place) { return place.mPosDetail == card->pd_id && place.mPlayerInfo->ps_group_id == style->group_id; });
}

AcBuffs ExtCalcExtAcBuffs(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& assistant) {
    AcBuffs buffs;
    buffs.fill(0);  // not none, for which the bonuses on the card would count
    // Buffs of the same type aren't added up: the last one in the list wins.
    if (ExtIsChildrenPlayer(card, assistant))
        for (auto& buff : assistant->AssistantBuffList) buffs[size_t(GetParamTypeIndex(buff.mType))] = buff.mValue;
    return buffs;
}

// Reads the bonuses that the card already carries, so no coach is needed. One bonus from an
// assistant is enough to mark the axis.
AcBuffFlgs ExtGetAcBuffFlgs4Player(const Ref<SSvPlayerDetail>& card) {
    AcBuffFlgs flags{};
    if (!card) return flags;
    auto isFromAssistant = [](auto& buff) {
        return buff && buff->buff_type() == GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH;
    };
    for (auto& param : card->pms)
        if (param && param->buffs.find(isFromAssistant)) markAxis(flags, param->pm_type);
    return flags;
}

AcBuffFlgs ExtGetAcBuffFlgs4Team(const Ref<SSvTeamDeckData>& deck, Ref<ClManagerData> assistant) {
    AcBuffFlgs flags{};
    // A coach given by the caller comes before the one in the deck.
    if (!assistant && deck && deck->ac_id > 0 && deck->ac_assistant) assistant = ExtGetAssistantData(deck);
    if (!assistant) return flags;
    for (auto& buff : assistant->AssistantBuffList) markAxis(flags, buff.mType);
    return flags;
}

EvaluateGraph team_evaluation(const Ref<SSvTeamDeckData>& deck, const Ref<ClManagerData>& assistant) {
    if (!deck) return {};
    EvaluateGraph graph(deck->t_evals);
    graph.acBuffFlgs = ExtGetAcBuffFlgs4Team(deck, assistant);
    return graph;
}

// Goes by the deck's own number, not by its place in the list.
Ref<SSvTeamDeckData> DeckOf(const Array<Ref<SSvTeamDeckData>>& decks, int deckIdx) {
    auto* deck = decks.find([&](auto& one) { return one && one->deck_idx == deckIdx; });
    return deck ? *deck : nullptr;
}

Ref<ClManagerData> ExtGetManagerData(const Ref<SSvTeamDeckData>& deck) {
    return deck ? New<ClManagerData>(deck->hc_id, deck->hc_assistant, deck->bonus) : nullptr;
}

Ref<ClManagerData> ExtGetAssistantData(const Ref<SSvTeamDeckData>& deck) {
    return deck ? New<ClManagerData>(deck->ac_id, deck->ac_assistant) : nullptr;
}

// Works the full bonus back from the reduced one and stores it in `buff`, so the argument changes.
// A value of 600 at a fit of 0.5 gives 1200. A list too short to hold the result is left alone.
int ExtGetInitBuffValue(SSvParamaterBuff& buff, float fit) {
    constexpr int kInitial = 2;  // where init_value_m1000() stands
    if (buff.init_value_m1000() || buff.vals.size() <= kInitial) return buff.init_value_m1000();
    if (fit == 0) return buff.buff_value_m1000();  // nothing is left from which the full bonus could be worked out
    buff.vals[kInitial] = Ceil(float(buff.buff_value_m1000()) / fit);
    return buff.vals[kInitial];
}

// The value is in thousandths: 12500 at a fit of 0.5 is 6.25, which becomes 7.
int ExtCalcParamVal(int valueM1000, float fit) { return Ceil(float(valueM1000) / 1000 * fit); }

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
