// Finds characters that a line must not begin or end with, where a Japanese or Chinese text is broken by its width alone.
#pragma once

#include "engine/Array.h"

#include <functional>

namespace Palvo::Checkers {

enum class Prohibition {
    NONE,
    FRONT,         // the next line begins with a character that must not stand there
    BACK,          // the line ends with such a character
    LATIN,         // the break is within a Latin word, which is allowed
    EM_SPACE_END,  // the text ends with a wide space
};

struct CheckedText {
    String broken;                         // the text, broken into lines
    Prohibition type = Prohibition::NONE;  // what is wrong with the last break
    int findings = 0;
    bool isOffending() const { return type != Prohibition::NONE && type != Prohibition::LATIN; }
};

CheckedText CheckProhibition(float width, const String& text, const std::function<float(std::string_view)>& widthOf);

}  // namespace Palvo::Checkers
