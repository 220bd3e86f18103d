#pragma once

#include "model/open/Page.h"

#include <span>

namespace Palvo::Scene {

struct ScreenSettings;

// What SCREEN(…) records of each screen, so that tools and tests can open all of them.
struct ScreenEntry {
    const char* id;
    const char* file;
    const ScreenSettings* settings;
    Ref<Open::Builder> (*newBuilder)();
};

std::span<const ScreenEntry> allScreens();

}  // namespace Palvo::Scene
