// Shows the head that was made from a photo, and asks whether to go on with it.
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "scenes/photo/Flow.h"
#include "scenes/photo/RorizIrodiChara.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::RorizIrodiReview {
namespace {

using namespace RorizIrodi;

struct View : DaskExtensions::ViewBase {
    ELEMENT(RorizIrodiChara, mPlayerFace, span(1), tall(460));
    ELEMENT(Label, mCommentTxt);
    ELEMENT(Label, mComfirmTxt, text("rorizirodi_review_text_comfirm"));
    ELEMENT(Button, mBtnPositive, text("common_ok"));
    ELEMENT(Button, mBtnDenial, text("rorizirodi_review_btn_retry"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        mSetting = RorizIrodiChara::AbLoad(*this, *mBuilder->mModel, Palvo::Base::Sim3D::MotionBundleType::Doll);
    }

    void Show() override {
        auto& model = *mBuilder->mModel;
        // The server comments only on a new player. Who has been kept has the comment of his card.
        mView->mCommentTxt->SetText(model.ReviewComment ? model.ReviewComment : model.Player->pl_comment);
        mView->mPlayerFace->Show(mSetting, RorizIrodiChara::Face);
        mView->mPlayerFace->Chara().StopMotionAll();
        mView->mBtnDenial->onClick = bind(this, &Scene::Close);  // asks first, as the back key does
        mView->mBtnPositive->onClick = bind(this,
            [this] { With<RorizIrodiAppearanceMenu::Builder>(mBuilder->mModel, mBuilder->mEditMode)->ChangeSceneNoReturn(); });
    }

    void OnBack2PreviousScene() override { mView->StartRoutine(AskToRetry()); }

    Routine AskToRetry() {
        if (co_await AskToQuit("rorizirodi_dialog_text_ask_retry")) CloseWith(kNoResult, mBuilder->mRetryTakePhotoCb);
    }

    Ref<RorizIrodiChara::Setting> mSetting;
};

SCREEN("Prefabs/RorizIrodi/dialog_ph_review")

}  // namespace
}  // namespace Palvo::Scenes::RorizIrodiReview
