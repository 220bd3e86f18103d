// A message with any number of buttons, one below the other.
#include "model/open/Dialog.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::DialogFlexible {
namespace {

using Builder = Argument;

constexpr int kCancel = -1;  // the answer of the button that comes after the others

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMessageTxt);
    ELEMENT(Template<::Button>, mOriginalBtn, entry);
    ELEMENT(::Button, mCancelBtn, wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mMessageTxt->SetText(mBuilder->msg.replace("<BR>", "\n"));
        for (int i = 0; i < mBuilder->buttons.size(); ++i) ShowButton(*mView->mOriginalBtn.Clone(), mBuilder->buttons[i], i);
        ::Button& cancel = *mView->mCancelBtn;
        cancel.SetActive(bool(mBuilder->close_button.text));
        cancel.node().SetSiblingIndex(cancel.node().parent()->childCount() - 1);  // last again: the others were added behind it
        ShowButton(cancel, mBuilder->close_button, kCancel);
        if (mBuilder->open_se) Sound::PalvoSound::PlaySe(*mBuilder->open_se);
    }

    void ShowButton(::Button& button, const Dialog::Button& wanted, int index) {
        button.SetText(wanted.text);
        button.SetInteractable(wanted.canPush);
        if (wanted.isClose) button.onClick = bind(this, [this, index] { Answer(index); });  // any other button does nothing
    }

    void Answer(int index) {
        mLeadsOn = index != kCancel;  // no window or screen follows when the user has cancelled
        CloseWith(index, unbound([closed = mBuilder->closed, index] { closed(index); }));
    }
    void OnBack2PreviousScene() override { Answer(kCancel); }
};

SCREEN("Prefabs/DialogWin/dialog_win_flexible_btn", .look = Look::Dialog, .layer = RORUR::Ui::Layer::System)

}  // namespace
}  // namespace Palvo::Scenes::DialogFlexible
