#pragma once

#include "engine/Callback.h"
#include "engine/ui/Label.h"

// Counts whole seconds down.
class LimitTimeCounter : public Label {
public:
    String DefaultText;      // is shown while nothing is counted
    String TimeFormatter;    // the form of the seconds, such as "00"
    String TimeTextReplace;  // a text in which "[time]" stands for the seconds

    void SetRemainTime(float seconds, const Callback<>& onTimeUp = {});
    void ResetTimeCounter();  // stops, and doesn't call back
    void OnFixedFrame() override;
    void CopyFrom(const Component& other) override;

private:
    void DrawText();
    void CallTimeUpFunction();
    float mRemainTime = 0;
    int mShown = 0;
    bool mRuns = false;
    Callback<> mOnTimeUp;
};
