#include "shell/scene/ScreenTable.h"

// The linker marks where the section begins and ends.
extern "C" {
extern const Palvo::Scene::ScreenEntry __start_screen_entries[], __stop_screen_entries[];
}

std::span<const Palvo::Scene::ScreenEntry> Palvo::Scene::allScreens() { return {__start_screen_entries, __stop_screen_entries}; }
