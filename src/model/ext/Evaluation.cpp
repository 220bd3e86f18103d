/*
 * Rates a player in two ways: by calculating his graph for a position under the deck's tactics, or
 * by reading the graph that came with his record. The calculating functions take their fit from
 * ExtCalcDebuff, which works on this client's tables, and pass it on with the tactics. The overall
 * scores use only the finished graphs of the records, so neither position nor deck changes them. A
 * null card gives an empty graph.
 */
#include "model/ext/Evaluation.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/BaseData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Numbers.h"

namespace Palvo {

namespace HttpRequest {
inline namespace SSvExt {

EvaluationTables ClientTables() { return {BaseData::Category2(), BaseData::Category3(), BaseData::Category5()}; }

float ExtCalcDebuff(const Ref<SSvPlayerDetail>& card, int posDetailId) {
    return ExtCalcDebuff(ClientTables(), card, posDetailId);
}

PlayerGraph CalcPlayerEvalGraph(const Ref<SSvPlayerDetail>& card, int posIdx, const Ref<Common::SSvFormationBase>& formation,
    const Ref<SSvTeamDeckData>& deck) {
    if (!card) return {};
    // Below 1 stands for a place off the pitch. His own position then decides only whether he is
    // rated as a keeper; the fit is still worked out from the value found here.
    int posDetailId = ExtPosIdx2PosDetailId(posIdx, formation);
    // Whoever isn't on the pitch is looked at in his own position.
    bool isKeeper = (posDetailId < 1 ? card->pd_id : posDetailId) == GameDef::POS_DETAIL_GK;
    auto made =
        ExtCalcPlayerEval(*card, isKeeper, {.tacticsId = deck ? deck->tactics_id : 0, .fit = ExtCalcDebuff(card, posDetailId)});
    // Only the middle part of the sum depends on position and tactics. With 300 for abilities,
    // 1200 from the graph and 50 for skills, the score is 1550.
    int ofAbilities = card->o_sc;
    int ofSkills = card->s_sc;
    return {made.graph, ofAbilities + made.gradeScore() + ofSkills};
}

EvaluateGraph ExtCalcEvoGraph4Player(const Ref<SSvPlayerDetail>& card, int posDetailId, const Ref<SSvTeamDeckData>& deck) {
    if (!card) return {};
    // The position is taken as given, without falling back on his own as CalcPlayerEvalGraph does.
    EvaluationView view{.tacticsId = deck ? deck->tactics_id : 0, .fit = ExtCalcDebuff(card, posDetailId)};
    return ExtCalcPlayerEval(*card, posDetailId == GameDef::POS_DETAIL_GK, view).graph;
}

int ExtScore2Grade(int gradeScore) { return ExtScore2Grade(ClientTables(), gradeScore); }

static int sumOf(const EvaluateGraph& graph) { return graph.off + graph.def + graph.tec + graph.men + graph.phy + graph.sta; }

// Half of his radar, and two values of his first parameter. These weigh far more, as they are kept times 1000.
int ExtGetOverallScore(const Ref<SSvPlayerDetail>& card) {
    auto first = card ? card->pms.get(0) : nullptr;
    // Whole-number division drops the remainder: a radar sum of 401 counts as 200. Without a first
    // parameter, that half is the whole score.
    return sumOf(player_evaluation(card)) / 2 + (first ? first->final_m1000() + first->p_graph_m1000() : 0);
}

// Another figure than the one above. Nothing compares the two.
int ExtGetOverallScore(const Ref<SSvPlayerDetailDisplay>& card) { return sumOf(player_evaluation(card)); }

EvaluateGraph player_evaluation(const Ref<SSvPlayerDetail>& card) {
    if (!card) return {};
    EvaluateGraph graph(card->pl_evals);
    // The flags aren't part of pl_evals, so they are set after the graph is built.
    graph.acBuffFlgs = ExtGetAcBuffFlgs4Player(card);
    return graph;
}

EvaluateGraph player_evaluation(const Ref<SSvPlayerDetailDisplay>& card) {
    return card ? EvaluateGraph(card->pl_evals) : EvaluateGraph();
}

}  // namespace SSvExt
}  // namespace HttpRequest
}  // namespace Palvo
