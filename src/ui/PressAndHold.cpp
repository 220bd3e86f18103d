#include "ui/PressAndHold.h"

#include "engine/ui/Element.h"

WIDGET(PressAndHold)

void PressAndHold::SetPressInfo(bool pressed, const Callback<>& repeat, const Callback<>& once) {
    ClearHold();
    mPressFlag = pressed;
    mEventToRepeat = repeat;
    mEventExecOnce = once;
}

void PressAndHold::ClearHold() {
    mPressFlag = false;
    mPressCounter = 0;
    mPressClickCount = CLICK_SPEED_DEF;
}

bool PressAndHold::ExecPressCounter() {
    mPressCounter += Clock::deltaTime();
    if (mPressClickCount >= mPressCounter) return false;
    mPressClickCount *= CLICK_DOWN_SPEED;
    if (mPressClickCount < 1) mPressClickCount = CLICK_SPEED_MIN;
    mPressCounter = 0;
    return true;
}

void PressAndHold::OnFrame() {
    if (!mPressFlag || !ExecPressCounter()) return;
    std::exchange(mEventExecOnce, {})();
    mEventToRepeat();
}

void PressAndHold::CopyFrom(const Component& other) {
    auto& from = static_cast<const PressAndHold&>(other);
    CLICK_SPEED_DEF = from.CLICK_SPEED_DEF;
    CLICK_DOWN_SPEED = from.CLICK_DOWN_SPEED;
    CLICK_SPEED_MIN = from.CLICK_SPEED_MIN;
}
