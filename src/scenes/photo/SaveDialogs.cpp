// The questions before a new photo player is kept, shown to the press, or given up.
#include "model/Context.h"
#include "model/Context2.h"
#include "model/open/Photo.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::SaveConferenceDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextContent);
    ELEMENT(Button, mBtnSns, text("rorizirodi_dialog_btn_conference"), body, entry, icon("microphone"));
    ELEMENT(Label, mTextSns, text("rorizirodi_dialog_text_conference"), note);
    ELEMENT(Button, mBtnSave, text("rorizirodi_dialog_btn_save"), body, entry, icon("floppy-o"));
    ELEMENT(Label, mTextSave, text("rorizirodi_dialog_text_save"), note);
    ELEMENT(Button, mDenialBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The text takes the player's name from the builder, so it is set here and not in the View
        // like the fixed texts.
        mView->mTextContent->SetText(T("rorizirodi_dialog_text_ask_save", mBuilder->mPlayerName));
        // Either condition alone turns this button off. It then stays in view but can't be tapped,
        // while saving below remains possible.
        mView->mBtnSns->SetInteractable(!Context::IsGDPRRestriction() && !Context2::IsLockTweet);
        // The callback is looked up in the builder at the tap, not while the dialog is being set
        // up.
        mView->mBtnSns->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnClickedSnsBtn); });
        mView->mBtnSave->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnClickedSaveBtn); });
        // Cancelling runs neither of the builder's callbacks.
        mView->mDenialBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/RorizIrodi/dialog_ph_save_sns")

}  // namespace
}  // namespace Palvo::Scenes::SaveConferenceDialog

// This question stays open until the screen below leads on, so that the user can still think again.
namespace Palvo::Scenes::SaveConfirmDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextContent, text("rorizirodi_dialog_text_ask_confirm_save"));
    ELEMENT(Button, mSaveBtn, text("rorizirodi_dialog_btn_finish_save"), span(1), filled);
    ELEMENT(Button, mNoSaveBtn, text("rorizirodi_dialog_btn_finish_no_save"), span(1));
    ELEMENT(Button, mDenialBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Here the builder's callbacks go straight to the buttons, with no CloseWith() around
        // them. They are read while the dialog is being set up, so whoever opens it has to put
        // them into the builder before that.
        mView->mSaveBtn->onClick = mBuilder->mOnClickedSaveBtn;
        mView->mNoSaveBtn->onClick = mBuilder->mOnClickedNoSaveBtn;
        // Of the three buttons, only this one closes the dialog by itself.
        mView->mDenialBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/RorizIrodi/dialog_ph_save")

}  // namespace
}  // namespace Palvo::Scenes::SaveConfirmDialog
