/*
 * Joins four sliders into one Tone and reports it whenever one of them moves. A slider's new value
 * is written beside it, then stored in its own field of mTone, and the whole tone goes to the
 * callback. The minus and plus buttons and Set() move the slider too, so they take the same path.
 * Init() has to come first, since it sets the range and the handlers.
 */
#include "scenes/photo/SkinSliderView.h"

#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Appearance {

using namespace engine::kit;
using Base::PhotoVantu::Tone;

// The row's index is also the slider's, so there must be a row for each of mSliders: row 2, hue,
// belongs to the third one.
static constexpr std::pair<const char*, int Tone::*> kRows[] = {{"appearance_skin_brightness", &Tone::brightness},
    {"appearance_skin_contrast", &Tone::contrast}, {"appearance_skin_hue", &Tone::hue},
    {"appearance_skin_saturation", &Tone::saturation}};

void SliderView::Init(const char* nameKey, int most, const Callback<int>& changed) {
    mName->SetText(T(nameKey));
    mSlider->minValue = float(-most);
    mSlider->maxValue = float(most);
    mSlider->wholeNumbers = true;
    // Zero is set silently, so that a handler from an earlier Init() isn't called.
    mSlider->SetValueWithoutNotify(0);
    mNumber->SetText("0");
    mSlider->onValueChanged = bind(this, [this, changed](float value) {
        // Only a plus has to be added: 5 becomes "+5", while -5 brings its own sign and 0 has
        // none.
        mNumber->SetText(Format::text(value > 0 ? "+{0}" : "{0}", int(value)));
        changed(int(value));
    });
    mMinus->onClick = bind(this, [this] { Set(int(mSlider->value()) - 1); });
    mPlus->onClick = bind(this, [this] { Set(int(mSlider->value()) + 1); });
}

void SliderView::Set(int value) { mSlider->SetValue(float(value)); }

void SkinSliderView::Init(int most, const Callback<const Tone&>& changed) {
    for (int i = 0; i < mSliders.size(); ++i)
        mSliders[i]->Init(kRows[i].first, most, bind(this, [this, changed, field = kRows[i].second](int value) {
            mTone.*field = value;
            changed(mTone);
        }));
}

// Each slider calls back with its new value, which changes mTone.
void SkinSliderView::Set(Tone tone) {
    // The tone is a copy, so the callbacks can change mTone meanwhile. They may see mixtures of
    // old and new values until the last slider is set.
    for (int i = 0; i < mSliders.size(); ++i) mSliders[i]->Set(tone.*kRows[i].second);
}

// ---- Looks

void SliderView::Dress() {
    put(row(node()), mName, mMinus, mSlider, mPlus, mNumber);
    say(mName, 24, kInk, kLeft);
    sized(mName, 150, 60);
    face(mMinus, "minus", 60);
    face(mPlus, "plus", 60);
    room(*mSlider.node(), {.width = 120, .height = 60, .growX = 1});
    say(mNumber, 28, kInk, kRight);
    sized(mNumber, 56, 60);
}

void SkinSliderView::Dress() {
    column(card(node()), {.x = 16, .y = 10}, 6, kCenter);
    for (auto& slider : mSliders) room(*slider.node(), {.width = 300, .height = 64, .growX = 1});
}

}  // namespace Palvo::Scenes::Appearance
