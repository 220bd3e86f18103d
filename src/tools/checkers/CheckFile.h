// Check files hold the game's texts in all three languages. Each line is "key","Japanese","English","Chinese".
#pragma once

#include "engine/Array.h"

#include <optional>

namespace Palvo::Checkers {

enum Language { JA, EN, ZH };

struct Entry {
    String key, texts[3];  // one text for each Language
};

std::string checkFolder();  // a folder of the content, unless the setting "debug.check_folder" names another
Array<String> checkFileNames();
std::string checkFilePath(const String& name);
std::optional<Array<Entry>> readCheckFile(const String& name);  // lines with fewer than four fields are left out
std::string hyphenationLogFolder();

// While such an object lives, texts are broken into lines and drawn as in this language.
class LanguageScope {
public:
    explicit LanguageScope(Language language);
    ~LanguageScope();
};

}  // namespace Palvo::Checkers
