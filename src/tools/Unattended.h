#pragma once

// Runs frames from outside the frame loop: for tests, samples and the monkey. Waiting for the server or a worker takes
// none of the game's time, so a run is the same on a slow machine.

#include <functional>

namespace Palvo::Unattended {

constexpr float kFrame = 1.f / 60;

bool isWorkPending();  // whether a request, a load or a download is under way
bool frame();          // runs a frame, and then others until no work is pending; false once the game quits
// Runs frames until `done` says yes. Returns false if it still says no after ten seconds of the game's time.
bool runUntil(const std::function<bool()>& done);

}  // namespace Palvo::Unattended
