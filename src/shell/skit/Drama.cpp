// A story over the whole screen, with people, music and a picture behind them.
#include "shell/skit/Drama.h"

#include "api/ByMode.h"
#include "engine/Clock.h"
#include "framework/scene/Manager.h"
#include "model/Tutorial.h"
#include "shell/Header.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Panel.h"
#include "shell/scene/Transition.h"
#include "ui/Background.h"
#include "ui/ModeChangeBlurEffect.h"

namespace Palvo::Scenes::Drama {

RORUR::Scene::ITransition* Argument::transition() const { return Transition::Fade::Create(); }

namespace {

using Builder = Argument;  // the name that SCREEN looks for

// Some scripts name no background and no music.
struct Director : Palvo::Base::Drama::Director {
    void LoadAB() override {
        if (!mScript->initialBg) mScript->AddBG("bg_drama");
        if (!mScript->initialBgm) mScript->AddBGM("bgm_drama_normal");
        Palvo::Base::Drama::Director::LoadAB();
    }
};

}  // namespace

void Scene::Load() {
    mIsChild = RORUR::Scene::Manager::NextAddScene() == this;  // the same builder opens a story as a page, or over one
    mDirector = DirectorOf<Director>(*this, mBuilder->skit);
    mBuilder->sceneInitCb();
}

void Scene::Show() {
    Header::instance().Hide(Header::Exit::AtOnce);
    if (mIsChild) Palvo::Base::BG::Manager::Unveil(&mView->node());  // the scene below may have left the picture dark until now
    HomeTop::ModeChangeBlurEffect::StopBlurEffect();                 // or the picture behind the story could remain blurred

    bool isRunEnding = bool(ReasonToEndRun());
    bool hidesPanel = isRunEnding;  // until the first words: it would stand empty behind the windows of the run
    mView->Bind(*mDirector, hidesPanel);
    mView->onShown += bind(this, [this] { mView->title->Show(mBuilder->title, mBuilder->title_type); });
    if (isRunEnding) {
        // All that begins when the view is shown waits until the player has read why auto-progress ends.
        Callback<> begin = mView->onShown;
        mView->onShown = bind(this, [this, begin] { mView->StartRoutine(BeginAfterRun(begin)); });
    }

    mView->btnSkip->SetActive(!mDirector->script().SkipDisabled);
    mView->btnSkip->onClick = bind(this, &Scene::Finish);
    mView->tglAuto->onClick = bind(this, [this] { SetAuto(!mIsAuto); });
    mView->btnLog->onClick = bind(this, &Scene::ShowLog);

    mDirector->m_onFinishDlgt = bind(this, &Scene::OnStoryEnd);
    AutoScheduling::onDisabling += bind(this, [this] { SetAuto(false); });
    mBuilder->sceneStartCb();
}

void Scene::SetAuto(bool on) {
    mIsAuto = on;
    mDirector->SetAuto(on);
    mView->tglAuto->SetText(T(on ? "drama_auto_on" : "drama_auto_off"));
}

void Scene::ShowLog() {
    auto log = New<DramaLog::Builder>();
    log->items = mDirector->GetLog().copy();  // the story may go on while it is read
    log->AddScene();
}

void Scene::Finish() {
    using namespace Palvo::Base::Tutorial;
    mDirector->Pose();  // pauses the story
    if (Manager::IsTutorial()) return Manager::StepNext();
    if (ZIzav::Manager::IsTutorial()) return ZIzav::Manager::NextSubState();
    Leave(*mDirector, *mView, mBuilder->sendResultCb, bind(this, &Scene::Close));
}

// Why auto-progress has to end with this story. No reason if it may go on, or isn't running.
std::optional<AutoScheduling::REASON> Scene::ReasonToEndRun() const {
    using namespace AutoScheduling;
    AutoStatus run = GetAutoStatus();
    if (run != AutoStatus::KLD_LEAGUE) return {};
    constexpr int kAfterLeague = 1, kAfterBestScout = 2;
    if (mBuilder->autostop == kAfterLeague) return REASON::LEAGUE_END;
    if (mBuilder->autostop == kAfterBestScout && Get(run, Option::StopR5Scout)) return REASON::SCOUT_RARITY_MAX;
    return {};
}

// Waits until CoAutoScheduling() has ended auto-progress, and the player has read why, and what it has won.
Routine Scene::BeginAfterRun(Callback<> begin) {
    co_await until([this] { return !ReasonToEndRun() && !AutoScheduling::Panel::isTellingEnd(); });
    begin();
}

// Skips the story, or lets it go on by itself where it can't be skipped. Then closes the windows that it opens.
Routine Scene::CoAutoScheduling() {
    using namespace AutoScheduling;
    using enum REASON;
    AutoStatus run = GetAutoStatus();
    bool isLeague = run == AutoStatus::KLD_LEAGUE;
    bool isStar = run == AutoStatus::EVENT_STAR;
    bool isSkipDisabled = mDirector->script().SkipDisabled;

    // A story that ends auto-progress is for the player to read.
    if (auto reason = ReasonToEndRun()) co_return OnTerminateRequest(*reason);
    if (isStar && isSkipDisabled) co_return OnTerminateRequest(AUTO_STOP);

    bool isTower = KindOf(run) == Kind::Tower || KindOf(run) == Kind::TrialTower;
    if (!isLeague && !isStar && !isTower) co_return;

    co_await WaitByTimer(isStar ? 1 : 0);  // each page of the star challenge can be seen for a second
    if (isSkipDisabled) SetAuto(true);
    else Finish();
    for (;;) co_await AcceptMessage();
}

// A story can lead on instead of back: then this callback opens the next screen.
void Scene::OnBack2PreviousScene() {
    if (mBuilder->doneTransferSceneCb) mBuilder->doneTransferSceneCb();
    else Screen::OnBack2PreviousScene();
}

// A window over the story stops it.
void Scene::OnStopControl() {
    mDirector->SetAuto(false);
    Screen::OnStopControl();
}
void Scene::OnStartControl() {
    Screen::OnStartControl();
    mDirector->SetAuto(mIsAuto);
}

void Scene::OnDestroyScene() {
    mDirector->node().Destroy();
    Screen::OnDestroyScene();
    mBuilder->doneCb();
    mBuilder->sceneDestroyCb();
}

SCREEN("Prefabs/Drama/drama_main", .top = Header::NoTop, .footer = false, .look = Look::Poster, .back = false)

}  // namespace Palvo::Scenes::Drama
