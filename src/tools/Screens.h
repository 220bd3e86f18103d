#pragma once

#include "engine/String.h"

#include <string_view>
#include <vector>

// The developers' screens, by name. An unknown one is logged, with those there are.
void openScreen(std::string_view name);

void enterAt(const String& screen);  // one of the game's own, by its id, once logged in

void openCharacters();
void openControls();
void openLayers();
void openLists();
void openMatch();
void openSample();
void openShowcase(std::string_view wishes);  // "120,digest"
void openTouches();
bool openLook(std::string_view name);  // false: there is none of this name
std::vector<std::string_view> lookNames();
