/*
 * Measures frames with many short-lived objects and frames with many components that mostly do
 * nothing.
 */
#include "engine/Loop.h"
#include "engine/Node.h"

#include <benchmark/benchmark.h>

namespace {

struct Idle : Component {};
struct Busy : Component {
    void OnFrame() override { benchmark::DoNotOptimize(++count); }
    int count = 0;
};

// The time for each must not depend on how many there are.
void objectsComeAndGo(benchmark::State& state) {
    for (auto _ : state) {
        for (int64_t i = 0; i < state.range(0); ++i) Node::Create("object")->AddComponent<Idle>()->node().Destroy();
        // Destroy only marks a node, so the frame that removes them belongs to the time that is
        // measured.
        engine::Loop::frame(0.02f);
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

void aFrameOfManyComponents(benchmark::State& state) {
    // The function may run several times, but its 25,000 objects are made once and stay.
    static bool made = [] {
        for (int i = 0; i < 25'000; ++i) {
            Node* node = Node::Create("object");
            // Four of five are idle, which leaves 5,000 components with an OnFrame to call.
            if (i % 5) node->AddComponent<Idle>();
            else node->AddComponent<Busy>();
        }
        return true;
    }();
    benchmark::DoNotOptimize(made);
    for (auto _ : state) engine::Loop::frame(0.02f);
}

}  // namespace

BENCHMARK(objectsComeAndGo)->Arg(200)->Arg(20'000);
BENCHMARK(aFrameOfManyComponents)->Unit(benchmark::kMicrosecond);
