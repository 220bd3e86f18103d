#pragma once

#include "engine/Text.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// How it reads when a line ends at some place: from well to not at all.
enum class LineEnd : uint8_t {
    Phrase,
    Word,
    Part,   // between the words of a katakana compound
    Torn,   // within a word
    Never,  // such as before a comma
};

// One character of a text as it is set; tags are gone.
struct Letter {
    char32_t code;
    int character;       // its index in the text, where tags count too
    uint32_t shape = 0;  // a packed GlyphId
    float advance = 0;   // how far behind it the next letter begins, in em
    float size = 0;      // the size that a tag has set; 0 for the size of the text
    bool colored = false;
    Color color;
    LineEnd end = LineEnd::Never;  // how it reads when a line ends before this character; set by findLineEnds()
};

std::optional<Color> readColor(std::string_view text);  // "good" and others of the palette, "red", or "#" with 6 or 8 digits
std::vector<Letter> readLetters(std::string_view text, bool rich, FontStyle style);  // without `rich`, tags are text

}  // namespace engine
