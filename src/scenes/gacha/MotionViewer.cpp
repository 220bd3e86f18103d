// For developers: tells whether the host has a motion for featured players, and lets a figure show it.
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "framework/ab/Manager.h"
#include "model/open/Gacha.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::GachaMotionViewer {
namespace {

using namespace Base::Sim3D;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Sim3DScene, mBannerViewport, tall(700), span(1));
    ELEMENT(InputField, mInputField, say("1"));
    ELEMENT(Label, mMsgTxt);
    ELEMENT(Button, mLocalBtn, say("Local"));
    ELEMENT(Button, mAssetBtn, say("AssetBundle"), filled);
};

// A motion is named by a number, which is written with seven digits, or by a word.
String GetMotionName(const String& key) {
    auto id = Format::toWhole(key);
    return id ? Format::text("pl_motion_gachabanner_{0:D7}.asset", *id) : Format::text("pl_motion_gachabanner_{0}.asset", key);
}

class Scene : public Screen<Builder, View> {
    void Load() override { SetSceneBG(AbName::HumanResource::GachaDetailBg("bg_scout_premium")); }

    void Show() override {
        mView->mMsgTxt->SetText("入力したIDのモーションを再生します");
        // The text says that local files can only be tried in the editor.
        mView->mLocalBtn->onClick = bind(this, [this] { mView->mMsgTxt->SetText(T("gacha_viewer_local")); });
        mView->mAssetBtn->onClick = bind(this, &Scene::PlayAsset);
    }

    void PlayAsset() {
        const String kError = "<color=red>Error: \n</color>";
        String key = mView->mInputField->text();
        String name = GetMotionName(key);
        if (key.empty()) return mView->mMsgTxt->SetText(kError + "モーションIDを入力してください");
        if (!RORUR::Ab::Manager::GetData(name))
            return mView->mMsgTxt->SetText(kError + "[AssetBundle] " + name + "のモーションは存在しません");
        mView->mMsgTxt->SetText("Loaded: \n[AssetBundle] " + name + "のモーションを再生中...");
        constexpr bool kIsHome = true;
        auto figure = MdlSettingDoll(New<UniformSetting>(kIsHome));
        figure->Motions = New<MotionBundlePlayerDetail>(name);
        mView->mBannerViewport->Clear();
        mView->mBannerViewport->StopAllRoutines();
        Handle<Sim3DChara> chara = Present(*mView->mBannerViewport, figure);
        mView->mBannerViewport->StartRoutine(Perform(chara));
    }

    static Routine Perform(Handle<Sim3DChara> chara) {
        constexpr float MotionIntervalSec = 4;
        co_await until([chara] { return !chara || chara->IsLoadFinished(); });
        while (chara) {
            chara->NextMotion();
            co_await seconds(MotionIntervalSec);
        }
    }
};

SCREEN("Debug/Tools/Gacha3DViewer", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::GachaMotionViewer
