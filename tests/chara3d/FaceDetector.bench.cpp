#include "chara3d/FaceDetector.h"

#include "chara3d/PhotoFace.h"
#include "engine/Files.h"

#include <benchmark/benchmark.h>

using namespace Palvo::Base::PhotoVantu;

// A camera's frame at half its size. Under 20 ms keeps up with the camera.
static void findingAFace(benchmark::State& state) {
    auto detector = FaceDetector::load(*files::read(files::contentFolder() + "/host/assets/" + FaceDetector::kModel));
    auto face = Pattern::reference();
    auto frame = scaled({face->width(), face->height(), engine::Graphics::pixels(*face)}, 320.f / float(face->width()));
    for (auto _ : state) state.counters["faces"] = double(detector->detect(frame).size());
}
BENCHMARK(findingAFace)->Unit(benchmark::kMillisecond);
