#pragma once

#include "evaluation/Team.h"
#include "model/ext/Evaluation.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// These use the master data of this client.
TeamGraph CalcTeamEvalGraph(const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view);
int CalcTeamGrade(int teamScore);

// By how many percent a manager raises his players with tactics that he knows at this grade.
int ExtGetHcTacticsBuffValueNum(int tacticsGrade);
void PrintTeamParamList(const Ref<SSvPlayerDetail>& card);  // writes the player's parameters and bonuses to the log

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
