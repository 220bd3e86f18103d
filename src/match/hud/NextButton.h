#pragma once

#include "match/hud/Behaviour.h"
#include "ui/LimitTimeCounter.h"

// Leads on from a panel when it is pressed, or by itself when its time is up.
class MatchUINextButton : public Component, public OwnLook {
public:
    enum Words { Skip, SkipEntry, SkipFormation, Continue };
    // Calls `onPress` once and hides. With 0 seconds it waits for the player.
    void Show(Words words, const Callback<>& onPress, float seconds = 0);
    void Hide();
    void Press();  // the back key calls it too
    void Dress() override;

protected:
    ELEMENT(Button, m_btn);
    ELEMENT(LimitTimeCounter, m_timer);

private:
    void CountDown(float seconds);
    Callback<> mOnPress;
};
