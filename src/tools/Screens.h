#pragma once

#include "engine/String.h"

#include <string_view>
#include <vector>

// The developers' screens, by name. An unknown one is logged, with those there are.
void openScreen(std::string_view name);

constexpr const char* kEntranceId = "Entrance";

// ---- Entrance.cpp

// These two run frames until they are done, so they must be called from outside the frame loop.
bool enterGame();                    // boots and logs in, up to an empty screen of this id; a failure is logged
void enterAt(const String& screen);  // starts the game, and then opens a screen by its id, with its sample

// ---- Each in the file of its name: openCharacters() in Characters.cpp

void openCharacters();
void openControls();
void openEffects();
void openLayers();
void openLists();
void openMatch();  // in match/AtOnce.cpp
void openSample();
// A match with everything in it; `wishes` is a text like "120,digest".
void openShowcase(std::string_view wishes);  // in match/Showcase.cpp
void openTouches();

// ---- Looks.cpp

bool openLook(std::string_view name);  // false when there is no look of this name
std::vector<std::string_view> lookNames();
