// A short skit over the screen that is there. When it is a guide, it may ask that screen to point at things (`requestCb`).
#include "api/Skit.h"
#include "engine/ui/Palette.h"
#include "framework/scene/Manager.h"
#include "model/open/Dialog.h"
#include "shell/scene/Screen.h"
#include "shell/skit/NationalGuide.h"
#include "shell/skit/Title.h"
#include "shell/skit/View.h"

namespace Palvo::Scenes::Overlay_ {
namespace {

using Builder = Argument;  // in model/open/Skit.h
using Drama::SkitView;

constexpr const char* kSounds = "se_personnel";

struct Director : Palvo::Base::Drama::Director {
    bool isOverlay() const override { return true; }
};

struct View : SkitView {
    ELEMENT(Drama::Title, title, top, span(.82f));  // stays empty here: it keeps the button to the right
    ELEMENT(Button, btnSkip, text("drama_skip"), top, tile, span(.16f), icon("fast-forward"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // Until this scene opens, the one below is the current one.
        auto* below = dynamic_cast<Palvo::Scene::Base*>(RORUR::Scene::Manager::CurrentScene());
        mIsOverWindow = below && below->isChildScene();
        mDirector = Drama::DirectorOf<Director>(*this, mBuilder->skit);
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        mView->node().GetOrAddComponent<Image>()->SetColor(palette::faded(palette::kNight, .62f));
        mView->Bind(*mDirector, mBuilder->hideMsgPanel);
        if (mIsOverWindow) LiftWords();
        mView->btnSkip->SetActive(!mDirector->script().SkipDisabled);
        mView->btnSkip->onClick = bind(this, &Scene::TapSkip);
        mView->onHidden = mBuilder->doneCb;
        mView->onHidden += mBuilder->doneSeCb;
        mDirector->m_onReuqestDlgt = mBuilder->requestCb;
        mDirector->m_onFinishDlgt =
            bind(this, [this] { Drama::Leave(*mDirector, *mView, mBuilder->sendResultCb, bind(this, &Scene::Close)); });
        if (mBuilder->checkPanel >= 0) Palvo::Base::NationalGuide::Show(mView->mStage->AddPanelRoot, mBuilder->checkPanel);
        mBuilder->startSeCb();
    }

    // A window has its buttons below, where the words of a skit usually stand. Whoever taps the words once too often would press
    // such a button after the skit. So here the words stand at the top.
    void LiftWords() {
        constexpr int kBelowSkip = 1;
        mView->message_panel->node().SetSiblingIndex(kBelowSkip);
    }

    // A script may say what the player would miss. Then he is asked first.
    void TapSkip() {
        auto& skip = mDirector->script().mSkip;
        if (!skip) return Close();
        Array<String> missed = {String::join("\n", skip->Msg)};
        auto question = Dialog::ArgumentType9(skip->Title, missed, bind(this, [this](Dialog::Index index) {
            if (index == Dialog::Index::Ok) Close();
        }));
        question->AddScene();
    }

    void OnBack2PreviousScene() override {
        if (mBuilder->doneTransferSceneCb) return mBuilder->doneTransferSceneCb();  // opens the next screen

        // What the guide has spoken of often follows at once. The screen below stays dark until then.
        CloseWith(kNoResult, bind(this, [this] {
            auto onHidden = std::exchange(mView->onHidden, {});  // the view would call it once more when it is destroyed
            onHidden();
        }));
    }

    void OnDestroyScene() override {
        mDirector->node().Destroy();
        Screen::OnDestroyScene();
    }

    Handle<Director> mDirector;
    bool mIsOverWindow = false;
};

SCREEN("Prefabs/Drama/Overlay/drama_overlay", .look = Look::Poster, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::Overlay_
