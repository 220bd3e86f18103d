// The showcase on its screen, without drawing.
#include "engine/Loop.h"
#include "engine/Window.h"
#include "match/director/MatchManager.h"
#include "sandbox/server/host/Server.h"
#include "tests/FreshHome.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"

#include <benchmark/benchmark.h>

#include <chrono>

using namespace Palvo;
using Time = std::chrono::steady_clock;

static MatchManager* director() {
    Node* node = Node::FindActive("FootballMatch");
    return node ? node->GetComponent<MatchManager>() : nullptr;
}

// Loading, with files that have yet to be downloaded, should take under 2 s; then a frame of play under 1 ms, with the HUD.
static void loadingAndPlayingAMatch(benchmark::State& state) {
    FreshHome home;
    sandbox::Server server;
    server.tellClient();
    engine::Window::openUnseen(750, 1334);
    openShowcase("0");
    if (!Unattended::runUntil([] { return director(); })) return state.SkipWithError("no match");
    auto begin = Time::now();
    if (!Unattended::runUntil([] { return director()->IsPauseExecable(); })) return state.SkipWithError("no kick-off");
    state.counters["loading s"] = std::chrono::duration<double>(Time::now() - begin).count();
    for (auto _ : state) engine::Loop::frame(1.f / 30);
}
BENCHMARK(loadingAndPlayingAMatch)->Iterations(3000)->Unit(benchmark::kMillisecond);
