/*
 * Draws the working deck's formation, radar and score, and sets a changed version of the deck
 * against them. Show() evaluates the deck as it is and leaves its score in the radar. Compare()
 * evaluates the same deck with another formation or other tactics and reads that score back to
 * work out the gain, so Show() has to come first.
 */
#include "scenes/strategy/TeamPreview.h"

#include "api/Deck.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "model/squad/TempDeck.h"
#include "scenes/strategy/DeckScreen.h"

namespace Palvo::Scenes::Strategy {

using namespace HttpRequest;

void TeamPreview::Show(const Ref<OrganizationModel>& model) {
    auto working = model->WorkingDeck();
    auto [graph, score] = working->CalcTeamEvalGraph();
    mEvalRader->mHasScore = false;  // mScoreTxt shows it
    mEvalRader->SetupTeam(graph, score);
    // Show() also runs after a change was accepted, when the radar may still hold the comparison
    // from before.
    mEvalRader->EndComparison();
    mScoreTxt->SetText(T("formation_team_score", LocalizedNumberFormat(score)));
    mScoreTxt->SetColor(palette::kInk);
    OpenEvaluationOnTap(*mEvalRader, model);

    auto& deck = *working->ssvDeck;
    mDiagram->UpdatePosition(deck.formation_id, deck.hc_id);  // some managers use a place in two ways
}

void TeamPreview::Compare(const OrganizationModel& model, int formationType, int tacticsId) {
    auto [graph, score] = model.WorkingDeck()->With(formationType, tacticsId).CalcTeamEvalGraph();
    mEvalRader->Comparison(graph, score);
    // With 1200 for the deck and 1250 for the variant, the text is 1250 followed by a signed 50,
    // in the good colour. Equal scores show the number alone in plain ink.
    int gain = score - mEvalRader->gradeScore();  // over the score of the deck as it is
    mScoreTxt->SetText(
        T("formation_team_score", LocalizedNumberFormat(score)) + (gain ? "  " + LocalizedNumberWithSign(gain) : String("")));
    mScoreTxt->SetColor(gain > 0 ? palette::kGood : gain < 0 ? palette::kBad : palette::kInk);
}

// ---- Looks

void TeamPreview::Dress() {
    using namespace engine::kit;
    Node& preview = card(node());
    row(preview, {.x = 12, .y = 12}, 12);
    sized(mDiagram, 300, 350);

    Node& worth = column(box(preview, "Worth"), {}, 16, kCenter);
    room(worth, {.width = 360, .growX = 1});
    put(worth, mEvalRader, mScoreTxt);
    room(*mEvalRader.node(), {.height = 260, .growX = 1, .growY = 0});
    say(mScoreTxt, 28, kInk);
}

}  // namespace Palvo::Scenes::Strategy
