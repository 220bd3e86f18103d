#include "engine/T.h"

#include "engine/Files.h"
#include "engine/Map.h"
#include "engine/Text.h"

namespace engine {
namespace {

constexpr const char* kFolder = "sandbox/content/texts/";    // tables of key, ja, en, zh
int gLanguage = 0;

Map<String, Array<String>> readTables() {
    Map<String, Array<String>> rows;
    for (auto& name : files::list(kFolder)) {
        auto table = files::read(kFolder + std::string(name));
        for (auto& line : String(table.value_or("")).split("\n")) {
            Array<String> cells = line.split("\t");
            if (cells.size() > 1) rows[cells[0]] = cells;
        }
    }
    return rows;
}

bool isUpper(char c) { return c >= 'A' && c <= 'Z'; }

// "ui_title_setting" and "mBtnTitleSetting" both are "Title setting".
String wordsOf(std::string_view key) {
    std::string words;
    for (size_t i = key.starts_with("ui_") ? 3 : key.size() > 1 && key[0] == 'm' && isUpper(key[1]); i < key.size(); ++i) {
        bool begins = isUpper(key[i]) && i > 0 && !isUpper(key[i - 1]);
        if (begins && !words.empty()) words += ' ';
        words += key[i] == '_' ? ' ' : words.empty() ? String(key.substr(i, 1)).upper().c_str()[0] : begins ? char(key[i] | 32) : key[i];
    }
    for (const char* kind : {"Btn ", "Tgl ", " btn", " tgl", " pi"})
        if (size_t at = words.find(kind); at != words.npos && words.size() > 5) words.erase(at, std::string_view(kind).size());
    if (!words.empty()) words[0] = String(words.substr(0, 1)).upper().c_str()[0];
    return words;
}

}  // namespace

void setLanguage(std::string_view language) {
    gLanguage = language == "en" ? 1 : language == "zh" ? 2 : 0;
    setTextLanguage(std::array{"ja-JP", "en-US", "zh-TW"}[size_t(gLanguage)]);
}

const char* language() { return std::array{"ja", "en", "zh"}[size_t(gLanguage)]; }

String textOf(std::string_view key, const Format::Argument* arguments, int count) {
    static const Map<String, Array<String>> rows = readTables();
    auto* row = rows.find(key);
    String form = row ? row->get(gLanguage + 1).replace("\\n", "\n") : wordsOf(key);
    return count ? Format::tryText(form, arguments, count).value_or(std::string(form)) : form;
}

}  // namespace engine
