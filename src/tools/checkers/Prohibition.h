// Finds characters that a line must not begin or end with, where a Japanese or Chinese text is broken by its width alone.
#pragma once

#include "engine/Array.h"

#include <functional>

namespace Palvo::Checkers {

enum class Prohibition { NONE, FRONT, BACK, LATIN, EM_SPACE_END };

struct CheckedText {
    String broken;                         // the text, broken into lines
    Prohibition type = Prohibition::NONE;  // what is wrong with the last break
    int findings = 0;
    bool isOffending() const { return type != Prohibition::NONE && type != Prohibition::LATIN; }
};

CheckedText CheckProhibition(float width, const String& text, const std::function<float(std::string_view)>& widthOf);

}  // namespace Palvo::Checkers
