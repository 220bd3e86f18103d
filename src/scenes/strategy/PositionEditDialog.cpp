// Asks before the places of a plan are saved, dropped or reset.
#include "model/open/Strategy.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::PositionEditDialog {
namespace {

// One row for each PosDialogType, in their order.
constexpr const char* kQuestions[] = {"position_edit_confirm_save", "position_edit_confirm_delete", "position_edit_reset_dialog"};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mPosTxt, heading);
    ELEMENT(Label, mText);
    ELEMENT(Button, mOkBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mPosTxt->SetText(T(mBuilder->mPosAB == 1 ? "formation_pos_1" : "formation_pos_0"));
        mView->mText->SetText(T(kQuestions[int(mBuilder->mDialogType)]));
        mView->mOkBtnPi->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mBackSceneCb); });
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Organization/win_position_check")

}  // namespace
}  // namespace Palvo::Scenes::PositionEditDialog
