// Hosts a match while it plays, then leads on. As long as there is none in 3D, both screens show it from above.
#include "engine/Clock.h"
#include "framework/Options.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "match/MatchManager2D.h"
#include "match/MatchModeExec.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/Scenes.h"
#include "model/Tutorial.h"
#include "model/features/MatchModels.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "scenes/match/TutorialFlow.h"
#include "shell/Header.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::FootballMatch {
namespace {

using MatchTop::MatchRepeatPackage;
namespace Tutorial = Palvo::Base::Tutorial::Manager;

class Scene : public Palvo::Scene::Base {
    void ReceiveArgument(const String&, const Box& arg) override {
        if (auto full = arg.get<FootballMatch::Builder>()) mMatch = full->mMatch;
        else if (auto flat = arg.get<FootballMatch2D::Builder>()) mMatch = flat->mMatch;
    }

    void OnInitScene() override {
        Base::OnInitScene();
        Header::instance().Hide();
        Clock::SetTargetFrameRate(Option::Manager::Instance()->FrameRateMatch());
    }

    void _OnStartScene() override {
        Node* all = Node::Create("FootballMatch", RORUR::Ui::Manager::Root());
        all->Fill();
        mManager = all->AddComponent<MatchManager2D>();
        mManager->m_OnMatchEnd = bind(this, &Scene::OnMatchEnd);
        if (Tutorial::IsTutorial())
            mManager->m_AfterMatchInitCb = bind(this, [this] {
                SetBackKeyType(Disable);
                mManager->node().AddComponent<TutorialFlow>()->Begin(*mManager);
            });
        auto& model = mMatch->mModel;
        mManager->InitMatchLoad(mMatch, model ? MatchTop::GetMode(model->sceneMode, model->gameEvent) : MatchExecMode::TUTORIAL);
    }

    void OnMatchEnd() {
        if (Tutorial::IsTutorial()) Tutorial::StepNext();
        else if (mMatch->mModel) MatchTop::ToMatchResult(mMatch);
        else New<HomeTop::Builder>()->ChangeSceneNoReturn();
    }

    void OnBack2PreviousScene() override { mManager->OnAndroidBackKeyPressed(); }

    // Only the winners wait for somebody.
    Routine CoAutoScheduling() override {
        co_await until(
            [this] { return mManager && mManager->hud() && mManager->hud()->m_winners->state() == MatchUIBehaviour::IN; });
        co_await AutoScheduling::WaitByTimer();
        mManager->hud()->m_winners->m_ok_button->Press();
    }

    void OnDestroyScene() override {
        if (mManager) mManager->node().Destroy();
        Clock::SetTargetFrameRate(Option::Manager::Instance()->FrameRateSim());
    }

    Ref<MatchRepeatPackage> mMatch = New<MatchRepeatPackage>();
    Handle<MatchManager2D> mManager;
};

SCENE_CLASS(kIn3D) = {FootballMatch::Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, nullptr};
SCENE_CLASS(kFromAbove) = {FootballMatch2D::Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, nullptr};

}  // namespace
}  // namespace Palvo::Scenes::FootballMatch
