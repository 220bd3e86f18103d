#pragma once

#include "engine/Callback.h"
#include "engine/ui/Label.h"

// Counts whole seconds down.
class LimitTimeCounter : public Label {
public:
    String DefaultText;      // is shown while nothing is counted
    String TimeFormatter;    // a form such as "00" for the seconds
    String TimeTextReplace;  // a text with their place in "[time]"

    void SetRemainTime(float seconds, const Callback<>& onTimeUp = {});
    void ResetTimeCounter();  // stops counting, without calling back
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
