// Asks for the player's age, as some countries want.
#include "scenes/start/Consent.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Agegate {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(DropDown, mDropDown);
    ELEMENT(Nested<Button>, mBtnOK, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mTitleTxt->SetText(mBuilder->title);
        mView->mDropDown->SetOptions(mBuilder->ages);
        mView->mDropDown->onValueChanged = bind(this, [this](int age) { mView->mBtnOK->SetInteractable(age > 0); });
        mView->mBtnOK->SetInteractable(false);
        mView->mBtnOK->onClick = bind(this, [this] {
            mBuilder->chosen(mView->mDropDown->value());
            CloseWith(mBuilder);  // a result keeps what lies below dark until the next window comes
        });
    }
};

SCREEN("Prefabs/DialogWin/dialog_win_GDPRagegate", .back = false, .backSound = se_sys::SE_SYSTEM_ERROR)

}  // namespace
}  // namespace Palvo::Scenes::Agegate
