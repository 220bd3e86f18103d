/*
 * Brings the game up to its first scene and applies the player's options to the engine. Boot()
 * makes the managers first, because the options are read through Option::Manager::Instance(), then
 * the root of the interface and the sound players, and only then applies the options, whose
 * volumes go to those players. The scene manager gets its transition component and opens the first
 * scene at the very end. The Apply functions read the options afresh on each call, so they also
 * serve for later changes.
 */
#include "shell/Boot.h"

#include "api/http/Manager.h"
#include "common/AppSettings.h"
#include "common/ThreadPool.h"
#include "common/Time.h"
#include "engine/Clock.h"
#include "engine/Window.h"
#include "engine/ui/Pointer.h"
#include "framework/Localize.h"
#include "framework/Options.h"
#include "framework/Push.h"
#include "framework/ResidentProcess.h"
#include "framework/ScreenResolution.h"
#include "framework/ab/Manager.h"
#include "framework/ab/ProxyManager.h"
#include "framework/scene/Manager.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "framework/touch/Manager.h"
#include "framework/ui/Manager.h"
#include "shell/PellaPass.h"
#include "shell/auto/Flow.h"
#include "shell/iap/Manager.h"
#include "shell/scene/Transition.h"
#include "ui/TouchEffect.h"

namespace Palvo {

static constexpr int kSoundChannels = 16;

void ApplyScreenResolution() {
    using Type = Option::Manager::ResolutionType;
    Option::Manager& options = *Option::Manager::Instance();
    options.InitialWidth = int(engine::Window::nativeSize().x);  // anew: a window may change its size
    options.InitialHeight = int(engine::Window::nativeSize().y);

    // The lower resolutions want a picture of this height, but never less than three quarters, or half, of the screen's.
    constexpr float kMiddleHeight = 1334, kLowHeight = 720;
    float height = float(options.InitialHeight);
    float scale = 1;
    // On a screen 1600 high, 1334 / 1600 gives about 0.83 and a picture about 1334 high. At 2160
    // the quotient is only 0.62, so the bound of 0.75 wins and the height is 1620.
    if (options.Resolution() == Type::Middle) scale = std::max(kMiddleHeight / height, 0.75f);
    // At 1080 this gives 0.67 and a height of about 720; at 2160 the quotient of 0.33 is raised to
    // 0.5, which makes 1080.
    if (options.Resolution() == Type::Low) scale = std::max(kLowHeight / height, 0.5f);
    // A screen lower than the wanted height gives a quotient above 1, such as 1334 / 1080 = 1.24.
    // The cap keeps the picture at the screen's own size then.
    scale = std::min(scale, 1.0f);
    // Width and height take the same factor, so the proportions stay, apart from the fractions
    // that int() cuts off.
    engine::Window::SetResolution(int(float(options.InitialWidth) * scale), int(height * scale));
}

void ApplyVolumes() {
    Option::Manager& options = *Option::Manager::Instance();
    RORUR::Sound::BGM::Player::SetVolume(options.RateBGM());
    RORUR::Sound::SE::Player::SetVolume(options.RateSE());
    // The cheering has no player of its own here; its volume is set for a whole category of
    // sounds.
    SoundSource::SetCategoryVolume("AUDIENCE", options.RateCheer());
}

static void startSound() {
    using namespace RORUR::Sound;
    SE::Player::Initialize(Node::KeptRoot(), kSoundChannels);
    constexpr bool kIsPartOfApp = true;
    SE::Player::AddCueSheet("se_sys", kIsPartOfApp);
    constexpr bool kAnalyzes = true, kLoops = true;
    constexpr int kBands = 8;
    BGM::Player::Initialize(Node::KeptRoot(), !kAnalyzes, kBands, !kLoops);
}

void ApplyOptions() {
    Option::Manager& options = *Option::Manager::Instance();
    Clock::SetTargetFrameRate(options.FrameRateSim());
    ApplyScreenResolution();
    ApplyVolumes();
}

static void makeManagers() {
    Node* managers = Node::Create("Managers", Node::SceneRoot(), Node::kInactive);  // until all of them are there
    managers->AddComponent<DontDestroy>();

    // Each frame calls them in this order.
    managers->AddComponent<Base::AppSettings::Manager>();
    managers->AddComponent<Base::Localize::Manager>();
    managers->AddComponent<Option::Manager>();
    managers->AddComponent<RORUR::Common::Time::Manager>();
    managers->AddComponent<RORUR::Common::ResidentProcess::Manager>();
    managers->AddComponent<RORUR::Common::ScreenResolution::Manager>();
    managers->AddComponent<RORUR::Thread::ThreadPool>();
    managers->AddComponent<RORUR::Touch::Manager>();
    managers->AddComponent<RORUR::Http::Manager>();
    managers->AddComponent<RORUR::PellaPass::Qnib::Manager>();
    managers->AddComponent<RORUR::PellaPass::Manager>();
    managers->AddComponent<RORUR::InAppPurchase::Manager>();
    managers->AddComponent<RORUR::Ab::Manager>();
    managers->AddComponent<RORUR::Ab::ProxyManager>();
    managers->AddComponent<RORUR::Scene::BackKey>();
    managers->AddComponent<RORUR::Scene::Manager>();

    managers->SetActive(true);
}

static void makeUi() {
    Node* root = Node::Create("UI", Node::KeptRoot());
    root->Fill();
    RORUR::Ui::Manager::Initialize(root);
    TouchEffect::Create();
    Input::SetMultiTouch(false);
}

void Boot(const String& firstScene) {
    makeManagers();
    makeUi();
    startSound();
    ApplyOptions();

    AutoScheduling::Initialize();
    RORUR::Scene::Manager::Initialize(
        "Palvo.Scenes", Node::Create("Transition", Node::KeptRoot())->AddComponent<Transition::Manager>());
    RORUR::Scene::Manager::BootScene(firstScene);
}

}  // namespace Palvo
