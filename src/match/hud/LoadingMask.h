#pragma once

#include "match/hud/Behaviour.h"

namespace Palvo {
class MatchTopModel;
}

// Hides the match until all of it is there. How long that takes nobody knows: the bar keeps people company.
class MatchUILoadingMask : public Component, public OwnLook {
public:
    void StartFakeLoadingBar(float estimate_time, const Palvo::MatchTopModel* model);
    // Fills the bar, calls back and disappears; at once when the bar isn't seen.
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
    float m_estimate_time = 0, m_elapsed_time = 0;
    bool m_is_ending = false;
    Callback<> m_on_finish;
};

// Wherever it is touched, the scene behind it is skipped.
class MatchUITouchPanel : public Component, public OwnLook {
public:
    void Dress() override;
    ELEMENT(Button, m_btn_skip);
};
