#pragma once

#include "tests/Hand.h"

#include "model/open/Page.h"

#include <functional>

namespace sandbox {
class World;
}

void boot();   // starts the game, up to an empty screen
void logIn();  // logs in to the local server

// Opens the screen and settles. The first one is preceded by both, and by the master data.
void open(const Ref<Palvo::Open::Builder>& builder);
// Opens the home screen, where nothing greets or explains.
void openHome(const std::function<void(sandbox::World&)>& prepare = {});
bool isHome();          // true also when a greeting lies above the home screen
std::string current();  // the id of the screen in control
