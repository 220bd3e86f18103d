#pragma once

#include "engine/Markup.h"

namespace engine {

// Tells each letter how it reads when a line ends before it. Dictionaries know the words of Japanese and Chinese, which have no
// spaces between them.
void findLineEnds(std::vector<Letter>& letters, bool isJapanese);

// Pieces of text, with spaces between them, which the dictionaries would cut but which stay in one line if they can.
void setWholeWords(std::string_view words);

}  // namespace engine
