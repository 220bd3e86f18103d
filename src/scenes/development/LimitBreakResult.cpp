// Presents a player who has broken his limit.
#include "model/open/Growth.h"

#include "api/Player.h"
#include "model/ext/Lookups.h"
#include "scenes/development/GrowthViews.h"
#include "scenes/development/ResultStage.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/PlayerPanels.h"

namespace Palvo::Scenes::LimitBreak::Result {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("limitbreak_result_title"), triumph);
    ELEMENT(ResultStage, m3dModelViewport, tall(480), span(1));
    ELEMENT(StarChange, mStars, span(1));
    ELEMENT(PlayerDetailTop::PanelPlayStyle, mPlayStyle);
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // The figure is made from the player as he is after the limit break and kept in mFigure until
    // Show() hands it to the stage.
    void Load() override { mFigure = ResultStage::Load(*this, mBuilder->mAfterDetail, mBuilder->mUniformSetting); }

    void Show() override {
        auto& before = mBuilder->mBeforeDetail;
        auto& after = mBuilder->mAfterDetail;
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
        // Takes the count before, the count after and the maximum: 2, 3 and 5 stand for a step
        // from two to three limit breaks out of five.
        mView->mStars->Set(before->lb_cnt, after->lb_cnt, after->lb_max);
        constexpr bool kHidesBurst = true;
        // The play style is looked up from the later state too, so it matches the stars after the
        // change.
        mView->mPlayStyle->Set(HttpRequest::ExtGetPlayStyle(after), after, kHidesBurst);
        mView->m3dModelViewport->Play(mFigure, ResultStage::Effect::LimitBreak);
    }

    // The opener's mCloseCb is handed over here; the close button itself calls Close() without it.
    void OnBack2PreviousScene() override {
        Util::Resource::PlayResourceAnim();  // if there is any money to count; a limit break costs a player or an item
        CloseWith(kNoResult, mBuilder->mCloseCb);
    }

    // The automatic run taps the same button as a user, so it needs no way out of its own.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mCloseBtnPi); }

    ResultStage::Figure mFigure;
};

SCREEN("Prefabs/AthleteDevelopment/win_limitbreak_result")

}  // namespace
}  // namespace Palvo::Scenes::LimitBreak::Result
