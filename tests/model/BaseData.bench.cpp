/*
 * Measures how long a single frame can get while BaseData takes in a very large document. It grows
 * the sandbox's skills to 15,000 rows, turns the document into JSON and, in each round, runs
 * frames until the load reports that it is done.
 */
#include "model/BaseData.h"

#include "api/MasterPlayer.h"
#include "common/RecordJson.h"
#include "common/ThreadPool.h"
#include "engine/Loop.h"
#include "sandbox/master/Master.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

namespace {

using Clock = std::chrono::steady_clock;

// A document much larger than the game's, loaded over one of the same size while frames go on.
void LongestFrameWhileLoading(benchmark::State& state) {
    Node::Create("pool")->AddComponent<RORUR::Thread::ThreadPool>();
    engine::Loop::frame(0);
    sandbox::Master master;
    auto& skills = master.c3->PlayerSkill;
    // count is the number of rows before any is added, so only the original ones are copied. The
    // copies get ids of their own, as a table with the same id twice would be refused.
    for (int i = 0, count = skills.size(); skills.size() < 15'000; ++i) {
        skills.add(clone(skills[i % count]));
        skills.last()->skill_id = 1'000'000 + i;
    }
    std::string json = wire::toJson(*master.c3);

    double longest = 0, all = 0;
    for (auto _ : state) {
        auto begin = Clock::now();
        bool isDone = false;
        Palvo::BaseData::Load("3", json, unbound([&](bool) { isDone = true; }));
        while (!isDone) {
            auto frame = Clock::now();
            engine::Loop::frame(0.001f);
            longest = std::max(longest, std::chrono::duration<double>(Clock::now() - frame).count());
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        all = std::chrono::duration<double>(Clock::now() - begin).count();
    }

    state.counters["megabytes"] = double(json.size()) / 1e6;
    state.counters["all_ms"] = all * 1000;
    state.counters["longest_frame_ms"] = longest * 1000;  // 16 at most
    RORUR::Thread::ThreadPool::Stop();
}
BENCHMARK(LongestFrameWhileLoading)->Iterations(10);

}  // namespace
