#include "sandbox/server/host/Words.h"

#include "common/RecordValue.h"
#include "engine/Array.h"
#include "engine/Files.h"
#include "sandbox/master/Rows.h"

#include <unordered_map>

namespace sandbox {

namespace {

constexpr std::string_view kVerbatim = "\uFDD0";  // a code point that Unicode reserves for a program's own use
const std::string kTranslations = tablePath("server/translations.tsv");

struct Word {
    String english, chinese;
};
using Words = std::unordered_map<std::string, Word>;

const Words& words() {
    static const Words all = [] {
        Words made;
        for (auto& line : String(files::read(kTranslations).value_or("")).split("\n"))
            if (auto cells = line.split("\t"); cells.size() == 3) made[std::string(cells[0])] = {cells[1], cells[2]};
        return made;
    }();
    return all;
}

// ---- Four ways to translate a text. Each returns "" when it doesn't know it.

std::string known(const std::string& text, int language) {
    auto word = words().find(text);
    if (word == words().end()) return "";
    return std::string(language == kEnglish ? word->second.english : word->second.chinese);
}

// Texts with a number: "3日目" is looked up as "{0}日目", and "1,000コイン" as "{0:N0}コイン".
std::string counted(const std::string& text, int language) {
    size_t from = text.find_first_of("0123456789");
    if (from == text.npos) return "";
    size_t to = std::min(text.find_first_not_of("0123456789,", from), text.size());

    constexpr std::string_view kNumber = "{0}";  // where the number goes in a translation
    for (const char* number : {"{0}", "{0:N0}"}) {
        std::string said = known(text.substr(0, from) + number + text.substr(to), language);
        size_t place = said.find(kNumber);
        if (place != said.npos) return said.replace(place, kNumber.size(), text.substr(from, to - from));
    }
    return "";
}

// Names are made of two words: "佐伯 蓮", whose given name comes first in English, and "東雲ローヴァーズ".
std::string joined(const std::string& text, int language) {
    for (size_t i = 1; i < text.size(); ++i) {
        bool isWithinSign = (text[i] & 0xC0) == 0x80;  // as UTF-8 marks it
        if (isWithinSign) continue;

        bool isBlank = text[i] == ' ';
        std::string first = known(text.substr(0, i), language);
        std::string second = known(text.substr(isBlank ? i + 1 : i), language);
        if (first.empty() || second.empty()) continue;
        return isBlank && language == kEnglish ? second + " " + first : first + second;
    }
    return "";
}

// Foreign names have a dot between their two words.
std::string dotted(const std::string& text, int language) {
    constexpr std::string_view kDot = "\u30FB";
    size_t dot = text.find(kDot);
    if (dot == text.npos) return "";
    std::string first = known(text.substr(0, dot), language);
    std::string second = known(text.substr(dot + kDot.size()), language);
    std::string_view between = language == kEnglish ? " " : kDot;
    return first.empty() || second.empty() ? "" : first + std::string(between) + second;
}

void translate(wire::Record& record, int language);

// `depth` is how many lists lie around the field's values: 1 for a list, 2 for a list of lists.
void translate(const wire::Field& field, int depth, void* at, int language) {
    if (depth) {
        auto& list = *static_cast<wire::List*>(at);
        for (int i = 0; i < list.size(); ++i) translate(field, depth - 1, list.at(i), language);
    } else if (field.kind == wire::Kind::Text) {
        auto& text = *static_cast<String*>(at);
        text = translated(text, language);
    } else if (field.kind == wire::Kind::Record) {
        if (auto* inner = static_cast<RefBase*>(at)->object()) translate(*static_cast<wire::Record*>(inner), language);
    }
}

void translate(wire::Record& record, int language) {
    record.GetTable().each([&](const wire::Field& field) { translate(field, field.depth, field.in(record), language); });
}

}  // namespace

static bool isAscii(const String& text) {
    return std::ranges::all_of(text.view(), [](char c) { return uint8_t(c) < 0x80; });
}

// ASCII is never translated, and needs no mark.
String verbatim(const String& text) { return isAscii(text) ? text : String(kVerbatim) + text; }

String translated(const String& text, int language) {
    // What a user has typed, or a sentence that World::say() has translated already.
    if (text.contains(kVerbatim)) return text.replace(kVerbatim, "");
    if (isAscii(text) || (language != kEnglish && language != kChinese)) return text;
    std::string japanese(text.view());
    for (auto* way : {known, counted, joined, dotted})
        if (std::string said = way(japanese, language); !said.empty()) return said;
    return text;
}

Ref<wire::Record> translated(const wire::Record& record, int language) {
    Ref<wire::Record> copy = wire::copied(record, wire::kDeep);
    translate(*copy, language);
    return copy;
}

}  // namespace sandbox
