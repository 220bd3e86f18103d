#pragma once

#include "api/evaluation/Team.h"
#include "model/ext/Evaluation.h"

namespace Palvo {
class ClManagerData;
}

namespace Palvo::HttpRequest {
inline namespace SSvExt {

MasterTables masterTables();  // the client's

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

// Of the cards whose place is 1 to 11.
TeamGraph CalcTeamEvalGraph(const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view);
int CalcTeamGrade(int teamScore);

int ExtGetHcTacticsBuffValueNum(int tacticsGrade);          // percent
void PrintTeamParamList(const Ref<SSvPlayerDetail>& card);  // to the log

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
