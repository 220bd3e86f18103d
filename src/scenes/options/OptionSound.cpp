// The volumes of music, effects and crowd.
#include "engine/Clock.h"
#include "framework/Options.h"
#include "model/open/Options.h"
#include "scenes/options/OptionScreen.h"
#include "shell/Boot.h"

#include <algorithm>

namespace Palvo::Scenes::OptionSound {
namespace {

using Option::Manager;

constexpr int kDefault = 50, kMost = 100;

// A button that is held goes on changing the volume, in growing steps.
constexpr float kHoldSeconds = .5f;    // until it begins to do so
constexpr float kRepeatSeconds = .1f;  // from one step to the next
constexpr float kGrowth = 1.1f;        // how many times larger each step is than the one before
constexpr float kLargestStep = 5;

constexpr struct {
    const char* name;
    int (Manager::*volume)() const;
    void (Manager::*set)(int);
} kRows[] = {
    {"option_sound_subtitle_bgm", &Manager::VolumeBGM, &Manager::SetVolumeBGM},
    {"option_sound_subtitle_se", &Manager::VolumeSE, &Manager::SetVolumeSE},
    {"option_sound_subtitle_cheer", &Manager::VolumeCheer, &Manager::SetVolumeCheer},
};
constexpr int kCount = int(std::size(kRows));

struct Volume : Component {
    ELEMENT(Label, mTextSubTitle, span(.88f));
    ELEMENT(Label, mTextLevel, span(.12f));
    ELEMENT(Button, mBtnMinus, text("option_sound_minus"), span(.15f));
    ELEMENT(Slider, mSlider, span(.7f));
    ELEMENT(Button, mBtnPlus, text("option_sound_plus"), span(.15f));

    Callback<float> onLevel;  // called when the user wants another volume; the owner then calls SetLevel

    void Show(const char* name, int level) {
        mTextSubTitle->SetText(T(name));
        mBtnMinus->onClick = bind(this, [this] { Click(-1); });
        mBtnPlus->onClick = bind(this, [this] { Click(1); });
        SetLevel(float(level));
        mSlider->onValueChanged = bind(this, [this](float share) { onLevel(share * kMost); });
    }

    void SetLevel(float level) {
        mLevel = level;
        mTextLevel->SetText(T("option_sound_value").replace("[val]", Format::number(int64_t(level))));
        mSlider->SetValueWithoutNotify(level / kMost);
    }

    void Add(float amount) { onLevel(std::clamp(mLevel + amount, 0.f, float(kMost))); }

    // Letting go of a button that was held isn't a click any more. A click comes before OnFrame() sets mHeld back.
    void Click(int step) {
        if (mHeld < kHoldSeconds) Add(float(step));
    }

    void OnFrame() override {
        bool isPlus = mBtnPlus->state() == Selectable::State::Pressed;
        bool isMinus = mBtnMinus->state() == Selectable::State::Pressed;
        int direction = int(isPlus) - int(isMinus);
        if (direction == 0) {
            mHeld = 0;
            mNext = kHoldSeconds;
            mStep = 1;
            return;
        }

        mHeld += Clock::deltaTime();
        if (mHeld <= mNext) return;
        mNext = mHeld + kRepeatSeconds;
        mStep = std::min(mStep * kGrowth, kLargestStep);
        Add(float(direction) * mStep);
    }

    float mLevel = 0;
    float mHeld = 0;             // seconds that a button has been held
    float mNext = kHoldSeconds;  // the mHeld at which the volume changes next
    float mStep = 1;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitle, text("option_sound_title"));
    ELEMENT(Volume[kCount], mVolumes, top);
    ELEMENT(Button, mBtnInit, text("option_sound_init"));
    ELEMENT(Button, mBtnOk, text("common_ok"), filled);
};

// Every change is heard and stored at once.
class Scene : public OptionScreen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kCount; ++i) {
            mBefore[i] = (Manager::Instance()->*kRows[i].volume)();
            mView->mVolumes[i]->Show(kRows[i].name, mBefore[i]);
            mView->mVolumes[i]->onLevel = bind(this, [this, i](float level) {
                mIsDirty = true;
                SetValue(i, level);
            });
        }
        mView->mBtnOk->onClick = bind(this, &Scene::Leave);
        mView->mBtnInit->onClick =
            bind(this, [this] { QuickDialog2Btn(T("option_sound_init_info"), bind(this, &Scene::Reset)); });
    }

    void SetValue(int row, float level) {
        mView->mVolumes[row]->SetLevel(level);
        (Manager::Instance()->*kRows[row].set)(int(level));
        ApplyVolumes();
    }

    // Doesn't set mIsDirty: the user has confirmed this change already.
    void Reset() {
        for (int i = 0; i < kCount; ++i) SetValue(i, kDefault);
    }

    String question() const override { return T("option_sound_back_info"); }
    void Discard() override {
        for (int i = 0; i < kCount; ++i) SetValue(i, float(mBefore[i]));
    }

    int mBefore[kCount] = {};
};

SCREEN("Prefabs/Option/option_sound", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionSound
