// Tries the device's vibration: the two notices, and a pattern of three pulses that is typed in.
#include "framework/Vibrator.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::VibrationViewer {
namespace {

using Vibrator = RORUR::Vibrator::Manager;

struct Field {
    const char* label;
    float initial;
};
// Lengths and pauses start at 0, so the Android pattern lasts 0 ms until one of them is typed in.
constexpr Field kLength = {"長さ(ms)", 0}, kStrength = {"強さ(0-255)", 255}, kPause = {"間隔(ms)", 0};
// Three pulses with a pause between them make 3 + 3 + 2 = 8 fields; the last pulse needs no pause
// after it. PlayVibeAndroid reads the fields by index and mAndroidDatas holds eight, so a change
// of order or count must be made in those places too.
constexpr Field kPattern[] = {kLength, kStrength, kPause, kLength, kStrength, kPause, kLength, kStrength};
constexpr Field kSoundId = {"サウンドID", 4095};
constexpr float kLargest = 1e9f;  // still fits an int

struct InputData : Component {
    ELEMENT(Label, mLabel, note);
    ELEMENT(InputField, mInputField);
    float mValue = 0;

    void Init(const Field& field) {
        mLabel->SetText(field.label);
        Set(field.initial);
        mInputField->onEndEdit = bind(this, [this](const String& text) {
            // Text that isn't a number counts as 0, and a number beyond the limit is cut to it:
            // 2e9 becomes 1e9. Set writes the result back, so the field shows what was understood.
            auto typed = Format::toReal(text);
            if (!typed) logWarning("Try Parse InputValue Failed!");
            Set(std::clamp(float(typed.value_or(0)), -kLargest, kLargest));
        });
    }
    void Set(float value) {
        mValue = value;
        mInputField->SetText(Format::number(value));
    }
};

struct Builder : Page<"VibrationViewer"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, say("Vibration Viewer\n振動機能をテストできます\n(実機上のみ)"), plain, top);
    ELEMENT(Label, mInfoText, say("PF: Android"), top, span(.5f));
    ELEMENT(Label, mStateText, say("待機中"), top, span(.5f));
    ELEMENT(Label, mPresetText, say("通知用プリセット\n再生チェック"), span(.4f));
    ELEMENT(Button, mPlayOnceBtn, say("再生\n(通常通知)"), body, span(.3f));
    ELEMENT(Button, mPlayTwiceBtn, say("再生\n(エラー通知)"), body, span(.3f));
    ELEMENT(Label, mSequenceText, say("振動シーケンス"));
    ELEMENT(InputData[8], mAndroidDatas, span(.33f));
    ELEMENT(InputData, mIosData, span(.33f));
    ELEMENT(Button, mPlayAndroidBtn, say("再生\n(Android)"));
    ELEMENT(Button, mPlayIosBtn, say("再生\n(iOS)"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; auto& field : kPattern) mView->mAndroidDatas[i++]->Init(field);
        mView->mIosData->Init(kSoundId);
        mView->mPlayOnceBtn->onClick = [] { Vibrator::createCommon(Vibrator::CommonType::ONCE); };
        mView->mPlayTwiceBtn->onClick = [] { Vibrator::createCommon(Vibrator::CommonType::TWICE); };
        mView->mPlayAndroidBtn->onClick = bind(this, &Scene::PlayVibeAndroid);
        mView->mPlayIosBtn->onClick = bind(this, &Scene::PlayVibeIos);
    }

    void PlayVibeAndroid() {
        auto input = [this](int index) { return int(mView->mAndroidDatas[index]->mValue); };
        // The fields as kPattern has them. A waveform begins with a pause, here of 0 ms, and its pauses have no strength.
        Array<int64_t> lengths = {0, input(0), input(2), input(3), input(5), input(6)};
        // Entry for entry this goes with the lengths. Pulses of 100, 200 and 300 ms at full
        // strength with pauses of 50 ms give the lengths {0, 100, 50, 200, 50, 300} and the
        // strengths {0, 255, 0, 255, 0, 255}.
        Array<int> strengths = {0, input(1), 0, input(4), 0, input(7)};
        Vibrator::createWaveform(lengths, strengths);
        ShowPlaying();
    }

    // Only a phone has vibrations by the id of a sound. The game knows two of the ids: those of its notices.
    void PlayVibeIos() {
        // The cast cuts off a fraction, so 4095.7 counts as 4095.
        auto type = Vibrator::CommonType(int(mView->mIosData->mValue));
        if (type == Vibrator::CommonType::ONCE || type == Vibrator::CommonType::TWICE) Vibrator::createCommon(type);
        else logInfo("no vibration has the sound id ", type);
        ShowPlaying();
    }

    // The text stays for a fixed second, whatever lengths were typed, and so doesn't tell when the
    // vibration ends.
    Routine ShowPlaying() {
        mView->mStateText->SetText("シーケンス再生");
        co_await seconds(1);
        mView->mStateText->SetText("待機中");
    }
};

SCREEN("Prefabs/UI/VibrationViewer/VibrationViewer", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::VibrationViewer
