#include "evaluation/RaderUtil.h"

#include "api/BaseData.h"
#include "api/GameDef.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "evaluation/Rounding.h"

namespace Palvo::RaderUtil {

using namespace HttpRequest;

namespace {

bool isStarter(const Ref<SSvPlayerDetail>& card) {
    return card && card->pos_idx >= GameDef::POS_IDX_G_0 && card->pos_idx <= GameDef::POS_IDX_F_10;
}

// What a player's parameters are worth at his position.
class Parameters {
public:
    Parameters(const Tables& tables, const Starter& player, const Combo& combo)
        : mCard(*player.card), mCombo(combo), mIsKeeper(player.posDetailId == GameDef::POS_DETAIL_GK) {
        bool hasPosition = player.posDetailId >= GameDef::POS_DETAIL_GK && player.posDetailId <= GameDef::POS_DETAIL_CF;
        if (hasPosition) mFit = ExtCalcDebuff(tables, player.card, player.posDetailId);  // what he keeps, not what he loses
    }

    EvaluateGraph graph() const {
        using D = GameDef;
        int defence = mIsKeeper ? averageFromTo(D::PLAYER_PARAM_TYPE_SAVING, D::PLAYER_PARAM_TYPE_SMOTHER)
                                : averageFromTo(D::PLAYER_PARAM_TYPE_TACKLE, D::PLAYER_PARAM_TYPE_MARK);
        int attack = averageFromTo(D::PLAYER_PARAM_TYPE_DRIBBLE, D::PLAYER_PARAM_TYPE_PASS);
        int technique = averageFromTo(D::PLAYER_PARAM_TYPE_TRAP, D::PLAYER_PARAM_TYPE_PLACEKICK);
        int mentality = valueOf(D::PLAYER_PARAM_TYPE_MENTAL);
        int physique = averageFromTo(D::PLAYER_PARAM_TYPE_SPEED, D::PLAYER_PARAM_TYPE_POWER);
        int stamina = valueOf(D::PLAYER_PARAM_TYPE_STAMINA);
        return EvaluateGraph({attack, defence, technique, mentality, physique, stamina});
    }

private:
    // The value and each bonus are rounded up before they are added: to round only the sum could give less.
    int valueOf(int type) const {
        auto param = mCard.pms.get(type - 1);  // the list begins with type 1
        if (!param) return 0;
        int value = atPosition(param->init_m1000()) + comboBonus(type);
        for (auto& buff : param->buffs) value += atPosition(buff->buff_value_m1000());
        return value;
    }
    int atPosition(int thousandths) const { return Ceil(mFit * (float(thousandths) / 1000)); }

    // A combo helps those who stand where it asks for a country or a group of play styles.
    int comboBonus(int type) const {
        auto isHis = [&](auto& need) { return (need->country || need->ps_group_id) && need->pos_idx == mCard.pos_idx; };
        if (!mCombo || !mCombo->need_player_list.find(isHis)) return 0;
        auto* effect = mCombo->effect_list.find([&](auto& one) { return one->type == kParameterUp && one->id == type; });
        if (!effect) return 0;

        auto gain = float((*effect)->val);
        auto percent = float(mCard.fcom_eff_rate);  // of that gain: the better he knows his play style, the more he gets
        return Ceil(gain / 100 * percent * mFit);
    }

    int averageFromTo(int firstType, int lastType) const {
        int sum = 0;
        for (int type = firstType; type <= lastType; ++type) sum += valueOf(type);
        return Ceil(float(sum) / float(lastType - firstType + 1));
    }

    const SSvPlayerDetail& mCard;
    const Combo& mCombo;
    bool mIsKeeper;
    float mFit = 0;  // the share of his parameters that he keeps at his position; without a position he keeps nothing
};

}  // namespace

EvaluateGraph CulcPlayerEvaluate(const Tables& tables, const Starter& player, const Combo& combo) {
    return Parameters(tables, player, combo).graph();
}

EvaluateGraph CulcTeamEvaluate(const Tables& tables, const std::vector<Starter>& players, const Combo& combo) {
    constexpr int kAxes = 6;
    Array<int> sums(kAxes);
    for (auto& player : players) {
        Array<int> his = CulcPlayerEvaluate(tables, player, combo).ToArray();
        for (int i = 0; i < kAxes; ++i) sums[i] += his[i];
    }
    for (int& axis : sums) axis = players.empty() ? 0 : Ceil(float(axis) / float(players.size()));
    return EvaluateGraph(sums);
}

EvaluateGraph CulcTeamEvaluate(const Tables& tables, const Cards& cards, int comboId) {
    auto* combo = tables.teams.FormationCombo.find([&](auto& one) { return one->combo_id == comboId; });
    std::vector<Starter> players;
    for (auto& card : cards)
        if (isStarter(card)) players.push_back({card, card->pd_id});
    return CulcTeamEvaluate(tables, players, combo ? *combo : nullptr);
}

EvaluateGraph CulcTeamEvaluate_playerChange(const Tables& tables, const Cards& cards, const PlayerChange& change, int formationId,
    int tacticsId, const Array<int>& comboIds) {
    // Who stands in the place of this card after the change.
    auto placedAt = [&](const SSvPlayerDetail& slot) {
        int64_t id = slot.uniq_id;
        if (slot.uniq_id == change.one) id = change.other;
        else if (slot.uniq_id == change.other) id = change.one;
        auto* found = cards.find([&](auto& card) { return card && card->uniq_id == id; });
        auto placed = New<SSvPlayerDetail>(found ? **found : slot);
        placed->pos_idx = slot.pos_idx;
        return placed;
    };

    std::vector<Starter> players;
    Cards placed(0);
    for (auto& slot : cards) {
        if (!isStarter(slot)) continue;
        players.push_back({placedAt(*slot), slot->pd_id});
        placed.add(players.back().card);
    }
    return CulcTeamEvaluate(tables, players, GetValidFormationCombo(tables, placed, formationId, tacticsId, comboIds).combo);
}

}  // namespace Palvo::RaderUtil
