/*
 * Runs one frame after another and passes system events on to components. Work from post() and
 * message() waits in a locked queue until the next frame() runs it, ahead of input and hooks.
 * Pause, focus and quit skip that queue and call the hooks at once, on the caller's thread.
 */
#include "engine/Loop.h"

#include "engine/Clock.h"
#include "engine/Lifecycle.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Prefs.h"
#include "engine/Routine.h"

#include <mutex>
#include <vector>

namespace engine {
namespace {

std::mutex gLock;
std::vector<std::function<void()>> gPosted;
bool gQuitting = false;

// Swaps the queue out so that the lock is free while the work runs: work may then post more, which
// waits for the next frame. Each piece is guarded by itself, so one that throws doesn't stop the
// rest.
void runPosted() {
    std::vector<std::function<void()>> posted;
    {
        std::lock_guard lock(gLock);
        posted.swap(gPosted);
    }
    for (auto& work : posted) guarded(work);
}

}  // namespace

Loop::Phases Loop::phases;

void Loop::frame(float dt) {
    advanceClocks(dt);
    runPosted();
    if (phases.input) guarded(phases.input);

    Lifecycle::startNew();
    while (takeFixedStep()) Lifecycle::call(FixedFrame);
    Lifecycle::call(Frame);
    Lifecycle::startNew();

    Routines::step();
    Lifecycle::startNew();

    if (phases.animate) guarded([] { phases.animate(Clock::deltaTime()); });
    Lifecycle::startNew();

    Lifecycle::call(LateFrame);
    Lifecycle::startNew();

    if (phases.draw) guarded(phases.draw);
    Routines::stepEndOfFrame();

    Lifecycle::destroyDoomed();
    Prefs::saveSometimes();
}

void Loop::post(std::function<void()> work) {
    std::lock_guard lock(gLock);
    gPosted.push_back(std::move(work));
}

void Loop::message(const String& node, const String& method, const String& argument) {
    // Copied as plain text: the sender may be another thread.
    post([node = std::string(node), method = std::string(method), argument = std::string(argument)] {
        // Looked up only when the message runs, so a node activated since the call still gets it.
        Node* target = Node::FindActive(node);
        bool taken = false;
        if (target)
            for (auto& c : std::vector(target->components()))  // a copy: they may add others
                if (c->OnMessage(method, argument)) taken = true;
        if (!taken) logWarning("nobody takes the message ", method, " to ", node);
    });
}

void Loop::pause(bool paused) {
    // Two lambdas, since notify() only takes functions that capture nothing.
    Lifecycle::notify(paused ? [](Component& c) { c.OnPause(true); } : [](Component& c) { c.OnPause(false); });
    if (paused) Prefs::Save();
}

void Loop::focus(bool focused) {
    Lifecycle::notify(focused ? [](Component& c) { c.OnFocus(true); } : [](Component& c) { c.OnFocus(false); });
}

void Loop::quit() {
    // The flag is set before the hooks run: quitting() is already true in OnQuit, and a second
    // call does nothing.
    if (std::exchange(gQuitting, true)) return;
    Lifecycle::notify([](Component& c) { c.OnQuit(); });
    Prefs::Save();
}

bool Loop::quitting() { return gQuitting; }

}  // namespace engine
