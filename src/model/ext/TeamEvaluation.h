#pragma once

#include "evaluation/Team.h"
#include "model/ext/Evaluation.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// These use the master data of this client.
TeamGraph CalcTeamEvalGraph(const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view);
int CalcTeamGrade(int teamScore);

int ExtGetHcTacticsBuffValueNum(int tacticsGrade);          // in percent
void PrintTeamParamList(const Ref<SSvPlayerDetail>& card);  // writes them to the log

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
