#pragma once

#include "common/Record.h"

namespace sandbox {

// The languages, as clients number them. 2 is one that the game doesn't have.
inline constexpr int kJapanese = 0, kEnglish = 1, kChinese = 3;

// The server is written in Japanese; translations.tsv has what it says in English and Chinese.
String translated(const String& text, int language);

// Marks what a user has typed, before it is stored: wherever it turns up in a reply, it goes out untranslated.
String verbatim(const String& text);

// A copy of the record in which all texts are translated, also those of the records in it. The record itself stays as it is.
Ref<wire::Record> translated(const wire::Record& record, int language);

}  // namespace sandbox
