// A story over the whole screen.
#include "api/ByMode.h"
#include "framework/scene/Manager.h"
#include "model/Tutorial.h"
#include "shell/Header.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "shell/scene/Transition.h"
#include "shell/skit/Title.h"
#include "shell/skit/View.h"

namespace Palvo::Scenes::Drama {

RORUR::Scene::ITransition* Argument::transition() const { return Transition::Fade::Create(); }

namespace {

using Builder = Argument;

// Some scripts name no background and no music.
struct Director : Palvo::Base::Drama::Director {
    void LoadAB() override {
        if (!mScript->initialBg) mScript->AddBG("bg_drama");
        if (!mScript->initialBgm) mScript->AddBGM("bgm_drama_normal");
        Palvo::Base::Drama::Director::LoadAB();
    }
};

struct View : SkitView {
    ELEMENT(Title, title, top, span(.46f));
    ELEMENT(Button, btnLog, text("drama_log"), top, tile, span(.16f));
    ELEMENT(Button, tglAuto, text("drama_auto_off"), top, tile, span(.16f));
    ELEMENT(Button, btnSkip, text("drama_skip"), top, tile, span(.16f));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        mIsChild = RORUR::Scene::Manager::NextAddScene() == this;
        mDirector = DirectorOf<Director>(*this, mBuilder->skit);
        mBuilder->sceneInitCb();
    }

    void Show() override {
        Header::instance().Hide();
        mView->Bind(*mDirector);
        mView->onShown += bind(this, [this] { mView->title->Show(mBuilder->title, mBuilder->title_type); });
        mView->btnSkip->SetActive(!mDirector->script().SkipDisabled);
        mView->btnSkip->onClick = bind(this, &Scene::Finish);
        mView->tglAuto->onClick = bind(this, [this] { SetAuto(!mDirector->IsAuto()); });
        mView->btnLog->onClick = bind(this, &Scene::ShowLog);
        mDirector->m_onFinishDlgt = bind(this, &Scene::Finish);
        AutoScheduling::onDisabling += bind(this, [this] { SetAuto(false); });
        mBuilder->sceneStartCb();
    }

    void SetAuto(bool on) {
        mDirector->SetAuto(on);
        mView->tglAuto->SetText(T(on ? "drama_auto_on" : "drama_auto_off"));
    }

    void ShowLog() {
        auto log = New<DramaLog::Builder>();
        log->items = mDirector->GetLog();
        log->AddScene();
    }

    void Finish() {
        using namespace Palvo::Base::Tutorial;
        mDirector->Pose();
        if (Manager::IsTutorial()) return Manager::StepNext();
        if (ZIzav::Manager::IsTutorial()) return ZIzav::Manager::NextSubState();
        Leave(*mDirector, *mView, mBuilder->sendResultCb, bind(this, &Scene::Close));
    }

    // Skips the story, or lets it go on by itself where that isn't allowed; and closes what comes of it.
    Routine CoAutoScheduling() override {
        using namespace AutoScheduling;
        using enum REASON;
        AutoStatus run = GetAutoStatus();
        bool isLeague = run == AutoStatus::KLD_LEAGUE, isStar = run == AutoStatus::EVENT_STAR,
             isSkipDisabled = mDirector->script().SkipDisabled;
        if (isLeague && mBuilder->autostop == 1) OnTerminateRequest(LEAGUE_END);
        if (isLeague && mBuilder->autostop == 2 && Get(run, Option::StopR5Scout)) OnTerminateRequest(SCOUT_RARITY_MAX);
        if (isStar && isSkipDisabled) OnTerminateRequest(AUTO_STOP);
        if (!isLeague && !isStar && KindOf(run) != Kind::Tower && KindOf(run) != Kind::TrialTower) co_return;
        co_await WaitByTimer(isStar ? 1 : 0);
        isSkipDisabled ? SetAuto(true) : Finish();
        for (;;) co_await TapWindow();
    }

    void OnBack2PreviousScene() override {
        mBuilder->doneTransferSceneCb ? mBuilder->doneTransferSceneCb() : Screen::OnBack2PreviousScene();
    }

    // What lies over it holds it up.
    void OnStopControl() override {
        mPrevAuto = mDirector->IsAuto();
        mDirector->SetAuto(false);
        Screen::OnStopControl();
    }
    void OnStartControl() override {
        Screen::OnStartControl();
        mDirector->SetAuto(mPrevAuto);
    }

    void OnDestroyScene() override {
        mDirector->node().Destroy();
        Screen::OnDestroyScene();
        mBuilder->doneCb();
        mBuilder->sceneDestroyCb();
    }

    Handle<Director> mDirector;
    bool mPrevAuto = false;
};

SCREEN("Prefabs/Drama/drama_main", .top = Header::NoTop, .footer = false, .look = Look::Poster, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::Drama
