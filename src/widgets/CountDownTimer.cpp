/*
 * Shows the time left until an end moment, which it asks of Context again on each frame instead of
 * counting down by itself. An end of 0 means that no countdown runs: finishing and aborting both
 * return to it.
 */
#include "widgets/CountDownTimer.h"

#include "engine/ui/Element.h"
#include "model/Context.h"

WIDGET(Palvo::Scenes::Shared::CountDownTimer)

namespace Palvo::Scenes::Shared {

void CountDownTimer::StartTimer(int64_t endTime, const String& form, const String& finishText, const Callback<>& finishCb) {
    if (endTime <= 0) return;
    mEndTime = endTime;
    mForm = form;
    mFinishText = finishText;
    mFinishCb = finishCb;
    // Shows the time without waiting for a frame. An end that has already passed finishes right
    // here, so the callback can run before StartTimer returns.
    OnFrame();
}

void CountDownTimer::StartCountDown(int64_t seconds, const String& form, const String& finishText, const Callback<>& finishCb) {
    StartTimer(Context::serverTm() + std::max<int64_t>(seconds, 0), form, finishText, finishCb);
}

void CountDownTimer::UpdateTime(int64_t seconds) {
    String time = TimeSpanExtentions::ToDisplayFormat(seconds, mFormat);
    SetText(mForm.empty() ? time : mForm.replace("[time]", time));
}

void CountDownTimer::OnFrame() {
    if (mEndTime == 0) return;
    int64_t left = Context::GetTimeEstimate(mEndTime);
    if (left > 0) return UpdateTime(left);

    mEndTime = 0;
    SetText(mFinishText);
    std::exchange(mFinishCb, {})();  // taken out before the call, which may start the next countdown
}

void CountDownTimer::CopyFrom(const Component& other) {
    Label::CopyFrom(other);
    // The look alone is copied, not a running countdown or its callback.
    mFormat = static_cast<const CountDownTimer&>(other).mFormat;
}

}  // namespace Palvo::Scenes::Shared
