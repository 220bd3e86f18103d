/*
 * Counts up from 1 to the first seed that fills the showcase and the first that fills the opening
 * match, and prints both in the form of the constants they are meant for. It is a benchmark only
 * in its frame: the printed lines are the result.
 */
#include "engine/Files.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Showcase.h"
#include "tests/FreshHome.h"
#include "tests/sandbox/Ask.h"

#include <benchmark/benchmark.h>

#include <cstdio>

using namespace sandbox;

namespace {

// One for each player whom the answers of the tutorial can bring.
std::vector<std::unique_ptr<World>> newcomers() {
    std::vector<std::unique_ptr<World>> worlds;
    for (int first : {1, 2})
        for (int second : {1, 2}) {
            worlds.push_back(std::make_unique<World>(files::dataFolder() + "/worlds"));
            beginTutorial(*worlds.back(), {first, second});
        }
    return worlds;
}

}  // namespace

// Searches the seeds that stand in Showcase.cpp.
static void seeds(benchmark::State& state) {
    for (auto _ : state) {
        FreshHome home;
        World grown(files::dataFolder() + "/worlds");
        grown.create();
        int showcase = 1;
        while (!isFullShowcase(grown, showcase)) ++showcase;
        std::printf("kSeedOfShowcase = %d\n", showcase);
        // Flushed at once, so that the first seed can be read while the second search goes on.
        std::fflush(stdout);

        auto clubs = newcomers();
        int first = 1;
        auto isFullForAll = [&] {
            // One seed has to suit all four clubs; a single failure moves on to the next number.
            return std::ranges::all_of(clubs, [&](auto& world) { return isFullFirstMatch(*world, first); });
        };
        while (!isFullForAll()) ++first;
        std::printf("kSeedOfFirstMatch = %d\n", first);
        std::fflush(stdout);
    }
}
BENCHMARK(seeds)->Iterations(1)->Unit(benchmark::kSecond);
