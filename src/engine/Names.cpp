#include "engine/Names.h"

#include <cctype>

namespace engine {
namespace {

constexpr std::pair<const char*, const char*> kIcons[] = {
#include "engine/Icons.inc"
};

constexpr std::pair<const char*, uint32_t> kColors[] = {
    {"silver", 0x8B98A9},
    {"bronze", 0xB4703A},
    {"platinum", 0x5FA8B8},
    {"gold", 0xE09A12},
    {"coin", 0xE09A12},
    {"money", 0xE09A12},
    {"ring", 0xE09A12},
    {"star", 0xE09A12},
    {"cp", 0x22B4EC},
    // A ticket has the colour of what it is for, so these stand before "ticket".
    {"tower", 0xE8743B},
    {"manager", 0x3B7BE8},
    {"loandeal", 0x6D3BB8},
    {"ticket", 0x3FA66A},
    {"megaphone", 0xD9534F},
};

}  // namespace

std::vector<std::string> wordsIn(std::string_view name) {
    std::vector<std::string> words;
    if (name.size() > 1 && name[0] == 'm' && (isupper(name[1]) || name[1] == '_')) name.remove_prefix(1);
    for (size_t i = 0; i < name.size(); ++i) {
        bool isAfterCapital = i > 0 && isupper(name[i - 1]);
        bool isBeforeSmall = i + 1 < name.size() && islower(name[i + 1]);
        bool isFirstCapital = isupper(name[i]) && (!isAfterCapital || isBeforeSmall);  // such as N and B in "NPCBtn"
        if (i == 0 || name[i] == '_' || isFirstCapital) words.emplace_back();
        if (isalnum(name[i])) words.back() += char(tolower(name[i]));
    }
    std::erase(words, "");  // an underscore leaves one before a capital, and at the end of a name
    return words;
}

bool speaksOf(std::string_view name, std::string_view word) {
    for (std::string_view whole : wordsIn(name)) {
        whole = whole.substr(0, whole.find_last_not_of("0123456789") + 1);
        if (whole == word || (whole.ends_with('s') && whole.substr(0, whole.size() - 1) == word)) return true;
    }
    return false;
}

const char* iconOf(std::string_view name) {
    for (auto& [word, icon] : kIcons)
        if (speaksOf(name, word)) return icon;
    return nullptr;
}

std::optional<Color> iconColorOf(std::string_view name) {
    for (auto& [word, color] : kColors)
        if (speaksOf(name, word)) return Color::hex(color);
    return {};
}

}  // namespace engine
