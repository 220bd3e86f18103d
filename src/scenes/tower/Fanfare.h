#pragma once

#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::Stage {

// An icon in light that turns slowly.
class LitIcon : public Shared::Rays {
public:
    const char* mIcon = "star";  // none: only the light
    void Draw(engine::DrawList& list) const override;
};

// A round picture in a golden ring.
class Medal : public RawImage {
public:
    void Draw(engine::DrawList& list) const override;
};

// Good news over the whole screen: an icon or a picture in turning rays, and words that fly in.
struct FanfareView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Button, mBkBtnGo);
    ELEMENT(LitIcon, mRays);
    ELEMENT(Medal, mRawImage);
    ELEMENT(Label, mTitle);
    ELEMENT(Label, mText);
    ELEMENT(Label, mHint);

    void Show(const char* icon, Color color, const String& title, const String& text);
    void CloseOnTap(const Callback<>& close);
    void SoundAfter(float delay, se_sys sound);  // in seconds
    bool IsAnimEnd() const { return mSeconds >= kLength; }
    void OnFrame() override;
    void Dress() override;

private:
    static constexpr float kLength = 1.5f;  // seconds
    float mSeconds = 0;
};

// `closed` is the callback of the builder that learns when the window has gone.
template <class Builder, Callback<> Builder::*closed>
class Fanfare : public Screen<Builder, FanfareView> {
protected:
    // Closes the window `rest` seconds after its animation.
    Routine CloseByItself(float rest) {
        co_await until([this] { return this->mView->IsAnimEnd(); });
        co_await seconds(rest);
        this->Close();
    }

    // Taps the window away when this run goes on by itself.
    Routine TapDuring(AutoScheduling::AutoStatus run) {
        if (AutoScheduling::GetAutoStatus() != run) co_return;
        co_await until([this] { return this->mView->IsAnimEnd(); });
        co_await AutoScheduling::Tap(this->mView->mBkBtnGo);
    }

    void OnDestroyScene() override {
        Screen<Builder, FanfareView>::OnDestroyScene();
        ((*this->mBuilder).*closed)();
    }
};

}  // namespace Palvo::Scenes::Stage
