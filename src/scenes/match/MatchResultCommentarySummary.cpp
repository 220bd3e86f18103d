// The commentary of a match, to be read from the result.
#include "match/CommentarySummary.h"
#include "match/MatchConnection.h"
#include "model/Tutorial.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/ResultFlow.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchResultCommentarySummary {
namespace {

struct View : DaskExtensions::ViewBase {};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        MatchResult::SetHeader(settings, mBuilder->mModel->gameEvent);

        // In the cup event the summary hides its button "back", and the header has one.
        bool isCupEvent = mBuilder->mModel->sceneMode == SceneMode::PvPEventCCT;
        settings.back = settings.menu = isCupEvent;
        if (isCupEvent) settings.canTopUp = true;
    }

    void Show() override {
        SetBackKeyType(BackKeyType::Normal);  // the key also works without the header's button
        auto* summary =
            CreateFromTemplate<CommentarySummary>("Prefabs/FootballMatch/CommentarySummary", Look::Panel, &mView->node());
        summary->onClosed = bind(this, &Scene::Close);
        summary->Init(MatchConnection::s_commentaries, mBuilder->match_title_text, *mBuilder->mModel);
        summary->SetRaycastBG(false);
        summary->SetBG(Palvo::Base::Tutorial::Manager::IsTutorial());
    }
};

SCREEN("Prefabs/Match/match_result_commentary_summary", .footer = false, .look = Look::Panel)

}  // namespace
}  // namespace Palvo::Scenes::MatchResultCommentarySummary
