#include "engine/Window.h"
#include "engine/ui/Probe.h"
#include "framework/ab/Manager.h"
#include "framework/scene/Manager.h"
#include "sandbox/server/host/Server.h"
#include "shell/Boot.h"
#include "shell/connection/Busy.h"
#include "tests/FreshHome.h"

#include <benchmark/benchmark.h>

using engine::Probe, engine::Window;

// The first start on a new device: from the engine's to the home screen, as fast as anybody could read and tap. The pauses
// of logos and windows are passed over.
static void fromLaunchToHome(benchmark::State& state) {
    FreshHome home;
    sandbox::Server server;
    server.tellClient();
    for (auto _ : state) {
        Window::openUnseen(750, 1334);
        Palvo::Boot();
        auto isHome = [] {
            auto* scene = RORUR::Scene::Manager::CurrentScene();
            return scene && scene->sceneId->name == "HomeTop";
        };

        while (!isHome()) {
            Window::frame(Palvo::Connection::isBusy() || !RORUR::Ab::Manager::IsDone() ? .001f : .05f);
            for (auto name : {"mAgreeAllTgl", "mPiAgreeButton", "PiOkBtn", "btnGameStart"}) {
                Node* node = Probe::find(name);
                if (!node || !Probe::obstacle(*node).empty()) continue;
                Probe::press(*node);
                Window::frame(.05f);
                Probe::release();
                Window::frame(.05f);
            }
        }
    }
}
BENCHMARK(fromLaunchToHome)->Iterations(1)->Unit(benchmark::kMillisecond);
