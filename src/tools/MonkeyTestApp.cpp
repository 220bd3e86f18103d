#include "tools/MonkeyTestApp.h"

#include "engine/Clock.h"
#include "engine/ErrorCount.h"
#include "engine/Log.h"
#include "framework/scene/BackKey.h"
#include "framework/scene/Manager.h"
#include "tools/Unattended.h"
#include "ui/EventListener.h"

namespace Palvo::DebugMenu {
namespace {

constexpr float kTapPause = .2f;   // seconds between two taps
constexpr int kAftermath = 60;     // frames in which the last tap may still lead to an error
constexpr int kTimeout = 60 * 60;  // frames without any UI to tap
constexpr int kChoices = 20;       // points among which it chooses each tap
constexpr int kBored = 80;         // taps on one screen after which the monkey tries the back key
constexpr int kCaught = 2000;      // taps on one screen after which that counts as an error

String currentScreen() {
    auto* scene = RORUR::Scene::Manager::InstanceGet() ? RORUR::Scene::Manager::CurrentScene() : nullptr;
    return scene ? scene->sceneId->name : String("-");
}

}  // namespace

void MonkeyTestApp::OnBeforeClick(Component& receiver) {
    if (auto* listener = dynamic_cast<EventListener*>(&receiver)) listener->mFireOnClickEvt = true;
}

MonkeyRun runMonkey(unsigned seed, int count) {
    Clock::setByHand(Clock::wallMilliseconds());  // so that real time, by which the monkey taps, moves with the frames
    Handle<MonkeyTestApp> monkey = Node::Create("Monkey")->AddComponent<MonkeyTestApp>();
    MonkeyRun run;
    String screen;
    int idleFrames = 0, tapsHere = 0;

    monkey->random.seed(seed);
    monkey->choices = kChoices;

    monkey->onClick = bind(monkey.get(), [&](int x, int y) {
        idleFrames = 0;
        ++run.taps;
        monkey->isPlay = run.taps < count;
        if (screen != "HomeTop") {  // from there it has nowhere to go back to
            ++tapsHere;
            if (tapsHere % kBored == 0) RORUR::Scene::BackKey::Entry();
            if (tapsHere == kCaught) logError("the monkey cannot leave ", screen);
        }
        if (String target = monkey->lastTarget())
            run.trail.emplace_back(Format::text("tap {0} at {1},{2} on {3}: {4}", run.taps, x, y, screen, target).view());
    });

    MonkeyTestApp::Setup(count > 0, kTapPause);

    int errorsBefore = engine::errorCount();
    while (engine::errorCount() == errorsBefore && (monkey->isPlay || idleFrames < kAftermath)) {
        if (String now = currentScreen(); now != screen) {
            screen = now;
            tapsHere = 0;
            run.screens.emplace(screen);
        }

        ++idleFrames;
        if (idleFrames == kTimeout) logError("the monkey finds nothing to tap");
        if (!Unattended::frame()) break;
    }
    run.foundError = engine::errorCount() != errorsBefore;
    monkey->node().DestroyNow();
    return run;
}

}  // namespace Palvo::DebugMenu
