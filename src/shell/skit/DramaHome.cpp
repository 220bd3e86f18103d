// The secretary speaks on the home screen, where she stands already.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Skit.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "shell/skit/View.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::DramaHome {
namespace {

using Builder = Argument;
using PALVO::Server::Define::GameDef;
using Palvo::Base::Sim3D::Sim3DChara, Palvo::Base::Sim3D::Motion;

// Nothing is loaded and nobody moves.
struct Director : Palvo::Base::Drama::Director {
    void LoadAB() override { OnFinished(); }
    void ExecSetText(int64_t char1, int64_t, int64_t message, bool) override {
        SetActiveMessagePanel(true);
        Speak(char1, message);
    }
    bool isOverlay() const override { return true; }
    void SetActor(int role, Sim3DChara* model) { m_charas[role] = New<Palvo::Base::Drama::ActorController>(model); }
};

class Scene : public Screen<Builder, Drama::SkitView> {
    void Load() override { mDirector = Drama::DirectorOf<Director>(*this, mBuilder->skit); }

    void Show() override {
        mView->Bind(*mDirector);
        EventListener::Get(mView->btnText->node()).mOnClick = bind(this, [this] {
            mDirector->SetAuto(false);
            mDirector->Tap();
        });
        mView->onHidden = mBuilder->doneCb;
        mDirector->m_onReuqestDlgt = mBuilder->requestCb;
        mDirector->m_onFinishDlgt =
            bind(this, [this] { Drama::Leave(*mDirector, *mView, mBuilder->sendResultCb, bind(this, &Scene::Close)); });
        Director* director = mDirector.get();
        AutoScheduling::onDisabling += bind(director, [director] { director->SetAuto(false); });

        if (!mBuilder->secretary) return;
        initialMotion = mBuilder->secretary->GetMotion();
        mDirector->SetActor(GameMode::isMainCareer() ? GameDef::SKIT_ROLL_SECRETARY : GameDef::SKIT_ROLL_ZIZAV_SECRETARY,
            mBuilder->secretary.get());
    }

    // While no window lies over the story, it goes on by itself. A tap switches that off, but only until the next frame.
    Routine CoAutoScheduling() override {
        using namespace AutoScheduling;
        if (GetAutoStatus() != AutoStatus::KLD_LEAGUE) co_return;  // only this run leads over the home screen
        co_await WaitByTimer(0);                                   // only as long as the server asks for
        for (;;) {
            bool isInFront = state() == Play;
            if (mDirector->IsAuto() != isInFront) mDirector->SetAuto(isInFront);
            co_await nextFrame();
        }
    }

    void OnBack2PreviousScene() override {
        if (mBuilder->secretary) mBuilder->secretary->SetMotion(initialMotion);
        Screen::OnBack2PreviousScene();
    }

    void OnDestroyScene() override {
        mDirector->node().Destroy();
        Screen::OnDestroyScene();
    }

    Handle<Director> mDirector;
    Motion initialMotion = Motion::Idle;
};

SCREEN("Prefabs/Drama/Home/drama_home", .look = Look::Poster, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::DramaHome
