// Presents the nickname that a player has learnt.
#include "model/open/Nickname.h"

#include "chara3d/MdlSetting.h"
#include "scenes/development/ResultStage.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "widgets/NicknameIcon.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::Result {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_nickname_result_ttl"), triumph);
    ELEMENT(ResultStage, m3dModelViewport, tall(600), span(1));
    ELEMENT(Shared::NicknameIcon, mNicknameIcon, large);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // The figure is made from the player's detail and kit during Load and handed to the stage
        // at once, so that Show can play it.
        mFigure = Palvo::Base::Sim3D::MdlSettingShow(mBuilder->mAfterDetail, mBuilder->mUniformSetting);
        ResultStage::Load(*this, mFigure);
    }

    void Show() override {
        mView->mNicknameIcon->UpdateContents(mBuilder->mNicknameId);
        mView->mNicknameIcon->SetCatchesRays(false);  // a tap would open its detail
        mView->m3dModelViewport->Play(mFigure, ResultStage::Effect::Nickname);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    // The follow-up hangs on leaving the scene and not on the button, whose handler merely calls
    // Close. What comes next is up to mCloseCb; the one that Present sets saves the nickname or
    // opens the choice between two.
    void OnBack2PreviousScene() override {
        Util::Resource::PlayResourceAnim();  // the header counts down what the nickname has cost
        CloseWith(kNoResult, mBuilder->mCloseCb);
    }

    // Kept as a member because Load prepares the stage with it and Show plays the same figure.
    ResultStage::Figure mFigure;
};

SCREEN("Prefabs/AthleteDevelopment/win_nickname_result")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::Result
