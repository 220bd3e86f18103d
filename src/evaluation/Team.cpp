#include "evaluation/Team.h"

#include "api/BaseData.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "evaluation/Rounding.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {
namespace {

constexpr int kParams = GameDef::PLAYER_PARAM_TYPE_TACTICS + 1;

// What the combo in force adds to the score of the team: a share of the parameters that the combo raises, summed over all
// starters. Each starter from the combo's country or club makes the share larger.
class ComboBonus {
public:
    explicit ComboBonus(const TeamView& view) : mCombo(view.combo.get()), mRate(view.comboRate.get()) {
        if (!mCombo) return;
        for (auto& effect : mCombo->effect_list)
            if (raisesParameter(*effect)) mIsRaised[size_t(effect->id)] = true;
    }

    void add(const SSvPlayerDetail& card, bool isKeeper, const EvaluationView& view, const PlayerEvaluation& his) {
        if (!mCombo) return;
        mFromCountry += card.country > 0 && card.country == mCombo->bonus_country;
        mFromClub += card.club > 0 && card.club == mCombo->bonus_club_team;

        // His evaluation has a slot for each parameter that counts at his place.
        std::array<bool, kParams> isMissing = mIsRaised;
        for (int slot = 0; slot < kEvaluationSlots; ++slot) {
            auto type = size_t(paramOfSlot(slot, isKeeper));
            mSums[type] += his.values[size_t(slot)];
            isMissing[type] = false;
        }

        // His own values lack what his place doesn't need: a keeper's tackling, or what the others would do as keepers.
        for (int type = 1; type < kParams; ++type)
            if (isMissing[size_t(type)]) mSums[size_t(type)] += ExtCalcTeamGraphParam(card, type, view).value;
    }

    int score() const {
        if (!mCombo || !mRate) return 0;
        int base = mCombo->bonus_val * mFromClub + mCombo->bonus_val * mFromCountry;
        float total = 0;
        std::array<bool, kParams> isCounted{};
        for (auto& effect : mCombo->effect_list) {
            if (!raisesParameter(*effect) || isCounted[size_t(effect->id)]) continue;
            isCounted[size_t(effect->id)] = true;  // a parameter that has two effects counts once

            float rate = float(mRate->val) * float(base + effect->val) / 10000;  // both values are percentages
            total += mCombo->hosei_val * (rate * float(mSums[size_t(effect->id)]));
        }
        return Ceil(total * 0.5f);  // each point of a parameter counts half, as in PlayerEvaluation::gradeScore()
    }

private:
    static bool raisesParameter(const Common::SSvFormationComboEffect& effect) {
        return effect.type == kParameterUp && effect.id > 0 && effect.id < kParams;
    }

    const Common::SSvFormationComboBase* mCombo;
    const Common::SSvFormationComboEffectRate* mRate;
    std::array<bool, kParams> mIsRaised{};  // for each type of parameter, whether the combo raises it
    std::array<int, kParams> mSums{};       // for each type of parameter, the sum over all starters
    int mFromCountry = 0, mFromClub = 0;
};

void add(EvaluateGraph& to, const EvaluateGraph& his) {
    using G = EvaluateGraph;
    for (int G::*axis : {&G::off, &G::def, &G::tec, &G::men, &G::phy, &G::sta}) to.*axis += his.*axis;
    for (size_t i = 0; i < to.acBuffFlgs.size(); ++i) to.acBuffFlgs[i] |= his.acBuffFlgs[i];
}

}  // namespace

EvaluationView ExtViewInTeam(
    const EvaluationTables& tables, const Ref<SSvPlayerDetail>& card, int posDetailId, const TeamView& team) {
    auto tactics = ExtGetTacticBase(team.headcoach, team.tacticsId);
    int ownBonus = card->tact_attr == team.tacticsId ? card->buff_pl_tact : 0;
    int headcoachBonus = tactics ? ExtGetHcTacticsBuffValueNum(tables, tactics->grade) : 0;
    return {.mode = CalcParamMode::Team,
        .tacticsId = team.tacticsId,
        .tacticsBonus = ownBonus + headcoachBonus,
        .fit = ExtCalcDebuff(tables, card, posDetailId)};
}

TeamGraph CalcTeamEvalGraph(const EvaluationTables& tables, const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view) {
    ComboBonus combo(view);
    TeamGraph team;
    for (auto& card : cards) {
        if (!card || card->pos_idx < GameDef::POS_IDX_G_0 || card->pos_idx > GameDef::POS_IDX_F_10) continue;

        int posDetailId = ExtPosIdx2PosDetailId(card->pos_idx, view.formation);
        bool isKeeper = posDetailId == GameDef::POS_DETAIL_GK;
        auto inTeam = ExtViewInTeam(tables, card, posDetailId, view);
        AcBuffs onCard;  // empty: the bonuses on the card count
        auto assistantBuffs = view.assistantBuffs ? view.assistantBuffs(card) : onCard;
        auto his = ExtCalcPlayerEval(*card, isKeeper, inTeam, assistantBuffs);

        combo.add(*card, isKeeper, inTeam, his);
        add(team.graph, his.graph);
        team.teamScore += card->o_sc + his.gradeScore() + card->s_sc;
    }
    team.teamScore += combo.score();
    return team;
}

int CalcTeamGrade(const EvaluationTables& tables, int teamScore) {
    int grade = 1;
    for (auto& row : tables.grades.TeamGrade)
        if (row->score <= teamScore) grade = std::max(grade, row->grade);
    return grade;
}

Ref<Common::SSvHeadcoachTactics> ExtGetTacticBase(const Ref<Common::SSvHeadcoachBase>& headcoach, int tacticsId) {
    auto* found = headcoach ? headcoach->tactics_list.find([&](auto& tactics) { return tactics->id == tacticsId; }) : nullptr;
    return found ? *found : nullptr;
}

// When there are several rows for one grade, the last one holds.
Ref<Common::SSvHcTacticsBuffValueBase> ExtGetHcTacticsBuffValueBase(const EvaluationTables& tables, int tacticsGrade) {
    auto& rows = tables.teams.HcTacticsBuffValue;
    for (int i = rows.size(); i--;)
        if (rows[i]->grade == tacticsGrade) return rows[i];
    return nullptr;
}

int ExtGetHcTacticsBuffValueNum(const EvaluationTables& tables, int tacticsGrade) {
    auto row = ExtGetHcTacticsBuffValueBase(tables, tacticsGrade);
    return row ? row->buff_val : 0;
}

// ---- Combos

// A combo that needs 0 takes anything.
static bool fits(int needed, int given) { return needed == 0 || needed == given; }

bool IsFormationComboEffectPlayer(
    const EvaluationTables& tables, const SSvPlayerDetail& card, const Common::SSvFormationComboNeedPlayer& need) {
    auto* style = tables.players.PlayerPlaystyle.find([&](auto& row) { return row->playstyle_id == card.ps_id; });
    return fits(need.ps_group_id, style ? (*style)->group_id : 0) && fits(need.country, card.country);
}

ValidCombo GetValidFormationCombo(const EvaluationTables& tables, const Array<Ref<SSvPlayerDetail>>& cards, int formationId,
    int tacticsId, const Array<int>& comboIds) {
    // How well the players master the play styles that are needed. The average is over all combos for this formation and these
    // tactics, and not only over the best one.
    int sum = 0, count = 0;

    // Adds the players whom a combo needs to that average. Stops at the first who doesn't fit, and returns false; those before
    // him count all the same.
    auto addLevels = [&](const Common::SSvFormationComboBase& combo) {
        for (auto& need : combo.need_player_list) {
            auto* card = cards.find([&](auto& one) { return one && one->pos_idx == need->pos_idx; });
            if (!card) continue;
            if (!IsFormationComboEffectPlayer(tables, **card, *need)) return false;
            if (!need->ps_group_id) continue;
            sum += (*card)->ps_m_lv;
            ++count;
        }
        return true;
    };

    Ref<Common::SSvFormationComboBase> best;
    for (int id : comboIds) {
        auto* row = tables.teams.FormationCombo.find([&](auto& one) { return one->combo_id == id; });
        if (!row) continue;
        auto& combo = *row;
        if (!fits(combo->need_formation_type, formationId) || !fits(combo->need_tactics_id, tacticsId)) continue;
        bool isValid = addLevels(*combo);
        if (isValid && (!best || combo->grade > best->grade)) best = combo;
    }
    return {best, count ? sum / count : 0};
}

Ref<Common::SSvFormationComboEffectRate> ExtGetComboEffectRate(const EvaluationTables& tables, int level) {
    auto& rates = tables.grades.FormationComboEffectRate;  // from level 1 up; the last one serves all higher levels, too
    return level < 1 ? nullptr : rates.get(std::min(level, rates.size()) - 1);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
