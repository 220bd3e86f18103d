#pragma once

#include "engine/Callback.h"
#include "engine/ui/Label.h"
#include "ui/Words.h"

namespace Palvo::Scenes::Shared {

// The time that is left until a moment of the server's clock.
class CountDownTimer : public Label {
public:
    TimeSpanExtentions::Format mFormat = TimeSpanExtentions::DHHMMSS;

    // `form` is a text with "[time]" where the time stands; none is the time alone. An end of 0 or below changes nothing.
    void StartTimer(int64_t endTime, const String& form = {}, const String& finishText = {}, const Callback<>& finishCb = {});
    void StartCountDown(int64_t seconds, const String& form = {}, const String& finishText = {}, const Callback<>& finishCb = {});
    void UpdateTime(int64_t seconds);        // shows so many seconds as a time, in the form of the countdown
    void AbortCountDown() { mEndTime = 0; }  // does not call `finishCb`

    void OnFrame() override;
    void CopyFrom(const Component& other) override;

private:
    int64_t mEndTime = 0;
    String mForm, mFinishText;
    Callback<> mFinishCb;
};

}  // namespace Palvo::Scenes::Shared
