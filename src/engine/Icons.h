#pragma once

#include "engine/Geometry.h"

#include <optional>
#include <string_view>

namespace engine {

// While nobody has drawn a picture, an icon of the icon font stands in for it: the one that its name speaks of, or none.
const char* iconOf(std::string_view name);
std::optional<Color> iconColorOf(std::string_view name);        // of gold, silver and the like

}  // namespace engine
