// The download of the game's data, with tips to pass the time.
#include "engine/Clock.h"
#include "framework/ab/Manager.h"
#include "model/open/Options.h"
#include "shell/scene/Screen.h"

#include <random>

namespace Palvo::Scenes::OptionDownloading {
namespace {

using RORUR::Ab::Data, RORUR::Ab::Exception, RORUR::Ab::Manager;

constexpr int kTips = 26, kDots = 3;
constexpr float kTipSeconds = 5, kDotSeconds = 1;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextNote, text("option_download_downloading_info"));
    ELEMENT(Label, mTextGauge);
    ELEMENT(Slider, mSliderGauge, gauge);
    ELEMENT(Node, mTipsObj);
    ELEMENT(Label, mTextTipsTitle, text("option_download_downloading_tips_title"), in(mTipsObj));
    ELEMENT(Label, mTextTipsInfo, in(mTipsObj));
    ELEMENT(Button, mTipsChangeBtn, text("option_download_downloading_tips_change"), in(mTipsObj));
    ELEMENT(Nested<Button>, mBtnCancelPi, text("option_download_cancel"), wayOut);

    void SetGauge(int percent, int dots) {
        std::string text(T("option_download_downloading", percent));
        for (int i = 0; i < dots; ++i) text += T("option_download_downloading_point");
        mTextGauge->SetText(text);
        mSliderGauge->SetValue(float(percent) / 100);
    }

    void SetTipsInfo() {
        static std::minstd_rand dice{std::random_device{}()};
        mTextTipsInfo->SetText(T(Format::text("option_tips_{0}", int(dice() % kTips))));
    }
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.hidesHeader = !mBuilder->dont_hide_header; }

    void Show() override {
        mView->mBtnCancelPi->onClick = bind(this, &Scene::Close);  // which asks first, in OnBack2PreviousScene()
        mView->mTipsChangeBtn->onClick = bind(this, &Scene::ShowTip);

        Manager::onLoadError += bind(this, [this](String, Ref<Data>, Exception) { mReadFailed = true; });
        Manager::onFailedWrite += bind(this, [this](String, Ref<Data>, Exception) { mWriteFailed = true; });
        mFilesLeft = mBuilder->downloadData.size();
        Manager::Download(mBuilder->downloadData, bind(this, [this](Ref<Data>) { --mFilesLeft; }));
        Download();
    }

    // Shows how far the download is, and at last how it has ended, but not while the user is asked whether to give up.
    Routine Download() {
        ShowTip();
        for (float time = 0; mFilesLeft > 0 || mIsAsking; time += Clock::deltaTime()) {
            int dots = int(time / kDotSeconds) % (kDots + 1);
            mView->SetGauge(int(Manager::LoadProgress() * 100), dots);

            mTipTime -= Clock::deltaTime();
            if (mTipTime < 0) ShowTip();
            co_await nextFrame();
        }

        if (mWriteFailed) End("option_download_downloading_write_error", mBuilder->error);
        else if (mReadFailed) End("option_download_downloading_load_error", mBuilder->error);
        else End("option_download_downloading_complete", mBuilder->endDownloading);
    }

    void ShowTip() {
        mView->SetTipsInfo();
        mTipTime = kTipSeconds;
    }

    void End(const char* message, const Callback<>& after) {
        if (!mReadFailed && !mWriteFailed) mView->SetGauge(100, 0);
        SetBackKeyType(Disable);
        mView->mBtnCancelPi->SetInteractable(false);
        QuickDialog(T(message));
        CloseWith(kNoResult, after);  // goes back once the message is closed
    }

    // The download goes on while the user thinks it over.
    void OnBack2PreviousScene() override {
        mIsAsking = true;
        QuickDialog2Btn(T("option_download_downloading_cancel"), T("common_ok"), T("common_cancel"), bind(this, &Scene::Cancel),
            bind(this, [this] { mIsAsking = false; }));
    }

    void Cancel() {
        Manager::Abort();
        CloseWith(kNoResult, mBuilder->error);
    }

    int mFilesLeft = 0;
    float mTipTime = 0;      // seconds until the next tip
    bool mIsAsking = false;  // while the user decides whether to give up
    bool mReadFailed = false;
    bool mWriteFailed = false;
};

SCREEN("Prefabs/Option/dialog_down_loading")

}  // namespace
}  // namespace Palvo::Scenes::OptionDownloading
