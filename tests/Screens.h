#pragma once

#include "tests/Hand.h"

#include "model/open/Page.h"

#include <functional>

namespace sandbox {
class World;
}

void boot();   // to an empty screen
void logIn();  // to the local server

// Opens the screen and settles. The first one is preceded by both, and by the master data.
void open(const Ref<Palvo::Open::Builder>& builder);
void openHome(const std::function<void(sandbox::World&)>& prepare = {});  // where nothing greets or explains
bool isHome();                                                            // with whatever may greet one there above it
std::string current();                                                    // the id of the screen in control
