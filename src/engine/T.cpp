#include "engine/T.h"

#include "engine/ui/Pieces.h"

String engine::wordsOf(std::string_view name) {
    std::string text;
    for (auto& word : wordsIn(name)) {
        if (word == "ui" || word == "btn" || word == "tgl" || word == "pi" || word == "txt") continue;
        text += text.empty() ? std::string(String(word).substr(0, 1).upper()) + word.substr(1) : " " + word;
    }
    return text.empty() ? String(name) : String(text);
}
