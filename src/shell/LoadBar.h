#pragma once

#include "engine/ui.h"

class Slider;

// How far a match has been loaded.
class LoadBar : public Component {
public:
    // What the bar follows: the screen's own files, those fetched in the background, or several steps with files of their own.
    // For the first match of the tutorial, what is fetched in the background comes first.
    enum class MODE { RORUR, BACKGROUND_DL, RORUR_MULTI_STEPS, TUTORIAL_MATCH };

    static void ShowDownloadBar(MODE mode, int steps = 0);
    static void ShowProgressNextStep();
    static void DisposeInstanceIfExist();

    void OnFrame() override;

private:
    float Progress() const;
    ELEMENT(Label, mLoading, text("common_loading"));
    ELEMENT(Label, m_text_gauge);
    ELEMENT(Slider, m_slider_gauge, gauge);
    MODE mMode = MODE::RORUR;
    int mFinished = 0, mTotal = 0;  // steps
    float mShown = 0;               // how much of the bar is full, from 0 to 1
};
