// The group ranking has begun.
#include "api/Common.h"
#include "scenes/event/EventWindow.h"
#include "ui/LoadAsync.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::EverybodyPlays::EntryDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mEventBanner, span(1), tall(200));
    ELEMENT(Label, mTextInfoMain);
    ELEMENT(Label, mTextInfoAdditive, text("event_everybodyplays_home_entry_dialog_notice"), note);
    ELEMENT(Shared::CountDownTimer, mTimer);
    ELEMENT(Button, mNextBtnPi, text("common_next"), filled);
};

class Scene : public EventWindowScreen<Builder, View> {
    void Load() override {
        // The banner is requested ahead only if it has a name; Show makes the same test before it
        // puts the picture in place.
        if (!mBuilder->mEventDialog->img_banner.empty()) AddJob(mBuilder->mEventDialog->img_banner);
    }

    void Show() override {
        auto& notice = *mBuilder->mEventDialog;
        // "Next" only closes the window. The builder learns of it through mOnCloseClickedCb, which
        // the base class calls when the scene is destroyed.
        mView->mNextBtnPi->onClick = bind(this, [this] { CloseButtonClick(); });
        if (!notice.img_banner.empty()) LoadAsync(*mView->mEventBanner, notice.img_banner);
        mView->mTextInfoMain->SetText(notice.info_text);

        // Uses the timer's own format, so the text at the end looks like the countdown before it.
        String noTime = TimeSpanExtentions::ToDisplayFormat(0, mView->mTimer->mFormat);
        // An end time of 0 means there is none to count towards, and the timer is hidden.
        mView->mTimer->SetActive(notice.event_end_ts > 0);
        mView->mTimer->StartTimer(int64_t(notice.event_end_ts), endTimeCaption() + "[time]", endTimeCaption() + noTime);
    }
};

SCREEN("Prefabs/EventEverybodyPlays/win_everybody_plays_EventInfo")

}  // namespace
}  // namespace Palvo::Scenes::EverybodyPlays::EntryDialog
