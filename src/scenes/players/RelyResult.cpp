// A player who has been trained in one go, and how much better he is now.
#include "model/open/Players.h"

#include "api/Player.h"
#include "scenes/development/ResultStage.h"
#include "scenes/players/Growth.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Rely::Result {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mFinishTitleTxt, text("rely_finish"), triumph);
    ELEMENT(ResultStage, m3dModelViewport, tall(480), span(1));
    ELEMENT(Label, mDescriptionTxt, text("skill_inheritance_enhancement_change"));
    ELEMENT(ResultAbilityLearning, mBeforeAfter);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override { mFigure = ResultStage::Load(*this, mBuilder->mAfterDetail, mBuilder->mUniformSetting); }

    void Show() override {
        auto& player = *mBuilder->mAfterDetail;
        mView->m3dModelViewport->Play(mFigure, ResultStage::Effect::Learning);
        mView->mBeforeAfter->Set({player.old_pl_gr_sc, player.old_ps_m_lv}, {player.pl_gr_sc, player.ps_m_lv});
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    // The header counts down the money only when the result has been seen.
    void OnDestroyScene() override {
        Util::Resource::PlayResourceAnim();
        Screen::OnDestroyScene();
    }

    ResultStage::Figure mFigure;
};

SCREEN("Prefabs/AthleteDevelopment/win_training_result")

}  // namespace
}  // namespace Palvo::Scenes::Rely::Result
