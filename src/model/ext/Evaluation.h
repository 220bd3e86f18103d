#pragma once

#include "evaluation/Player.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvTeamDeckData;
namespace Common {
struct SSvFormationBase;
}
}  // namespace Palvo::HttpRequest

namespace Palvo {

namespace HttpRequest {
inline namespace SSvExt {

// The master data of this client, which all functions here use.
EvaluationTables ClientTables();
// The part of his parameters that he keeps at this position: 1 is all.
float ExtCalcDebuff(const Ref<SSvPlayerDetail>& card, int posDetailId);

struct PlayerGraph {
    EvaluateGraph graph;
    int gradeScore = 0;
};
// What he is worth at a place of the squad.
PlayerGraph CalcPlayerEvalGraph(const Ref<SSvPlayerDetail>& card, int posIdx, const Ref<Common::SSvFormationBase>& formation,
    const Ref<SSvTeamDeckData>& deck);
// What he is worth at a detailed position.
EvaluateGraph ExtCalcEvoGraph4Player(const Ref<SSvPlayerDetail>& card, int posDetailId, const Ref<SSvTeamDeckData>& deck);

int ExtScore2Grade(int gradeScore);
// A rough figure of what he is worth. No screen shows it; cards show the grade score.
int ExtGetOverallScore(const Ref<SSvPlayerDetail>& card);
int ExtGetOverallScore(const Ref<SSvPlayerDetailDisplay>& card);

// ---- Graphs that come with records

EvaluateGraph player_evaluation(const Ref<SSvPlayerDetail>& card);
EvaluateGraph player_evaluation(const Ref<SSvPlayerDetailDisplay>& card);

// For any record that has a graph of a team. Some also say in which axes an assistant has a part.
template <class R>
    requires requires(R from) { from.team_evaluation.size(); }
EvaluateGraph team_evaluation(const Ref<R>& from) {
    if (!from) return {};
    if constexpr (requires { from->team_evaluation_buff; })
        return EvaluateGraph(from->team_evaluation, from->team_evaluation_buff);
    else return EvaluateGraph(from->team_evaluation);
}

}  // namespace SSvExt
}  // namespace HttpRequest
}  // namespace Palvo
