#pragma once

// The log of the running test. An error in it fails the test, unless the test expected it.

#include <string>
#include <string_view>

// From now on errors that contain this text are allowed, and at least one must come before the test ends.
void expectError(std::string_view text);

std::string takeLog();         // all lines since the last call
std::string takeComplaints();  // the warnings and errors since the last call

// For the test runner: before and after each test.
void watchLog();
void checkExpectedErrors();
