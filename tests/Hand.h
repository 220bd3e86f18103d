#pragma once

#include <string>
#include <string_view>

// What a person does and sees. Elements go by their name or by the text on them; `row` counts in a list, from 0.

// Taps it, once it can be reached, and settles. "back" is the back key. Fails with what lies over it.
void press(std::string_view what, int row = 0);
void type(std::string_view what, std::string_view text);  // replaces what the field holds
std::string shown(std::string_view what, int row = 0);    // the text on it; "" when it isn't there
bool usable(std::string_view what, int row = 0);          // whether it is there, switched on, and under nothing else
// Whether there is such an element, even if it is hidden. Where there is none, shown() and usable() fail the test.
bool exists(std::string_view name);
void settle(int frames = 30);          // lets frames pass, and waits for the server
void pass(float seconds);              // runs a single frame of this length, and waits for nobody
void picture(std::string_view name);   // writes build/pictures/<name>.png in ./test --pictures
bool isHeard(std::string_view sheet);  // whether a sound of this cue sheet plays. The test has to call SE::Player::Initialize.
void startDrawing();                   // opens OpenGL and draws once, for tests that read pixels
std::string flaws();                   // what is cut, overlaps or lacks a text; "" on a clean screen
