#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Probe.h"
#include "engine/ui/ScrollRect.h"
#include "tools/Screens.h"

#include <benchmark/benchmark.h>

// Up and down the list of 200 cards: what a frame costs in all but the graphics card.
static void scrollTheSampleList(benchmark::State& state) {
    engine::Window::openUnseen(750, 1334);
    Node::LoadScene();  // each measurement comes by here several times
    engine::Loop::frame(0);
    openSample();

    engine::DrawList list;
    auto* scroll = engine::Probe::find("mPlayerList")->GetComponent<ScrollRect>();
    float y = 0, step = 20;
    for (auto _ : state) {
        y += step;
        if (y < 0 || y > 7000) step = -step;
        scroll->content()->SetAnchoredPosition({0, y});
        engine::Loop::frame(1.f / 60);
        list.clear();
        Canvas::draw(list);
    }
    state.counters["draw calls"] = list.drawCalls();
}
BENCHMARK(scrollTheSampleList)->Unit(benchmark::kMicrosecond);
