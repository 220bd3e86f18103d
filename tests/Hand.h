#pragma once

#include <string>
#include <string_view>

// What a person does and sees. Elements go by their name or by the text on them; `row` counts in a list, from 0.

// Taps it, once it can be reached, and settles. "back" is the back key. Fails with what lies over it.
void press(std::string_view what, int row = 0);
void type(std::string_view what, std::string_view text);  // into it, in place of what it holds
std::string shown(std::string_view what, int row = 0);    // the text on it; "" when it isn't there
bool usable(std::string_view what, int row = 0);          // there, switched on, and under nothing
bool exists(std::string_view name);   // hidden or not; shown() and usable() fail the test for an element that doesn't
void settle(int frames = 30);         // waits for the server as well
void pass(float seconds);             // one frame that waits for nobody
void picture(std::string_view name);  // build/pictures/<name>.png, with ./test --pictures
void startDrawing();                  // opens OpenGL and draws once, for tests that read pixels
std::string flaws();                  // what is cut, overlaps or lacks a text; "" on a clean screen
