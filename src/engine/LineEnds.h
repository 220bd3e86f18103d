#pragma once

#include "engine/Markup.h"

namespace engine {

// Gives each letter its `end`: how it reads when a line ends before that letter. Japanese and Chinese have no spaces between their
// words, so dictionaries tell where these end.
void findLineEnds(std::vector<Letter>& letters, bool isJapanese);

// Pieces of text, with spaces between them, which the dictionaries would cut but which stay in one line if they can.
void setWholeWords(std::string_view words);

}  // namespace engine
