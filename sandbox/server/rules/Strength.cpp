#include "sandbox/server/rules/Strength.h"

#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

EvaluationTables tablesOf(const Master& master) { return {*master.c2, *master.c3, *master.c5}; }

TeamView teamViewOf(const SSvTeamDeckData& deck, const Array<Ref<SSvPlayerDetail>>& cards, const Master& master) {
    EvaluationTables tables = tablesOf(master);
    Ref<Common::SSvHeadcoachBase> coach = &rowOf(master.c2->Headcoach, &Common::SSvHeadcoachBase::headcoach_id, deck.hc_id);
    auto [combo, level] = GetValidFormationCombo(tables, cards, deck.formation_id, deck.tactics_id, coach->formation_combo_list);
    return {.tacticsId = deck.tactics_id,
        .formation = New<Common::SSvFormationBase>(master.formation(deck.formation_id)),
        .combo = combo,
        .comboRate = ExtGetComboEffectRate(tables, level),
        .headcoach = coach};
}

static std::vector<matches::Skill> skillsOf(const Master& master, const SSvPlayerDetail& player) {
    std::vector<matches::Skill> skills;
    for (int id : skillIdsOf(player, master)) {
        auto* row = master.c3->PlayerSkill.find([&](auto& skill) { return skill->skill_id == id; });
        bool isSeen = row && (*row)->eff_own > 0;  // the effect that a match shows around him
        if (isSeen)
            skills.push_back(
                {.id = (*row)->skill_id, .param = (*row)->eff_val11, .opensChain = (*row)->chain_skill_activate_type_1 > 0});
    }
    return skills;
}

int gainFromClubhouse(const SSvPlayerDetail& card, int type) {
    for (auto& buff : card.pms[type - 1]->buffs)
        if (buff->buff_type() == GameDef::PLAYER_PARAM_BONUS_TYPE_CLUBHOUSE) return buff->buff_value_m1000() / 1000;
    return 0;
}

static bool isKeeper(const SSvPlayerDetail& card) { return card.pos_id == GameDef::POS_ID_GK; }

static matches::Strength strengthOf(const SSvPlayerDetail& card, const PlayerEvaluation& worth, float boost) {
    // A keeper's radar shows so much more defence than that of a striker of the same grade shows attack.
    constexpr float kKeepersLead = 25;

    auto scaled = [&](int value) { return float(value) * boost / kParameterScale; };
    auto gained = [&](int type) { return gainFromClubhouse(card, type); };
    auto parameter = [&](int type) { return scaled(worth.values[size_t(GetParamTypeIndex(type))] + gained(type)); };

    // The radar's axis for the attack is the mean of three parameters, of which the clubhouse trains two.
    int trainedAttack = (gained(GameDef::PLAYER_PARAM_TYPE_SHOOT) + gained(GameDef::PLAYER_PARAM_TYPE_PASS)) / 3;

    return {
        .attack = scaled(worth.graph.off + trainedAttack),
        .defence = scaled(worth.graph.def) - (isKeeper(card) ? kKeepersLead * boost : 0),
        .technique = scaled(worth.graph.tec),
        .stamina = parameter(GameDef::PLAYER_PARAM_TYPE_STAMINA),
        .speed = parameter(GameDef::PLAYER_PARAM_TYPE_SPEED),
        .power = parameter(GameDef::PLAYER_PARAM_TYPE_POWER),
        .mental = parameter(GameDef::PLAYER_PARAM_TYPE_MENTAL),
        .keeper = isKeeper(card),
    };
}

// How much better a player is than his parameters say, which know nothing of his skills, his mastered play style and his form.
static float boostOf(const SSvPlayerDetail& card) {
    constexpr float kShareOfSkills = .5f;  // of what they add to his score: with all of it, mastery alone would decide matches
    constexpr float kGainOfForm = .015f;   // a step
    float skills = kShareOfSkills * float(card.s_sc) / float(card.pm_sc);
    float form = kGainOfForm * float(kUsualForm - card.cond);  // the best form has the lowest number
    return (1 + skills) * (1 + form);
}

std::vector<matches::Strength> strengthsOf(
    const Master& master, const SSvTeamDeckData& deck, const Array<Ref<SSvPlayerDetail>>& cards) {
    EvaluationTables tables = tablesOf(master);
    TeamView team = teamViewOf(deck, cards, master);

    // A combo raises everybody by its share of the team's score.
    float boost = 1;
    if (team.combo) {
        TeamView without = team;
        without.combo = nullptr;
        boost =
            float(CalcTeamEvalGraph(tables, cards, team).teamScore) / float(CalcTeamEvalGraph(tables, cards, without).teamScore);
    }

    constexpr float kStaminaOfForm = .05f;  // a step
    std::vector<matches::Strength> all;
    for (auto& card : cards) {
        auto view = ExtViewInTeam(tables, card, card->form_pd, team);
        all.push_back(strengthOf(*card, ExtCalcPlayerEval(*card, isKeeper(*card), view), boost * boostOf(*card)));
        all.back().stamina *= 1 + kStaminaOfForm * float(kUsualForm - card->cond);
        all.back().skills = skillsOf(master, *card);
        all.back().isOut = !canPlay(*card);

        // How much of his strength he keeps in each place of the formation.
        for (int place = 0; place < kStarters; ++place)
            all.back().suits[size_t(place)] = ExtCalcDebuff(tables, card, ExtPosIdx2PosDetailId(place + 1, team.formation));
    }
    return all;
}

}  // namespace sandbox
