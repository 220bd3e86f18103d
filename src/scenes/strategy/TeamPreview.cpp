#include "scenes/strategy/TeamPreview.h"

#include "api/Deck.h"
#include "engine/ui/Kit.h"
#include "model/ext/Formations.h"
#include "model/squad/TempDeck.h"
#include "scenes/strategy/DeckScreen.h"

namespace Palvo::Scenes::Strategy {

using namespace HttpRequest;

void TeamPreview::Show(const Ref<OrganizationModel>& model) {
    auto deck = model->ActiveDeck();
    auto [graph, score] = model->WorkingDeck()->CalcTeamEvalGraph();
    mEvalRader->SetupTeam(graph, score);
    mEvalRader->EndComparison();
    OfferEvaluation(*mEvalRader, model);
    mDiagram->UpdatePosition(deck->formation_id, deck->hc_id);
}

void TeamPreview::Compare(const OrganizationModel& model, int formationType, int tacticsId) {
    auto [graph, score] = model.WorkingDeck()->CalcTeamEvalGraph(ExtGetFormationBase(formationType, kStarters), tacticsId);
    mEvalRader->Comparison(graph, score);
}

void TeamPreview::Dress() {
    using namespace engine::kit;
    row(card(node()), {12, 12, 12, 12}, 12);
    sized(mDiagram, 300, 350);
    room(*mEvalRader.node(), 360, 350, 1);
}

}  // namespace Palvo::Scenes::Strategy
