#pragma once

#include "framework/ui/MonkeyTest.h"

#include <string>

namespace Palvo::DebugMenu {

// The game's monkey: it taps on a grid of 20 pixels, and its clicks also count for an EventListener.
class MonkeyTestApp : public RORUR::Ui::ResidentMonkey<MonkeyTestApp, 20> {
    void OnBeforeClick(Component& receiver) override;
};

struct MonkeyRun {
    int taps = 0;
    bool foundError = false;
    std::vector<std::string> trail;  // a line for each tap that something took: its number, point, screen and element
};

// Lets it tap the running game, as fast as the frames can be computed, until the count is reached or an error is logged.
MonkeyRun runMonkey(unsigned seed, int count);

}  // namespace Palvo::DebugMenu
