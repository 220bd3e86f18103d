// The two screens that host a match while it plays, in 3D or from above, and then lead on.
#include "engine/Loop.h"
#include "engine/Window.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/OsServices.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "match/MatchModeExec.h"
#include "match/director/MatchManager.h"
#include "match/director/MatchManager2D.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/PausePanel.h"
#include "match/sound/MatchSoundController.h"
#include "model/Tutorial.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/TutorialFlow.h"
#include "shell/Header.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Base.h"

#include <malloc.h>

namespace Palvo::Scenes::FootballMatch {
namespace {

using MatchTop::MatchRepeatPackage;
namespace Tutorial = Palvo::Base::Tutorial::Manager;

template <class Builder, class Director>
class Host : public Palvo::Scene::Base {
protected:
    void ReceiveArgument(const String&, const Box& arg) override {
        if (auto builder = arg.get<Builder>()) mBuilder = builder;
    }

    void createDirector() {
        Header::instance().Hide();

        Node* all = Node::Create(Builder::kSceneId, RORUR::Ui::Manager::Root());
        all->Fill();
        mManager = all->AddComponent<Director>();
        mManager->m_match = mBuilder->mMatch;  // first, since the director looks up its mode and event there
        mManager->match_type = mBuilder->mMatch->mMatchType;
        mManager->match_mode = MatchTop::GetMode(mManager->GetSceneMode(), mManager->GetGameEvent());
        mManager->use_cache = mBuilder->use_cache;
        mManager->m_OnMatchEnd = bind(this, &Host::OnMatchEnd);
        mManager->m_OnBackDisabled = bind(this, [this] { ShowBackDisable(); });
        mManager->m_OnShowDialog = bind(this, &Host::ShowDialog);
        mManager->m_AutoScheduleCb_TrophyWindow = bind(this, [this] { mShowsWinners = true; });

        // The tutorial lays windows over the match while it goes on.
        if (!Tutorial::IsTutorial()) mManager->StartRoutine(WaitWhileHidden());
        mManager->StartRoutine(KeepDisplayOn());
    }

    void ShowDialog(const String& message, const Callback<>& onOk, bool isCancellable) {
        if (isCancellable) QuickDialog2Btn(message, onOk);
        else QuickDialog(message, onOk);
    }

    virtual void OnMatchEnd() {
        if (Tutorial::IsTutorial()) Tutorial::StepNext();
        else if (mBuilder->mMatch->mModel) MatchTop::ToMatchResult(mBuilder->mMatch);
        else RORUR::Scene::Manager::ChangeSceneNoReturn("MatchDebugTop");  // a developer has started the match there
    }

    void OnBack2PreviousScene() override { mManager->OnAndroidBackKeyPressed(); }

    virtual bool goesOnUnseen() const { return false; }  // while the game is minimised

    // The match waits while the game is minimised, and behind a window, such as the one that says why auto-progress has ended.
    Routine WaitWhileHidden() {
        using RORUR::Scene::Manager;
        auto isSeen = [this] {
            bool isWindowComing = Manager::NextAddScene() != nullptr;
            bool isPutAway = engine::Window::isMinimised() && !goesOnUnseen();
            return Manager::CurrentScene() == this && !isWindowComing && !isPutAway;
        };
        auto canPause = [this] { return !mManager->m_is_finalize && mManager->IsPauseExecable() && !mManager->m_is_pause_menu; };
        while (true) {
            co_await until([&] { return !isSeen() && canPause(); });
            mManager->PauseMatch();
        }
    }

    // Whether the match goes on by itself. A pause, a window, a lesson of the tutorial and the winners wait for a tap.
    bool isWatched() const {
        bool isPaused = mManager->m_ui_ctrl->m_pause_ui->node().active() || mManager->m_is_pause_tutorial;
        bool isSeen = RORUR::Scene::Manager::CurrentScene() == this && !engine::Window::isMinimised();
        return isSeen && !isPaused && !mShowsWinners;
    }

    // Whoever watches a match touches nothing for minutes, after which the display would go dark.
    Routine KeepDisplayOn() {
        while (true) {
            co_await until([this] { return isWatched(); });
            Palvo::Base::DisableSleep::Lock lock;
            co_await until([this] { return !isWatched(); });
        }
    }

    // A match runs by itself until the winners are shown, who wait for a tap.
    Routine CoAutoScheduling() override {
        co_await until([this] { return mShowsWinners; });
        co_await AutoScheduling::WaitByTimer();
        mManager->OnAndroidBackKeyPressed();  // taps their button
    }

    void OnDestroyScene() override {
        if (mManager) mManager->node().DestroyNow();
        engine::Loop::post([] { malloc_trim(0); });  // or over 100 MB that the match has freed stay with the process
    }

    Ref<Builder> mBuilder = New<Builder>();
    Handle<Director> mManager;
    bool mShowsWinners = false;
};

class Scene : public Host<Builder, MatchManager> {
    void _OnStartScene() override {
        createDirector();
        if (mBuilder->goal_replay) mManager->match_type = MatchRepeatPackage::Digest;  // however it was watched before
        mManager->m_force_digest = mManager->match_type == MatchRepeatPackage::Digest;
        mManager->goal_replay = mBuilder->goal_replay;
        mManager->skip_step = mBuilder->skip_step;

        // What a developer has switched on before he started the match.
        mManager->m_force_on_gui = mBuilder->force_on_gui;
        mManager->m_force_dbg_draw = mBuilder->force_dbg_draw;
        mManager->m_force_skip_scene = mBuilder->force_skip_scene;
        mManager->m_force_pitch_only = mBuilder->force_pitch_only;

        // Elsewhere the back key pauses the match.
        if (Tutorial::IsTutorial() || mManager->m_force_digest) SetBackKeyType(Disable);

        if (Tutorial::IsTutorial())
            mManager->m_AfterMatchInitCb =
                bind(this, [this] { mManager->node().AddComponent<TutorialFlow>()->Begin(*mManager); });

        mManager->InitMatchLoad();
    }

    void OnMatchEnd() override {
        if (!mManager->GoToMatch2D) return Host::OnMatchEnd();
        auto flat = New<FootballMatch2D::Builder>();
        flat->mMatch = mBuilder->mMatch;
        flat->from_3d_match = true;
        flat->use_cache = true;  // the replay has been fetched for the 3D match
        flat->skip_step = mManager->lastBegunStep();
        flat->bgm_volume = mManager->m_sound_ctrl->returnBgmVolume();
        flat->ChangeSceneNoReturn();
    }
};

class Scene2D : public Host<FootballMatch2D::Builder, MatchManager2D> {
    // The black cover of the 3D match vanishes with it, some frames before this screen has a cover of its own. Until then, a
    // curtain hides the background.
    void OnInitScene() override {
        Host::OnInitScene();
        if (!mBuilder->from_3d_match) return;
        mCurtain = Node::Create("Curtain", RORUR::Ui::Manager::Root());
        mCurtain->Fill();
        mCurtain->AddComponent<Canvas>();
        mCurtain->AddComponent<Image>()->SetColor({0, 0, 0, 1});
    }

    void _OnStartScene() override {
        if (mCurtain) mCurtain->Destroy();  // it is gone after this frame
        createDirector();

        // After a 3D match, the panels are there at once and don't fade in again.
        constexpr float kFadedIn = 1;
        if (mBuilder->from_3d_match) mManager->m_ui_ctrl->node().GetComponent<Animator>()->Play("In", kFadedIn);

        mManager->from_3d_match = mBuilder->from_3d_match;
        mManager->bgm_volume = mBuilder->bgm_volume;
        mManager->InitMatchLoad(mBuilder->skip_step);
    }

    // Whoever minimises the game during auto-progress wants it to play by itself. It shows its matches from above.
    bool goesOnUnseen() const override { return AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; }

    Handle<Node> mCurtain;
};

// SCREEN(…) is only for classes that are derived from Screen, which these are not.
SCENE_CLASS(kIn3D) = {FootballMatch::Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};
SCENE_CLASS(kFromAbove) = {FootballMatch2D::Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene2D>(); }};

}  // namespace
}  // namespace Palvo::Scenes::FootballMatch
