/*
 * Opens one screen after another from the entrance and measures how long the thread computes in
 * each frame that follows. The longest frame of each screen goes into a map sorted from the
 * slowest down, and the label and the counters are read from its front. Between two screens it
 * returns to the entrance and empties the stack, so that they start from the same place.
 */
#include "engine/Window.h"
#include "framework/scene/Manager.h"
#include "sandbox/server/host/Server.h"
#include "shell/scene/Screen.h"
#include "tests/FreshHome.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "tools/samples/Sample.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <map>

using RORUR::Scene::Manager;

// This clock runs only while the calling thread computes, so sleeping and the work of other
// threads don't count. For example, 2 s and 500000 ns give 2000.5.
static double threadMilliseconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

// The most that the main thread works in one frame of the next second.
static double longestFrame() {
    double longest = 0;
    for (int i = 0; i < 60; ++i) {
        double begin = threadMilliseconds();
        engine::Window::frame(Palvo::Unattended::kFrame);
        longest = std::max(longest, threadMilliseconds() - begin);
        // Frames of no duration let pending work finish without using up the time of the
        // animations. They are measured as well, since loading may cause the longest frame.
        while (Palvo::Unattended::isWorkPending()) {
            begin = threadMilliseconds();
            engine::Window::frame(0);
            longest = std::max(longest, threadMilliseconds() - begin);
        }
    }
    return longest;
}

// Opens every screen for the first time. No frame should take 16 ms; the label names the three worst.
static void longestFrameOfAnyChangeOfScreen(benchmark::State& state) {
    FreshHome home;
    sandbox::Server server;
    server.tellClient();
    engine::Window::openUnseen(750, 1334);
    if (!enterGame()) return state.SkipWithError("no login");

    std::multimap<double, const char*, std::greater<>> frames;
    int unopened = 0;
    for (auto _ : state) {
        for (auto& screen : Palvo::Scene::allScreens()) {
            Ref<Palvo::Open::Builder> builder;
            try {
                builder = Palvo::Samples::builderFor(screen.id);
            } catch (const std::exception&) {  // what was opened before has changed the account
                ++unopened;
                continue;
            }

            if (builder->isOverlay()) builder->AddScene();
            else builder->ChangeScene();
            frames.emplace(longestFrame(), screen.id);

            Manager::ChangeSceneNoReturn(kEntranceId);
            // The way back runs for as long but isn't recorded, so its cost isn't charged to the
            // next screen.
            longestFrame();
            Manager::ClearStack();
        }
    }

    std::string worst;
    for (auto at = frames.begin(); at != std::next(frames.begin(), 3); ++at)
        worst += std::string(at->second) + " " + std::to_string(int(at->first)) + "  ";
    state.SetLabel(worst);
    state.counters["unopened"] = unopened;
    state.counters["longest ms"] = frames.begin()->first;
    // In descending order, lower_bound(16) is the first time that isn't above 16. With 20, 17, 16
    // and 9 the count is 2.
    state.counters["over 16 ms"] = double(std::distance(frames.begin(), frames.lower_bound(16)));
}
// One iteration only, as a second would meet screens that have been opened before.
BENCHMARK(longestFrameOfAnyChangeOfScreen)->Iterations(1)->Unit(benchmark::kMillisecond);
