/*
 * Turns a name into readable words, without those that tell the kind of element.
 */
#include "engine/T.h"

#include "engine/ui/Pieces.h"

String engine::wordsOf(std::string_view name) {
    std::string text;
    for (auto& word : wordsIn(name)) {
        bool isKind = word == "ui" || word == "btn" || word == "tgl" || word == "pi" || word == "txt";  // of element
        if (isKind) continue;
        if (!text.empty()) text += " ";
        text += word;
    }
    // If no word is left, the name itself is shown.
    if (text.empty()) return String(name);
    return String(text).substr(0, 1).upper() + text.substr(1);
}
