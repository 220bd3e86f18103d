// An event has begun: its picture, how long it lasts, and the way to it.
#include "api/Common.h"
#include "api/GameDef.h"
#include "scenes/event/EventWindow.h"
#include "ui/LoadAsync.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::NewEventDialog {
namespace {

// Show leaves on just one of the two pictures, the one that fits the event's window type.
struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mRawImage_Short, span(1), tall(200));
    ELEMENT(RawImage, mRawImage_Long, span(1), tall(640));
    ELEMENT(Shared::CountDownTimer, mTimer);
    ELEMENT(Nested<Button>, mOkBtnPi);
    ELEMENT(Nested<Button>, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public EventWindowScreen<Builder, View> {
    void Load() override {
        // Without a picture there is nothing to load, and Show then leaves the image as it is.
        if (!mBuilder->mEventDialog->img_name.empty()) AddJob(mBuilder->mEventDialog->img_name);
    }

    void Show() override {
        auto& event = *mBuilder->mEventDialog;
        bool isLong = event.window_type == PALVO::Server::Define::GameDef::EVENT_NOTICE_DIALOG_WINDOW_TYPE_LONG;
        mView->mRawImage_Long->SetActive(isLong);
        mView->mRawImage_Short->SetActive(!isLong);
        if (!event.img_name.empty()) LoadAsync(isLong ? *mView->mRawImage_Long : *mView->mRawImage_Short, event.img_name);
        // An event without an end, 0 or less, has its timer hidden. It is still started below, but
        // isn't seen.
        mView->mTimer->SetActive(event.event_end_ts > 0);
        // The text for a span of 0, given to the timer beside the caption with its placeholder
        // [time].
        String noTime = TimeSpanExtentions::ToDisplayFormat(0, TimeSpanExtentions::DHHMM);
        mView->mTimer->StartTimer(int64_t(event.event_end_ts), endTimeCaption() + "[time]", noTime);
        mView->mOkBtnPi->SetText(event.dest_button_msg);
        // This button needs both a label and somewhere to go. If either is missing, only the way
        // out is left.
        mView->mOkBtnPi->SetActive(!event.dest_button_msg.empty() && mBuilder->mOnOkClickedNextSceneCb);
        mView->mOkBtnPi->onClick = bind(this, [this] { OpenNextScene(); });
        mView->mCloseBtnPi->onClick = bind(this, [this] { CloseButtonClick(); });
    }
};

SCREEN("Prefabs/DialogWin/dialog_win_EventInfo")

}  // namespace
}  // namespace Palvo::Scenes::NewEventDialog
