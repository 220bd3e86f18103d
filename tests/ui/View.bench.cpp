#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/Node.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "tools/Screens.h"

#include <benchmark/benchmark.h>

// What a frame costs in which nothing has changed, in all but the graphics card: a full screen, and three below it.
static void aFrameWithoutAChange(benchmark::State& state) {
    engine::Window::openUnseen(750, 1334);
    Node::LoadScene();
    engine::Loop::frame(0);
    for (const char* screen : {"settings", "result", "detail", "missions"}) openScreen(screen);
    for (int i = 0; i < 30; ++i) engine::Loop::frame(1.f / 60);
    engine::DrawList list;
    for (auto _ : state) {
        engine::Loop::frame(1.f / 60);
        list.clear();
        Canvas::draw(list);
    }
}
BENCHMARK(aFrameWithoutAChange)->Unit(benchmark::kMicrosecond);
