/*
 * Finds and reads the files that the checkers work on, and switches the language in which texts
 * are set. A name without its ending leads through checkFilePath to a path, whose file
 * readCheckFile turns into entries. The folder is looked up anew at each call.
 */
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

// Asks from the narrow cause to the wide one, once a read has failed: the folder matters only if
// the file is absent.
static std::string whyUnreadable(const std::string& path) {
    if (files::exists(path)) return "権限がありません。";                               // no permission
    if (files::exists(checkFolder())) return "ファイル" + path + "が見つかりません。";  // no such file
    return "ディレクトリが見つかりません。";                                            // no such folder
}

std::optional<Array<Entry>> readCheckFile(const String& name) {
    std::string path = checkFilePath(name);
    auto text = files::read(path);
    if (!text) {
        logWarning(whyUnreadable(path));
        return {};
    }
    Array<Entry> entries(0);
    // "\r\n" becomes two breaks, and the empty line between them is dropped for want of fields.
    // "<BR>" turns into a break only after the split, or it would tear its entry apart.
    for (auto& line : String(*text).replace("\r", "\n").split("\n")) {
        auto fields = line.split("\",\"").map([](auto& field) { return field.replace("\"", "").replace("<BR>", "\n"); });
        if (fields.size() >= 4) entries.add({fields[0], {fields[1], fields[2], fields[3]}});
    }
    return entries;
}

LanguageScope::LanguageScope(Language language) {
    // The game numbers languages in another way than check files: it also knows simplified Chinese.
    int gameLanguage = Base::Localize::kLanguages[language];
    engine::setTextLanguage(Base::Localize::ConvertLangToCultureName(gameLanguage));
}

// Goes back to the game's current language, not to the one set before this object, so scopes don't
// nest.
LanguageScope::~LanguageScope() {
    int gameLanguage = std::max(Base::Localize::Manager::Language(), 0);  // Japanese before one is chosen
    engine::setTextLanguage(Base::Localize::ConvertLangToCultureName(gameLanguage));
}

}  // namespace Palvo::Checkers
