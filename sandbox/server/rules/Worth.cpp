// The part of Squad.h that says what players and decks are worth.
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strength.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;

// What the burst of his play style adds to this parameter now. Each group of styles raises one.
static int burstOf(const SSvPlayerDetail& player, const SSvParamater& parameter, const Master& master) {
    constexpr int kRaised[] = {GameDef::PLAYER_PARAM_TYPE_SAVING, GameDef::PLAYER_PARAM_TYPE_MARK,
        GameDef::PLAYER_PARAM_TYPE_SPEED, GameDef::PLAYER_PARAM_TYPE_PASS, GameDef::PLAYER_PARAM_TYPE_TACKLE,
        GameDef::PLAYER_PARAM_TYPE_STAMINA, GameDef::PLAYER_PARAM_TYPE_TRAP, GameDef::PLAYER_PARAM_TYPE_DRIBBLE,
        GameDef::PLAYER_PARAM_TYPE_DRIBBLE, GameDef::PLAYER_PARAM_TYPE_SPEED, GameDef::PLAYER_PARAM_TYPE_SHOOT,
        GameDef::PLAYER_PARAM_TYPE_HIGHBALL};  // by the group of the style
    if (!player.ps_expl_act) return 0;
    auto& style = rowOf(master.c3->PlayerPlaystyle, &Common::SSvPlayerPlaystyleBase::playstyle_id, player.ps_id);
    if (kRaised[style.group_id - 1] != parameter.pm_type) return 0;

    const int percents[] = {style.explosion_e1_val, style.explosion_e2_val, style.explosion_e3_val};
    int strength = player.ps_expl_act;  // from 1 to 3
    int onePercent = parameter.init_m1000() / 100;
    return onePercent * percents[strength - 1];
}

// Brings what his play style adds to each parameter up to date, and then the parameter's total.
static void addUpParameters(SSvPlayerDetail& player, const Master& master) {
    constexpr int kBonus = GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYSTYLE;
    for (auto& parameter : player.pms) {
        if (parameter->pm_type > GameDef::PLAYER_PARAM_TYPE_TACTICS) continue;  // those tell how well he fits positions

        int gain = burstOf(player, *parameter, master);
        for (auto& buff : player.ps_buffs)
            if (buff->cur_param_type() == parameter->pm_type) gain += buff->cur_param_val() * 1000;

        parameter->buffs = parameter->buffs.where([](auto& bonus) { return bonus->buff_type() != kBonus; });
        if (gain) {
            // After its type, a bonus has its value at the player's place in a deck, and the full one. Here no place weakens it.
            parameter->buffs.add(New<SSvParamaterBuff>());
            parameter->buffs.last()->vals = {kBonus, gain, gain};
        }

        int total = parameter->init_m1000();
        for (auto& bonus : parameter->buffs) total += bonus->buff_value_m1000();

        // The total stands there three times: for itself, for the player's radar and for the team's.
        parameter->vals = {parameter->init_m1000(), total, total, total};
    }
}

void evaluate(SSvPlayerDetail& player, const Master& master) {
    constexpr int kPerPercent = 10 * kParameterScale * 1000;  // ten points of tactics are worth a percent
    addUpParameters(player, master);
    player.buff_pl_tact = player.pms[GameDef::PLAYER_PARAM_TYPE_TACTICS - 1]->init_m1000() / kPerPercent;

    EvaluationView alone;  // at his own position, and without the tactics of a team
    auto evaluation = ExtCalcPlayerEval(player, player.pd_id == GameDef::POS_DETAIL_GK, alone);
    player.pl_evals = evaluation.graph.ToArray();

    // What he is worth is the sum of three scores: by his parameters, his skills and his abilities.
    player.pm_sc = evaluation.gradeScore();

    // A level of his mastery is worth eight points, and a skill five, with two more for each of its levels.
    player.s_sc = player.ps_m_lv * 8 * kParameterScale;
    for (int id : skillIdsOf(player, master)) player.s_sc += (5 + 2 * master.skill(id).level) * kParameterScale;
    player.o_sc = abilityScoreOf(player, master);
    player.t_sc = player.pl_gr_sc = player.pm_sc + player.s_sc + player.o_sc;
    player.pl_gr = ExtScore2Grade(tablesOf(master), player.pl_gr_sc);
    player.fcom_eff_rate = ExtGetComboEffectRate(tablesOf(master), player.ps_m_lv)->val;
    player.salary = player.rarity * 2000 + player.lv * 100;
}

Ref<SSvTeamDeckData> withCoachedCards(const Career& club, const SSvTeamDeckData& deck, const Master& master) {
    auto shown = withCards(club, deck);

    auto formation = New<SSvFormationBase>(master.formation(deck.formation_id));
    for (auto& card : shown->player_detail_list) grantPolicy(*card, deck, master);

    // Flags are the Bandiera abilities. A policy may just have given somebody one.
    auto flags = flagsOf(shown->player_detail_list, master);

    for (auto& card : shown->player_detail_list) {
        // The position of his place in the formation, and the part of his parameters that he keeps there.
        card->form_pd = std::max(ExtPosIdx2PosDetailId(card->pos_idx, formation), 0);
        float fit = ExtCalcDebuff(tablesOf(master), card, card->form_pd);

        // Some of his bonuses become weaker in the same way.
        for (auto& parameter : card->pms)
            for (auto& buff : parameter->buffs) {
                if (!DependsOnFit(buff->buff_type())) continue;
                int whole = buff->buff_value_m1000();
                int atThisPlace = int(std::ceil(fit * float(whole)));  // rounded up, as the evaluation does
                buff->vals = {buff->buff_type(), atThisPlace, whole};
            }

        SetAssistantBonus(*card, assistantBuffs(deck, *card, master), fit);
        SetFlagBonus(*card, flags, fit);

        // What he is worth at this place.
        auto evaluation =
            ExtCalcPlayerEval(*card, card->form_pd == GameDef::POS_DETAIL_GK, {.tacticsId = deck.tactics_id, .fit = fit});
        card->pl_evals = evaluation.graph.ToArray();
        card->pl_gr_sc = card->o_sc + evaluation.gradeScore() + card->s_sc;
        card->pl_gr = ExtScore2Grade(tablesOf(master), card->pl_gr_sc);
    }
    return shown;
}

Ref<SSvPlayerDetail> coached(const Career& club, SSvPlayerDetail& player, const Master& master) {
    auto* deck = club.decks.find([&](auto& one) { return one->deck_idx == club.active_deck_idx; });
    if (!deck || !(*deck)->player_uid_list.contains(player.uniq_id)) return &player;

    constexpr float kFullFit = 1;  // at his own position
    auto card = clone(Ref(&player));
    grantPolicy(*card, **deck, master);
    SetAssistantBonus(*card, assistantBuffs(**deck, *card, master), kFullFit);
    evaluate(*card, master);
    card->old_pl_gr_sc += card->pl_gr_sc - player.pl_gr_sc;  // or what coaches add would look like his own progress
    return card;
}

Array<Ref<SSvPlayerDetail>> coached(const Career& club, const Array<Ref<SSvPlayerDetail>>& players, const Master& master) {
    return players.map([&](auto& player) { return coached(club, *player, master); });
}

void evaluate(SSvTeamDeckData& deck, const Career& career, const Master& master) {
    EvaluationTables tables = tablesOf(master);
    auto cards = withCoachedCards(career, deck, master)->player_detail_list;

    auto& combos = master.headcoach(deck.hc_id).formation_combo_list;
    auto [combo, level] = GetValidFormationCombo(tables, cards, deck.formation_id, deck.tactics_id, combos);
    deck.formation_combo_id = combo ? combo->combo_id : 0;
    deck.formation_combo_lv = combo ? level : 0;

    TeamGraph team = CalcTeamEvalGraph(tables, cards, teamViewOf(deck, cards, master));
    deck.club_buff = clubBuffOf(cards, master);
    deck.t_evals = team.graph.ToArray();
    deck.team_grade_score = team.teamScore;
    deck.team_grade = CalcTeamGrade(tables, team.teamScore);
    for (auto& row : master.c5->TeamCommentTeam)
        if (row->grade == deck.team_grade) deck.team_comment = row->comment;
}

void evaluate(Career& career, const Master& master) {
    for (auto& player : career.players) evaluate(*player, master);
    for (auto& deck : career.decks) evaluate(*deck, career, master);
}

}  // namespace sandbox
