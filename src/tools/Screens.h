#pragma once

#include "engine/String.h"

#include <string_view>
#include <vector>

// The developers' screens, by name. An unknown one is logged, with those there are.
void openScreen(std::string_view name);

// ---- Entrance.cpp

constexpr const char* kEntranceId = "Entrance";  // an empty screen, below whatever is opened

// These two run frames until they are done, so they must be called from outside the frame loop.
bool enterGame();                    // boots and logs in, up to the entrance; a failure is logged
void enterAt(const String& screen);  // starts the game, and then opens a screen by its id, with its sample

// ---- Each in the file of its name: openCharacters() in Characters.cpp

void openCharacters();
void openControls();
void openEffects();
void openLayers();
void openLists();
void openMatch();  // in match/AtOnce.cpp
void openSample();
// A match with everything in it. "120,digest" wishes for the highlights after step 120; an unknown wish logs all that there are.
void openShowcase(std::string_view wishes);  // in match/Showcase.cpp
void openTouches();

// ---- Looks.cpp: views of every kind, to see how they are laid out

bool openLook(std::string_view name);  // false when no view has this name
std::vector<std::string_view> lookNames();
