#pragma once

#include "evaluation/Player.h"

#include <functional>

// What a team is worth, and which formation combo is in force.
namespace Palvo::HttpRequest {
struct SSvTeamDeckData;
namespace Common {
struct SSvFormationComboBase;
struct SSvFormationComboEffectRate;
struct SSvFormationComboNeedPlayer;
struct SSvHeadcoachBase;
struct SSvHcTacticsBuffValueBase;
struct SSvHeadcoachTactics;
}  // namespace Common

inline namespace SSvExt {

constexpr int kParameterUp = 1;  // a combo's effect of this type raises the parameter that the effect's `id` names

// How a team is looked at.
struct TeamView {
    int tacticsId = 0;
    Ref<Common::SSvFormationBase> formation;
    Ref<Common::SSvFormationComboBase> combo;            // the one in force
    Ref<Common::SSvFormationComboEffectRate> comboRate;  // how much of the combo's bonus counts
    Ref<Common::SSvHeadcoachBase> headcoach;
    // What the assistants add to a player. Unless it is set, the bonuses on the cards count.
    std::function<AcBuffs(const Ref<SSvPlayerDetail>&)> assistantBuffs;
};

struct TeamGraph {
    EvaluateGraph graph;  // the sum over all starters
    int teamScore = 0;
};
// How a player is looked at who stands at this position of the team.
EvaluationView ExtViewInTeam(
    const EvaluationTables& tables, const Ref<SSvPlayerDetail>& card, int posDetailId, const TeamView& team);
// Counts only the cards whose place is 1 to 11.
TeamGraph CalcTeamEvalGraph(const EvaluationTables& tables, const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view);
int CalcTeamGrade(const EvaluationTables& tables, int teamScore);

Ref<Common::SSvHeadcoachTactics> ExtGetTacticBase(const Ref<Common::SSvHeadcoachBase>& headcoach, int tacticsId);
Ref<Common::SSvHcTacticsBuffValueBase> ExtGetHcTacticsBuffValueBase(const EvaluationTables& tables, int tacticsGrade);
int ExtGetHcTacticsBuffValueNum(const EvaluationTables& tables, int tacticsGrade);  // percent

struct ValidCombo {
    Ref<Common::SSvFormationComboBase> combo;
    int level = 0;  // how well players master the play styles that the coach's combos need, on average
};
// The best of a coach's combos for this formation, these tactics and the cards at their places. An empty place fits.
ValidCombo GetValidFormationCombo(const EvaluationTables& tables, const Array<Ref<SSvPlayerDetail>>& cards, int formationId,
    int tacticsId, const Array<int>& comboIds);
bool IsFormationComboEffectPlayer(
    const EvaluationTables& tables, const SSvPlayerDetail& card, const Common::SSvFormationComboNeedPlayer& need);
Ref<Common::SSvFormationComboEffectRate> ExtGetComboEffectRate(const EvaluationTables& tables, int level);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
