/*
 * Times the organisation screen while a player is dragged from one starter to the next. The setup
 * starts a sandbox server, enters the game in an unseen window and lets 300 frames pass, so that
 * loading stays outside the measured loop.
 */
#include "engine/Window.h"
#include "engine/ui/Pointer.h"
#include "model/open/Organization.h"
#include "sandbox/server/host/Server.h"
#include "tests/FreshHome.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "widgets/pitch/Field.h"

#include <benchmark/benchmark.h>

using engine::Window;
using Palvo::Unattended::kFrame;

// The worst case: another player comes under the finger in every frame. It should take less than 2 ms.
static void aFrameOfDraggingAPlayer(benchmark::State& state) {
    FreshHome home;
    sandbox::Server server;
    server.tellClient();
    Window::openUnseen(750, 1334);
    if (!enterGame()) return state.SkipWithError("no login");
    New<Palvo::Scenes::OrganizationTop::Builder>()->ChangeScene();
    for (int i = 0; i < 300; ++i) Palvo::Unattended::frame();

    auto* field = Node::KeptRoot()->GetComponentInChildren<Palvo::Scenes::Organization::Field>();
    if (!field) return state.SkipWithError("no pitch");
    std::vector<Vec2> places;
    for (auto* icon : field->Starters()) places.push_back(icon->node().position().xy());
    Input::touch(0, Touch::Began, places[0]);
    size_t next = 0;
    for (auto _ : state) {
        Window::frame(kFrame);
        // Sent after the frame, so the next one handles it. The index starts at 1 and wraps to 0
        // after the last starter.
        Input::touch(0, Touch::Moved, places[++next % places.size()]);
    }
}
BENCHMARK(aFrameOfDraggingAPlayer)->Iterations(600)->Unit(benchmark::kMillisecond);
