#pragma once

#include "engine/engine.h"
#include "engine/ui/Pointer.h"

class Button;

// Does something again and again while a button is held.
class PressAndHold : public Component {
public:
    // A tap on the button does it once. When the button is held, it is done again and again, as long as the button can be
    // used, and letting go doesn't do it once more. One component serves several buttons.
    void Repeat(Button& button, const Callback<>& step);

    float CLICK_SPEED_DEF = .5f;   // seconds until the first repetition
    float CLICK_DOWN_SPEED = .5f;  // each further wait is shorter by this factor
    float CLICK_SPEED_MIN = .05f;  // seconds of a further wait that would be shorter than one second

    // `once` is called only together with the first repetition.
    void SetPressInfo(bool pressed, const Callback<>& repeat, const Callback<>& once = {});
    void ClearHold();
    void OnFrame() override;
    void CopyFrom(const Component& other) override;

private:
    bool ExecPressCounter();  // counts the time, and tells whether a repetition is due
    bool mPressFlag = false;
    float mPressCounter = 0;       // seconds since the last repetition
    float mPressClickCount = .5f;  // seconds from one repetition to the next
    Callback<> mEventToRepeat, mEventExecOnce;
    Ref<PointerEvent> mFinger;  // the one that holds the button
};
