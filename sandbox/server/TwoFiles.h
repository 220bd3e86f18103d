#pragma once

#include <array>
#include <string>

// What must survive the loss of a file is kept in two: PATH, and PATH.copy with the same text.
namespace sandbox {

bool writeTwice(const std::string& path, const std::string& text);  // false when not even the first could be written
std::array<std::string, 2> readTwice(const std::string& path);  // first the better text: one that is whole, or else that of PATH

}  // namespace sandbox
