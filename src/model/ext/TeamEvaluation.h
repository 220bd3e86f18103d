#pragma once

#include "model/ext/Evaluation.h"

namespace Palvo {
class ClManagerData;
}

namespace Palvo::HttpRequest {
namespace Common {
struct SSvFormationComboBase;
struct SSvFormationComboEffectRate;
struct SSvHeadcoachBase;
struct SSvHeadcoachTactics;
}  // namespace Common

inline namespace SSvExt {

// How a team is looked at.
struct TeamView {
    int tacticsId = 0;
    Ref<Common::SSvFormationBase> formation;
    Ref<Common::SSvFormationComboBase> combo;            // the one in force
    Ref<Common::SSvFormationComboEffectRate> comboRate;  // of its level
    Ref<Common::SSvHeadcoachBase> headcoach;
    bool isCalcAssistant = false;  // this assistant, or none, instead of the bonuses on the cards
    Ref<ClManagerData> assistant;
};

struct TeamGraph {
    EvaluateGraph graph;  // the sum of the starters'
    int teamScore = 0;
};
// Of the cards whose place is 1 to 11.
TeamGraph CalcTeamEvalGraph(const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view);
int CalcTeamGrade(int teamScore);

Ref<Common::SSvHeadcoachTactics> ExtGetTacticBase(const Ref<Common::SSvHeadcoachBase>& headcoach, int tacticsId);
int ExtGetHcTacticsBuffValueNum(int tacticsGrade);          // percent
void PrintTeamParamList(const Ref<SSvPlayerDetail>& card);  // to the log

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
