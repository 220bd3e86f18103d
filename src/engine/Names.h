#pragma once

#include "engine/Geometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What names tell of the things that bear them.
namespace engine {

// The words that a name is made of: "mBtnOk" is "btn" and "ok".
std::vector<std::string> wordsIn(std::string_view name);
bool speaksOf(std::string_view name, std::string_view word);  // whether the name has this word, also plural or numbered

// For a picture that a text names: its icon in the icon font, or none, and its colour, if it is of gold, silver or the like.
const char* iconOf(std::string_view name);
std::optional<Color> iconColorOf(std::string_view name);

}  // namespace engine
