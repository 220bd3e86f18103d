#include "model/ext/TeamEvaluation.h"

#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "engine/Log.h"
#include "model/BaseData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Cards.h"
#include "model/ext/Numbers.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {
namespace {

constexpr int kParams = GameDef::PLAYER_PARAM_TYPE_TACTICS + 1, kParameterUp = 1;

// What the combo in force adds: the more of its parameters the starters have, and the more of them come from its country
// and club, the better.
class ComboBonus {
public:
    explicit ComboBonus(const TeamView& view) : mCombo(view.combo.get()), mRate(view.comboRate.get()) {
        if (!mCombo) return;
        for (auto& effect : mCombo->effect_list)
            if (effect->type == kParameterUp && effect->id > 0 && effect->id < kParams) mIsNamed[size_t(effect->id)] = true;
    }

    void add(const SSvPlayerDetail& card, bool isKeeper, const EvaluationView& view, const PlayerEvaluation& his) {
        if (!mCombo) return;
        mFromCountry += card.country > 0 && card.country == mCombo->bonus_country;
        mFromClub += card.club > 0 && card.club == mCombo->bonus_club_team;
        std::array<bool, kParams> isLeft = mIsNamed;
        for (int slot = 0; slot < kEvaluationSlots; ++slot) {
            auto type = size_t(paramOfSlot(slot, isKeeper));
            mSums[type] += his.values[size_t(slot)];
            isLeft[type] = false;
        }
        // A keeper's tackling, and what the others would do as keepers.
        for (int type = 1; type < kParams; ++type)
            if (isLeft[size_t(type)]) mSums[size_t(type)] += ExtCalcTeamGraphParam(card, type, view).value;
    }

    int score() const {
        if (!mCombo || !mRate) return 0;
        int base = mCombo->bonus_val * mFromClub + mCombo->bonus_val * mFromCountry;
        float total = 0;
        std::array<bool, kParams> isLeft = mIsNamed;
        for (auto& effect : mCombo->effect_list) {
            if (effect->type != kParameterUp || effect->id <= 0 || effect->id >= kParams || !isLeft[size_t(effect->id)]) continue;
            isLeft[size_t(effect->id)] = false;  // a parameter that is named twice counts once
            float rate = float(mRate->val) * float(base + effect->val) / 10000;
            total += mCombo->hosei_val * (rate * float(mSums[size_t(effect->id)]));
        }
        return Ceil(total * 0.5f);
    }

private:
    const Common::SSvFormationComboBase* mCombo;
    const Common::SSvFormationComboEffectRate* mRate;
    std::array<bool, kParams> mIsNamed{};
    std::array<int, kParams> mSums{};
    int mFromCountry = 0, mFromClub = 0;
};

void add(EvaluateGraph& to, const EvaluateGraph& his) {
    to.off += his.off, to.def += his.def, to.tec += his.tec, to.men += his.men, to.phy += his.phy, to.sta += his.sta;
    for (size_t i = 0; i < to.acBuffFlgs.size(); ++i) to.acBuffFlgs[i] |= his.acBuffFlgs[i];
}

}  // namespace

TeamGraph CalcTeamEvalGraph(const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view) {
    auto tactics = ExtGetTacticBase(view.headcoach, view.tacticsId);
    int headcoachBonus = tactics ? ExtGetHcTacticsBuffValueNum(tactics->grade) : 0;
    ComboBonus combo(view);
    TeamGraph team;
    for (auto& card : cards) {
        if (!ExtIsField_PosIdx(card)) continue;
        int posDetailId = ExtPosIdx2PosDetailId(card->pos_idx, view.formation);
        bool isKeeper = posDetailId == GameDef::POS_DETAIL_GK;
        int ownBonus = card->tact_attr == view.tacticsId ? card->buff_pl_tact : 0;
        EvaluationView his{CalcParamMode::Team, view.tacticsId, ownBonus + headcoachBonus, ExtCalcDebuff(card, posDetailId)};
        auto made =
            ExtCalcPlayerEval(*card, isKeeper, his, view.isCalcAssistant ? ExtCalcExtAcBuffs(card, view.assistant) : AcBuffs());
        combo.add(*card, isKeeper, his, made);
        add(team.graph, made.graph);
        team.teamScore += card->o_sc + made.gradeScore() + card->s_sc;
    }
    team.teamScore += combo.score();
    return team;
}

int CalcTeamGrade(int teamScore) {
    int grade = 1;
    for (auto& row : BaseData::TeamGrade())
        if (row->score <= teamScore) grade = std::max(grade, row->grade);
    return grade;
}

Ref<Common::SSvHeadcoachTactics> ExtGetTacticBase(const Ref<Common::SSvHeadcoachBase>& headcoach, int tacticsId) {
    auto* found = headcoach ? headcoach->tactics_list.find([&](auto& tactics) { return tactics->id == tacticsId; }) : nullptr;
    return found ? *found : nullptr;
}

int ExtGetHcTacticsBuffValueNum(int tacticsGrade) {
    auto row = ExtGetHcTacticsBuffValueBase(tacticsGrade);
    return row ? row->buff_val : 0;
}

void PrintTeamParamList(const Ref<SSvPlayerDetail>& card) {
    constexpr const char* kNames[] = {"Dribble", "Shoot", "Pass", "Tackle", "Passcut", "Mark", "Saving", "Highball", "Jump",
        "Trap", "Keep", "Placekick", "Mental", "Speed", "Power", "Stamina", "Tactics"};
    constexpr int kShown[] = {1, 2, 8, 9, 16};
    String text = "";
    for (auto& param : card ? card->pms : nullptr) {
        bool hasName = param->pm_type >= 1 && param->pm_type <= int(std::size(kNames));
        text += hasName ? String(kNames[param->pm_type - 1]) : Format::text("{0}", param->pm_type);
        text += Format::text(
            "; ini({0}), t({1}), p({2}), buff{{ ", param->init_m1000(), param->t_graph_m1000(), param->p_graph_m1000());
        for (auto& buff : param->buffs) {
            bool isShown = std::find(std::begin(kShown), std::end(kShown), buff->buff_type()) != std::end(kShown);
            text += Format::text(
                isShown ? "[<color=green>{0}</color>] {1}, " : "[{0}] {1}, ", buff->buff_type(), buff->buff_value_m1000());
        }
        text += "}\n";
    }
    logInfo(text);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
