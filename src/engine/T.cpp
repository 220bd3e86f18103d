#include "engine/T.h"

namespace engine {

static bool isUpper(char c) { return c >= 'A' && c <= 'Z'; }

String wordsOf(std::string_view name) {
    std::string words;
    for (size_t i = name.starts_with("ui_") ? 3 : name.size() > 1 && name[0] == 'm' && isUpper(name[1]); i < name.size(); ++i) {
        bool begins = isUpper(name[i]) && i > 0 && !isUpper(name[i - 1]);
        if (begins && !words.empty()) words += ' ';
        words += name[i] == '_' ? ' ' : words.empty() ? String(name.substr(i, 1)).upper().c_str()[0] : begins ? char(name[i] | 32) : name[i];
    }
    for (const char* kind : {"Btn ", "Tgl ", " btn", " tgl", " pi"})
        if (size_t at = words.find(kind); at != words.npos && words.size() > 5) words.erase(at, std::string_view(kind).size());
    if (!words.empty()) words[0] = String(words.substr(0, 1)).upper().c_str()[0];
    return words;
}

}  // namespace engine
