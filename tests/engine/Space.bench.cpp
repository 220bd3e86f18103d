#include "sandbox/models/Stage.h"

#include "engine/Draw.h"
#include "engine/Loop.h"

#include <benchmark/benchmark.h>

// 22 skinned figures on a pitch, in a landscape window; here the processor draws what a graphics card would.
static void figuresOnAPitch(benchmark::State& state) {
    if (!engine::Graphics::open(1334, 750, false)) return state.SkipWithError("nothing to draw with");
    static sandbox::Stage stage(22);
    for (auto _ : state) {
        engine::Loop::frame(1.f / 60);
        engine::drawSpace();
        engine::Graphics::finish();
    }
}
BENCHMARK(figuresOnAPitch)->Unit(benchmark::kMillisecond);

static void movingTheirBones(benchmark::State& state) {
    static sandbox::Stage stage(22);
    for (auto _ : state) engine::Loop::frame(1.f / 60);
}
BENCHMARK(movingTheirBones)->Unit(benchmark::kMillisecond);
