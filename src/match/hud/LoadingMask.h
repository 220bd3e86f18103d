#pragma once

#include "match/hud/Behaviour.h"

namespace Palvo {
class MatchTopModel;
}

// Hides the match until all of it is there. Nobody knows how long that takes, so the bar only goes by an estimate.
class MatchUILoadingMask : public Component, public OwnLook {
public:
    // `estimate_time`: seconds in which the bar nearly fills up; with 0 it stays empty.
    void StartFakeLoadingBar(float estimate_time, const Palvo::MatchTopModel* model);
    // Fills the bar, disappears and calls back. Calls back at once if the mask isn't there.
    void ReqEndFakeLoadingBar(const Callback<>& on_finish);
    void OnFrame() override;
    void Dress() override;

protected:
    ELEMENT(RawImage, m_img_emblem);
    ELEMENT(Image, m_slider_progress);
    ELEMENT(Label, m_txt_nowloading);
    ELEMENT(Label, m_txt_percentage);

private:
    float progress() const;
    float m_estimate_time = 0, m_elapsed_time = 0;  // seconds
    bool m_is_ending = false;
    Callback<> m_on_finish;
};

// Wherever it is touched, the scene behind it is skipped.
class MatchUITouchPanel : public Component, public OwnLook {
public:
    void Dress() override;
    ELEMENT(Button, m_btn_skip);
};
