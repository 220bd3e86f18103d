#include "engine/Window.h"
#include "engine/ui/Pointer.h"
#include "model/open/Organization.h"
#include "sandbox/server/host/Server.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "widgets/pitch/Field.h"

#include <benchmark/benchmark.h>

#include <filesystem>

using engine::Window;
using Palvo::Unattended::kFrame;

// The worst case: another player comes under the finger in every frame. It should take less than 2 ms.
static void aFrameOfDraggingAPlayer(benchmark::State& state) {
    auto home = std::filesystem::temp_directory_path() / "palvo-bench-drag";
    std::filesystem::remove_all(home);
    for (auto name : {"XDG_CACHE_HOME", "XDG_CONFIG_HOME", "XDG_DATA_HOME"}) setenv(name, home.c_str(), 1);
    sandbox::Server server;
    server.tellClient();
    Window::openUnseen(750, 1334);
    if (!enterGame()) return state.SkipWithError("no login");
    New<Palvo::Scenes::OrganizationTop::Builder>()->ChangeScene();
    for (int frames = 0; frames < 300; frames += !Palvo::Unattended::isWorkPending()) Window::frame(kFrame);

    auto starters = Node::KeptRoot()->GetComponentInChildren<Palvo::Scenes::Organization::Field>()->Starters();
    std::vector<Vec2> places;
    for (auto* icon : starters) places.push_back(icon->node().position().xy());
    Input::touch(0, Touch::Began, places[0]);
    size_t next = 0;
    for (auto _ : state) {
        Window::frame(kFrame);
        Input::touch(0, Touch::Moved, places[++next % places.size()]);
    }
    std::filesystem::remove_all(home);
}
BENCHMARK(aFrameOfDraggingAPlayer)->Iterations(600)->Unit(benchmark::kMillisecond);
