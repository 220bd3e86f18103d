#pragma once

#include "engine/Text.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// One character of a text as it is set; tags are gone.
struct Letter {
    char32_t code;
    int character;  // in the text, tags counted
    uint32_t shape = 0;
    float advance = 0;  // em
    float size = 0;     // of a tag; 0 is the text's own
    bool colored = false;
    Color color;
};

std::optional<Color> readColor(std::string_view text);  // "good" and others of the palette, "red", or "#" with 6 or 8 digits
std::vector<Letter> readLetters(std::string_view text, bool rich, FontStyle style);

}  // namespace engine
