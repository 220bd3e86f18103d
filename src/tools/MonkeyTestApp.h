#pragma once

#include "framework/ui/MonkeyTest.h"

#include <set>
#include <string>

namespace Palvo::DebugMenu {

// The game's monkey: it taps on a grid of 20 pixels, and its clicks also count for an EventListener.
class MonkeyTestApp : public RORUR::Ui::ResidentMonkey<MonkeyTestApp, 20> {
    void OnBeforeClick(Component& receiver) override;
};

struct MonkeyRun {
    int taps = 0;
    bool foundError = false;
    std::set<std::string> screens;   // the screens that it has been to
    std::vector<std::string> trail;  // a line for each tap that something took: its number, point, screen and element
};

// Lets the monkey tap the running game, as fast as the frames can be computed, until the count is reached or an error is logged.
// It seeks what it has not tapped yet, and now and then presses the back key. A screen that holds it for long is an error.
MonkeyRun runMonkey(unsigned seed, int count);

}  // namespace Palvo::DebugMenu
