/*
 * Turns a held button into repeated calls. A press arms the timer through SetPressInfo(), and
 * OnFrame() runs the step whenever ExecPressCounter() reports that a wait is over. All buttons
 * share one timer and one pair of callbacks, so a new press replaces the previous one.
 */
#include "ui/PressAndHold.h"

#include "engine/ui/Element.h"
#include "engine/ui/Selectable.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"

using namespace Palvo;

WIDGET(PressAndHold)

void PressAndHold::Repeat(Button& button, const Callback<>& step) {
    auto repeat = bind(this, [this, &button, step] {
        if (button.usable()) step();
        else ClearHold();
    });

    button.onClick = step;
    auto& listener = EventListener::Get(button.node());
    listener.mOnClickBegin = bind(this, [this, repeat](PointerEvent& finger) {
        SetPressInfo(true, repeat, [] { Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP); });
        mFinger = &finger;
    });
    listener.mOnClickEnd = bind(this, [this](PointerEvent&) { ClearHold(); });
}

void PressAndHold::SetPressInfo(bool pressed, const Callback<>& repeat, const Callback<>& once) {
    // Must come first, as it also lowers the flag that is set next.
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
    // With the defaults, the first wait of .5 is halved to .25, which is below 1, so every later
    // wait is .05.
    if (mPressClickCount < 1) mPressClickCount = CLICK_SPEED_MIN;
    // Time beyond the wait is dropped, so a long frame brings one repetition, not several.
    mPressCounter = 0;
    return true;
}

void PressAndHold::OnFrame() {
    if (!mPressFlag || !ExecPressCounter()) return;
    if (mFinger) mFinger->clicks = false;  // letting go is no tap any more
    std::exchange(mEventExecOnce, {})();
    mEventToRepeat();
}

void PressAndHold::CopyFrom(const Component& other) {
    auto& from = static_cast<const PressAndHold&>(other);
    CLICK_SPEED_DEF = from.CLICK_SPEED_DEF;
    CLICK_DOWN_SPEED = from.CLICK_DOWN_SPEED;
    CLICK_SPEED_MIN = from.CLICK_SPEED_MIN;
}
