#include "tools/checkers/CheckFile.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Settings.h"
#include "engine/Text.h"
#include "framework/Localize.h"

namespace Palvo::Checkers {

static constexpr const char* kEnding = ".txt";

std::string checkFolder() {
    return std::string(Settings::Get("debug.check_folder", files::contentFolder() + "/resources/Debug/TextChecker")) + "/";
}

std::string hyphenationLogFolder() { return files::dataFolder() + "/../HyphenationChecker/"; }

Array<String> checkFileNames() {
    auto isCheckFile = [](auto& name) { return name.endsWith(kEnding); };
    return files::list(checkFolder()).where(isCheckFile).map([](auto& name) {
        return name.substr(0, name.lastIndexOf(kEnding));
    });
}

std::string checkFilePath(const String& name) { return checkFolder() + name.c_str() + kEnding; }

std::optional<Array<Entry>> readCheckFile(const String& name) {
    std::string path = checkFilePath(name);
    auto text = files::read(path);
    if (!text) {
        logWarning(files::exists(path)            ? "権限がありません。"
                   : files::exists(checkFolder()) ? "ファイル" + path + "が見つかりません。"
                                                  : "ディレクトリが見つかりません。");
        return {};
    }
    Array<Entry> entries(0);
    for (auto& line : String(*text).replace("\r", "\n").split("\n")) {
        auto fields = line.split("\",\"").map([](auto& field) { return field.replace("\"", "").replace("<BR>", "\n"); });
        if (fields.size() >= 4) entries.add({fields[0], {fields[1], fields[2], fields[3]}});
    }
    return entries;
}

LanguageScope::LanguageScope(Language language) {
    engine::setTextLanguage(Base::Localize::ConvertLangToCultureName(Base::Localize::kLanguages[language]));
}

LanguageScope::~LanguageScope() {
    int language = std::max(Base::Localize::Manager::Language(), 0);  // Japanese before one is chosen
    engine::setTextLanguage(Base::Localize::ConvertLangToCultureName(language));
}

}  // namespace Palvo::Checkers
