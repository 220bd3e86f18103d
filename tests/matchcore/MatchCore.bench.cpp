#include "tests/matchcore/Simulated.h"

#include "engine/engine.h"

#include <benchmark/benchmark.h>

// A whole match, with the steps that take a second, and the share of a frame at sixty a second that the fastest way to
// watch one takes with its 42 steps.
static void wholeMatch(benchmark::State& state) {
    MatchToShow shown = simulate(1);
    int64_t steps = 0;
    for (auto _ : state) {
        MatchManager_Core core;
        core.SetupMatchInfo(*shown.header);
        core.MatchInit();
        core.MainMatchStart();
        for (; !core.m_palvo_match_end; ++steps) {
            core.Palvo_ExecUpdate_Once();
            if (core.NextSequenceRequest == SEQUENCE_ID_MAIN_HALFTIME_UI_WAIT)
                core.changeSequenceRequest(SEQUENCE_ID_MAIN_MATCH_INIT_LOAD);
        }
    }

    state.counters["steps"] = benchmark::Counter(double(steps), benchmark::Counter::kIsRate);
    state.counters["frame"] =
        benchmark::Counter(double(steps) / 42 / 60, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(wholeMatch)->Unit(benchmark::kMillisecond);
