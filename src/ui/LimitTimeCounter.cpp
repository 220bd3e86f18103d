/*
 * Runs a countdown in fixed frames and redraws the label only when the whole second changes. The
 * end of the count, like a new start, goes through ResetTimeCounter(), which brings back
 * DefaultText and drops the callback.
 */
#include "ui/LimitTimeCounter.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/ui/Element.h"

#include <cmath>

WIDGET(LimitTimeCounter)

void LimitTimeCounter::SetRemainTime(float seconds, const Callback<>& onTimeUp) {
    ResetTimeCounter();
    mOnTimeUp = onTimeUp;
    // Without time left, the callback comes before this method returns, so mOnTimeUp has to be set
    // by then.
    if (seconds <= 0) return CallTimeUpFunction();
    mRuns = true;
    mRemainTime = seconds;
    mShown = int(std::ceil(seconds));
    DrawText();
}

void LimitTimeCounter::ResetTimeCounter() {
    mRuns = false;
    mOnTimeUp = {};
    SetText(DefaultText);
}

void LimitTimeCounter::DrawText() {
    String seconds = Format::Argument(mShown).as(TimeFormatter);
    SetText(TimeTextReplace.empty() ? seconds : TimeTextReplace.replace("[time]", seconds));
}

void LimitTimeCounter::OnFixedFrame() {
    if (!mRuns) return;
    mRemainTime -= Clock::fixedDeltaTime;
    if (mRemainTime <= 0) return CallTimeUpFunction();
    // Seconds are rounded up: 2.5 shows 3 until 2 or less remain, then 1.98 gives 1 + 1 = 2.
    if (mRemainTime > float(mShown - 1)) return;  // the second that is shown isn't over yet
    mShown = int(mRemainTime) + 1;
    DrawText();
}

// All is reset before the callback, which may start the next countdown.
void LimitTimeCounter::CallTimeUpFunction() {
    // A copy, since the reset empties mOnTimeUp.
    auto onTimeUp = mOnTimeUp;
    ResetTimeCounter();
    onTimeUp();
}

void LimitTimeCounter::CopyFrom(const Component& other) {
    Label::CopyFrom(other);
    auto& from = static_cast<const LimitTimeCounter&>(other);
    DefaultText = from.DefaultText;
    TimeFormatter = from.TimeFormatter;
    TimeTextReplace = from.TimeTextReplace;
}
