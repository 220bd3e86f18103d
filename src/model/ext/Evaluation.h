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

// These use the master data of this client.
EvaluationTables ClientTables();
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
int ExtGetOverallScore(const Ref<SSvPlayerDetail>& card);
int ExtGetOverallScore(const Ref<SSvPlayerDetailDisplay>& card);

// ---- Graphs that come with records

EvaluateGraph player_evaluation(const Ref<SSvPlayerDetail>& card);
EvaluateGraph player_evaluation(const Ref<SSvPlayerDetailDisplay>& card);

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
