// A whole frame as the player's own computer draws it, here without a graphics card. Neither the home screen nor a story should
// need more of the processor than a match, which is made to fit such a machine.
#include "api/Dbg.h"
#include "engine/Window.h"
#include "sandbox/server/host/Server.h"
#include "shell/skit/Drama.h"
#include "tests/FreshHome.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "tools/samples/Sample.h"
#include "ui/EventListener.h"

#include <SDL.h>
#include <benchmark/benchmark.h>

using engine::Window;
using namespace Palvo;

static void wait(int frames) {
    Unattended::runUntil([&] { return --frames < 0; });
}

// The first story that a new user sees: the manager soon steps up to the secretary.
static void openStoryOfTwo() {
    constexpr int kTaps = 9, kBetweenTaps = 20;
    if (!enterGame()) return;
    auto story = New<Scenes::Drama::Argument>();
    for (int id = 1; !story->skit; ++id) {
        auto found = Samples::fetch(HttpRequest::Dbg::DbgSkitPlayViewRequest::Create(id));
        if (found->title == "welcome") story->skit = found->skit;
    }
    engine::guarded([&] { story->ChangeSceneNoReturn(); });
    wait(kBetweenTaps);
    for (int i = 0; i < kTaps; ++i) {
        EventListener::Get(*Node::FindActive("btnText")).mOnClick();
        wait(kBetweenTaps);
    }
}

static void drawingAFrameOf(benchmark::State& state, const char* screen) {
    constexpr float kFrame = 1.f / 30;
    constexpr int kUntilAllStands = 150;  // frames, in which people have faded in

    FreshHome home;
    sandbox::Server server;
    server.tellClient();
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    if (!Window::open(750, 1334)) return state.SkipWithError("nothing to draw with");
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 750, 1334);  // the unseen display has made it smaller than a phone

    if (!screen) openShowcase("120");
    else if (String(screen) == "StoryOfTwo") openStoryOfTwo();
    else enterAt(screen);
    wait(kUntilAllStands);

    for (auto _ : state) Window::frame(kFrame);
    Window::savePicture(std::string("build/pictures/frame-") + (screen ? screen : "match") + ".png");
}
BENCHMARK_CAPTURE(drawingAFrameOf, match, nullptr)->Iterations(200)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawingAFrameOf, home, "HomeTop")->Iterations(200)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawingAFrameOf, storyOfTwo, "StoryOfTwo")
    ->Iterations(200)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawingAFrameOf, story, "Drama")->Iterations(200)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
