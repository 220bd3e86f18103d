// Plays the parts of a moving picture that is made of layers.
#include "tools/Screens.h"

#include "engine/ui.h"
#include "ui/layered/Clips.h"
#include "ui/layered/XguiAECtrl.h"

using namespace RUZoro3;

namespace {

constexpr int kSize = 64;     // of a disc
constexpr float kLength = 4;  // seconds

Ref<engine::Texture> disc() {
    std::vector<uint8_t> pixels;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            float away = std::hypot(float(x) - kSize / 2.f + .5f, float(y) - kSize / 2.f + .5f);
            // Cover falls from full to none over the last pixel of the radius, which smooths the
            // edge. At a distance of 31 it is full, at 31.5 it is half, about 127, and from 32 on
            // it is 0.
            uint8_t cover = uint8_t(std::clamp(kSize / 2.f - away, 0.f, 1.f) * 255);
            pixels.insert(pixels.end(), {255, 255, 255, cover});
        }
    return engine::Texture::fromPixels(kSize, kSize, pixels.data());
}

// Five discs fall into place one after the other, breathe, and fade away. A curve is a list of times and values.
Ref<SourceClip> fallingDiscs(std::initializer_list<int> colors) {
    constexpr int kWidth = 600, kHeight = 300;
    auto clip = emptyClip(kWidth, kHeight, kLength);
    for (int color : colors) {
        // The number of pictures so far serves as the index of this disc, so it has to be read
        // before addPicture().
        auto i = float(clip->footages.size());
        // The fifth disc begins at .6 and has landed at 1.1, just before the breathing starts at
        // 1.2. A sixth would land at 1.25, too late for that.
        float begins = .15f * i;
        Layer& shown = addPicture(*clip, kSize, kSize, color);
        shown.inPoint = begins;
        shown.positionX = curveOf({{0, 100 + 100 * i}});
        // A fast fall, then a slower last stretch of 20. The third disc is at 140 after .65
        // seconds and rests at 160 from .8 on.
        shown.positionY = curveOf({{begins, -40}, {begins + .35f, 180 - 20 * i}, {begins + .5f, 200 - 20 * i}});
        // The scale is 1 at both 1.2 and 3.2, so the part that loops between these times starts
        // over without a jump.
        shown.scaleX = shown.scaleY = curveOf({{1.2f, 1}, {1.7f, 1.3f}, {2.2f, 1}, {2.7f, 1.3f}, {3.2f, 1}});
        shown.opacity = curveOf({{3.2f, 1}, {3.9f, 0}});
    }
    return clip;
}

struct LayersView : Component {
    ELEMENT(Label, mTitleTxt, text("layers_title"));
    ELEMENT(XguiAECtrl, mAECtrl, tall(330));
    ELEMENT(DropDown, mDropDownList, span(.6f));
    ELEMENT(Label, mStateTxt, span(.4f));
    ELEMENT(Button, mPlayBtn, text("layers_play"));
    ELEMENT(Button, mPauseBtn, text("layers_pause"));
    ELEMENT(Button, mReplaceBtn, text("layers_replace"));

    void Show() {
        mAECtrl->SetTexture(disc());
        mAECtrl->m_AEList["blue"] = fallingDiscs({0x9EC1F7, 0x7BA9F2, 0x5A91EC, 0x3F7BE4, 0x2F6FE0});
        mAECtrl->m_AEList["gold"] = fallingDiscs({0xF9D79A, 0xF7CB7B, 0xF6BE5C, 0xF5B03F, 0xF5A623});
        // The borders at 1.2 and 3.2 are those of the curves in fallingDiscs(): falling,
        // breathing, fading. Change them together.
        mAECtrl->m_AnimeParam = {{.type = XguiAECtrl::START, .start = 0, .end = 1.2f, .loop = false},
            {.type = XguiAECtrl::LOOP, .start = 1.2f, .end = 3.2f, .loop = true},
            {.type = XguiAECtrl::END, .start = 3.2f, .end = kLength, .loop = false}};
        // The last three parts aren't defined, and so play the whole picture.
        mDropDownList->SetOptions({"START", "LOOP", "END", "START_SUB", "LOOP_SUB", "END_SUB"});
        mPlayBtn->onClick = bind(this, &LayersView::Play);
        // A pause is a speed of 0, and the same button goes back to 1.
        mPauseBtn->onClick = bind(this, [this] { mAECtrl->playSpeed = mAECtrl->playSpeed ? 0 : 1; });
        mReplaceBtn->onClick = bind(this, &LayersView::Replace);
        // Chooses a clip before Play() starts one. Both names must be in m_AEList by then.
        Replace();
        Play();
    }

    void Play() {
        mStateTxt->SetText(T("layers_playing"));
        // The position in the drop-down is taken as the enum's value, so the options have to stay
        // in its order.
        auto part = XguiAECtrl::AmimeType(mDropDownList->value());
        mAECtrl->PlayAnimation(part, bind(this, [this] { mStateTxt->SetText(T("layers_done")); }));
    }

    void Replace() {
        mGold = !mGold;
        mAECtrl->Replace(mGold ? "gold" : "blue");
    }

    bool mGold = true;  // Show() replaces it at once, and so begins with blue
};

}  // namespace

void openLayers() { CreateFromTemplate<LayersView>("Tools/layers", Look::Page)->Show(); }
