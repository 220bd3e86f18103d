// Loading stored bundles is to take at most twice the time of reading their files.
#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Loop.h"
#include "engine/Node.h"
#include "framework/ab/Manager.h"

#include <benchmark/benchmark.h>

using RORUR::Ab::Data, RORUR::Ab::Manager;

// Made at the first call and then kept, so both benchmarks work on the same 500 stored bundles,
// each with a picture of 20,000 bytes, about ten million bytes together.
static const Array<Ref<Data>>& bundles() {
    static const Array<Ref<Data>> all = [] {
        Node::Create("managers")->AddComponent<Manager>();
        Array<Ref<Data>> made(0);
        for (int i = 0; i < 500; ++i) {
            auto data = New<Data>();
            data->name = "bench" + std::to_string(i);
            data->save = true;
            std::string picture(20000, char(i));
            files::write(
                std::string(data->StorageFullPath()), engine::Bundle::pack({{data->name, engine::AssetKind::Picture, picture}}));
            made.add(data);
        }
        return made;
    }();
    return all;
}

static void readFiles(benchmark::State& state) {
    for (auto _ : state) {
        std::vector<std::optional<std::string>> all;  // kept, as those of bundles are
        for (auto& data : bundles()) all.push_back(files::read(std::string(data->StorageFullPath())));
        benchmark::DoNotOptimize(all);
    }
}
BENCHMARK(readFiles)->Unit(benchmark::kMillisecond);

static void loadBundles(benchmark::State& state) {
    for (auto _ : state) {
        for (auto& data : bundles()) {
            // Each round has to start from the stored file, so the asset and the state of the
            // round before are cleared first.
            data->asset = nullptr;
            data->state = Data::State::Unknown;
        }
        Manager::Load(bundles());
        // Load begins the work and the frames carry it on until the manager is done, so their cost
        // is part of the time measured.
        do engine::Loop::frame(1.f / 60);
        while (!Manager::IsDone());
        if (!bundles().last()->IsLoaded()) state.SkipWithError("not loaded");
    }
}
BENCHMARK(loadBundles)->Unit(benchmark::kMillisecond);
