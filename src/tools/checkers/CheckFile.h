// Files that have each text in all three languages: a line of "key","Japanese","English","Chinese" for each.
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

// Sets texts as this language does, until it ends.
class LanguageScope {
public:
    explicit LanguageScope(Language language);
    ~LanguageScope();
};

}  // namespace Palvo::Checkers
