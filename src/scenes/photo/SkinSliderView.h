#pragma once

#include "chara3d/PhotoFace.h"
#include "engine/ui.h"

namespace Palvo::Scenes::Appearance {

// A slider between a minus and a plus, with its name and its number.
class SliderView : public Component, public OwnLook {
public:
    void Init(const char* nameKey, int most, const Callback<int>& changed);  // from -most to most
    void Set(int value);
    void Dress() override;

protected:
    ELEMENT(Label, mName);
    ELEMENT(Button, mMinus);
    ELEMENT(Slider, mSlider);
    ELEMENT(Button, mPlus);
    ELEMENT(Label, mNumber);
};

// Brightness, contrast, hue and saturation of a photographed face, on a white card.
class SkinSliderView : public Component, public OwnLook {
public:
    using Tone = Base::PhotoVantu::Tone;
    void Init(int most, const Callback<const Tone&>& changed);
    void Set(Tone tone);
    void Reset() { Set({}); }
    void Dress() override;

protected:
    ELEMENT(SliderView[4], mSliders);

private:
    Tone mTone;
};

}  // namespace Palvo::Scenes::Appearance
