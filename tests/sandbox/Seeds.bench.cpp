#include "api/Tutorial.h"
#include "engine/Files.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Showcase.h"
#include "tests/FreshHome.h"
#include "tests/sandbox/Ask.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>

using namespace Palvo::HttpRequest::Tutorial;
using namespace sandbox;

namespace {

std::unique_ptr<World> newWorld(const char* club) {
    setenv("PALVO_NEW_CLUB", club, 1);
    auto world = std::make_unique<World>(files::dataFolder() + "/worlds");
    world->create();
    return world;
}

// One for each player whom the answers of the tutorial can bring.
std::vector<std::unique_ptr<World>> newcomers() {
    std::vector<std::unique_ptr<World>> worlds;
    for (int first : {1, 2})
        for (int second : {1, 2}) {
            worlds.push_back(newWorld("small"));
            TutorialV3ChoiceRecordRequest answers;
            answers.choices = {first, second};
            ask(*worlds.back(), answers);
        }
    return worlds;
}

}  // namespace

// Searches the seeds that stand in Showcase.cpp.
static void seeds(benchmark::State& state) {
    for (auto _ : state) {
        FreshHome home;
        auto grown = newWorld("grown");
        int showcase = 1;
        while (!isFullShowcase(*grown, showcase)) ++showcase;
        std::printf("kSeedOfShowcase = %d\n", showcase);
        std::fflush(stdout);

        auto clubs = newcomers();
        int first = 1;
        auto isFullForAll = [&] {
            return std::ranges::all_of(clubs, [&](auto& world) { return isFullFirstMatch(*world, first); });
        };
        while (!isFullForAll()) ++first;
        std::printf("kSeedOfFirstMatch = %d\n", first);
        std::fflush(stdout);
    }
}
BENCHMARK(seeds)->Iterations(1)->Unit(benchmark::kSecond);
