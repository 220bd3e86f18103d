// All that was said of a match, after it.
#include "match/CommentarySummary.h"
#include "match/MatchConnection.h"
#include "model/features/MatchModels.h"
#include "model/open/MatchFlow.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchResultCommentarySummary {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(CommentarySummary, mCommentarySummaryPi);
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = mBuilder->mModel->sceneMode == SceneMode::PvPEventCCT; }

    void Show() override {
        mView->mCommentarySummaryPi->onClosed = bind(this, &Scene::Close);
        mView->mCommentarySummaryPi->Init(MatchConnection::s_commentaries, mBuilder->match_title_text, *mBuilder->mModel);
    }
};

SCREEN("Prefabs/Match/match_result_commentary_summary", .footer = false, .menu = false, .look = Look::Panel)

}  // namespace
}  // namespace Palvo::Scenes::MatchResultCommentarySummary
