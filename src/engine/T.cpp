#include "engine/T.h"

#include "engine/Files.h"
#include "engine/Map.h"
#include "engine/Text.h"
#include "engine/ui/Pieces.h"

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

// "ui_title_setting" and "mBtnTitleSetting" both are "Title setting".
String wordsOf(std::string_view key) {
    std::string text;
    for (auto& word : wordsIn(key)) {
        if (word == "ui" || word == "btn" || word == "tgl" || word == "pi" || word == "txt") continue;
        text += text.empty() ? std::string(String(word).substr(0, 1).upper()) + word.substr(1) : " " + word;
    }
    return text.empty() ? String(key) : String(text);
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
