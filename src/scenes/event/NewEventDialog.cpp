// An event has begun: its picture, how long it lasts, and the way to it.
#include "api/Common.h"
#include "model/open/Event.h"
#include "shell/scene/Screen.h"
#include "ui/LoadAsync.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::NewEventDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mRawImage, span(1), tall(460));
    ELEMENT(Shared::CountDownTimer, mTimer);
    ELEMENT(Nested<Button>, mOkBtnPi);
    ELEMENT(Nested<Button>, mCloseBtnPi, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        if (!mBuilder->mEventDialog->img_name.empty()) AddJob(mBuilder->mEventDialog->img_name);
    }

    void Show() override {
        auto& event = *mBuilder->mEventDialog;
        LoadAsync(*mView->mRawImage, event.img_name);
        mView->mTimer->mFormat = TimeSpanExtentions::DHHMM;
        mView->mTimer->StartTimer(int64_t(event.event_end_ts), T("event_dialog_endtime"),
            TimeSpanExtentions::ToDisplayFormat(0, TimeSpanExtentions::DHHMM));
        mView->mOkBtnPi->SetText(event.dest_button_msg);
        mView->mOkBtnPi->SetActive(!event.dest_button_msg.empty() && mBuilder->mOnOkClickedNextSceneCb);
        mView->mOkBtnPi->onClick = mBuilder->mOnOkClickedNextSceneCb;
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

SCREEN("Prefabs/DialogWin/dialog_win_EventInfo")

}  // namespace
}  // namespace Palvo::Scenes::NewEventDialog
