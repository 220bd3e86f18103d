// All that was said of a match, after it.
#include "match/CommentarySummary.h"
#include "match/MatchConnection.h"
#include "model/Tutorial.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchResultCommentarySummary {
namespace {

struct View : DaskExtensions::ViewBase {};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        settings.back = mBuilder->mModel->sceneMode == SceneMode::PvPEventCCT;
    }

    void Show() override {
        auto* summary =
            CreateFromTemplate<CommentarySummary>("Prefabs/FootballMatch/CommentarySummary", Look::Panel, &mView->node());
        summary->onClosed = bind(this, &Scene::Close);
        summary->Init(MatchConnection::s_commentaries, mBuilder->match_title_text, *mBuilder->mModel);
        summary->SetRaycastBG(false);
        summary->SetBG(Palvo::Base::Tutorial::Manager::IsTutorial());
    }
};

SCREEN("Prefabs/Match/match_result_commentary_summary", .top = Header::NoTop, .footer = false, .menu = false, .look = Look::Panel)

}  // namespace
}  // namespace Palvo::Scenes::MatchResultCommentarySummary
