// Asks whether the user wants to watch a match before he is told how it ended.
#include "model/open/Home.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Home::Top::TROVEXResultConfirmDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText);
    ELEMENT(Label, mMainText);
    ELEMENT(Label, mCautionText, text("no_spoilers_caution"));
    ELEMENT(Nested<Button>, mResultBtn, text("no_spoilers_btn_result"));
    ELEMENT(Nested<Button>, mMatchBtn, text("no_spoilers_btn_match"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mTitleText->SetText(mBuilder->mTitleText);
        mView->mMainText->SetText(mBuilder->mMatchText);
        mView->mResultBtn->onClick = mBuilder->mNextSeneResult;
        mView->mMatchBtn->onClick = mBuilder->mNextSeneMatch;
    }
};

SCREEN("Prefabs/Home/win_event_result_confirmation", .back = false)

}  // namespace
}  // namespace Palvo::Scenes::Home::Top::TROVEXResultConfirmDialog
