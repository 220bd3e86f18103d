/*
 * Runs the game's window frame by frame, and lets requests, pool work and downloads finish before
 * the next regular frame.
 */
#include "tools/Unattended.h"

#include "api/http/Download.h"
#include "api/http/Manager.h"
#include "common/ThreadPool.h"
#include "engine/Window.h"

#include <chrono>
#include <thread>

namespace Palvo::Unattended {
namespace {

constexpr int kTimeout = 10 * 60;  // frames
constexpr auto kPause = std::chrono::milliseconds(1);
constexpr int kStall = 15000;  // pauses; from then on the game's time goes on, or a request would never time out

}  // namespace

bool isWorkPending() {
    auto isSent = [](auto& request) { return request->phase() == RORUR::Http::Request::ReqWait; };
    return RORUR::Http::Manager::Requests().find(isSent) || !RORUR::Thread::ThreadPool::IsProcessDone() ||
           RORUR::Http::Download::Count();
}

bool frame() {
    bool goesOn = engine::Window::frame(kFrame);
    for (int pauses = 0; goesOn && isWorkPending(); ++pauses) {
        std::this_thread::sleep_for(kPause);
        // The extra frames take no game time at first, so waiting doesn't use up the game's own
        // delays.
        float gameTime = pauses < kStall ? 0 : kFrame;
        goesOn = engine::Window::frame(gameTime);
    }
    return goesOn;
}

bool runUntil(const std::function<bool()>& done) {
    for (int i = 0; i < kTimeout && !done(); ++i)
        if (!frame()) break;
    // The condition is asked once more, so what the last frame achieved counts even if the window
    // has ended.
    return done();
}

}  // namespace Palvo::Unattended
