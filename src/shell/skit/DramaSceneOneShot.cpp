// One skit between two screens. After it, another background and other music may follow.
#include "framework/sound/BGM.h"
#include "model/open/Skit.h"
#include "shell/scene/Base.h"
#include "ui/Background.h"

namespace Palvo::Scenes::DramaSceneOneShot {
namespace {

class Scene : public Palvo::Scene::Base {
    void ReceiveArgument(const String&, const Box& arg) override {
        if (auto builder = arg.get<Builder>()) mBuilder = builder;
    }

    void OnInitScene() override {
        Base::OnInitScene();
        if (mBuilder->mBgmAfterDrama.empty()) return;
        AddJob(mBuilder->mBgmAfterDrama + ".cue");
        AddJob(mBuilder->mBgmAfterDrama + ".wave");
    }

    void _OnStartScene() override {
        auto skit = New<Overlay_::Argument>();
        skit->skit = mBuilder->mSkit;
        skit->startSeCb = mBuilder->mStartSeCb;
        skit->doneSeCb = mBuilder->mEndSeCb;
        // A caller who opens the next screen does so while the skit is still seen. Otherwise this scene goes back after the skit.
        if (mBuilder->mDoneTransferSceneCb) skit->doneTransferSceneCb = bind(this, &Scene::Leave);
        else skit->doneCb = bind(this, &Scene::Leave);
        skit->AddScene();
    }

    void Leave() {
        if (!mBuilder->mBgAfterDrama.empty()) Palvo::Base::BG::Manager::Load(mBuilder->mBgAfterDrama);
        if (!mBuilder->mBgmAfterDrama.empty()) RORUR::Sound::BGM::Player::Play(mBuilder->mBgmAfterDrama);
        if (mBuilder->mDoneTransferSceneCb) mBuilder->mDoneTransferSceneCb();
        else Back2PreviousScene();
    }

    void OnStartControl() override {}  // the back key is the skit's

    Ref<Builder> mBuilder = New<Builder>();
};

SCENE_CLASS(kSceneClass) = {Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::DramaSceneOneShot
