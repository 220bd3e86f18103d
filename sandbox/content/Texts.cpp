// Text tables: texts/*.tsv have lines of key, Japanese, English, Traditional Chinese; the client reads one object a language.
#include "common/JsonWriter.h"
#include "common/TextTables.h"
#include "engine/Array.h"
#include "engine/Files.h"
#include "sandbox/content/Content.h"

#include <map>

namespace content {
namespace {

constexpr const char* kSources = "sandbox/content/texts/";
constexpr const char* kLanguages[] = {"Ja", "En", "ZhTw"};

// A file that is named after no table belongs to the first one.
std::string tableOf(const String& file) {
    std::string name(file.substr(0, file.lastIndexOf(".")));
    bool known = std::find_if(std::begin(kTextTables), std::end(kTextTables), [&](auto table) { return table == name; }) !=
                 std::end(kTextTables);
    return known ? name : kTextTables[0];
}

std::string objectOf(const Array<Array<String>>& rows, int column) {
    std::string json = "{";
    for (auto& cells : rows) {
        json += json.size() > 1 ? ",\n" : "\n";
        RORUR::Common::Json::WriteString(json, cells[0]);
        json += ":";
        RORUR::Common::Json::WriteString(json, cells[column].replace("\\n", "\n"));
    }
    return json + "\n}\n";
}

}  // namespace

void makeTexts(const std::string& folder) {
    std::map<std::string, Array<Array<String>>> tables;
    for (auto& file : files::list(kSources))
        for (auto& line : String(files::read(kSources + std::string(file)).value_or("")).split("\n"))
            if (Array<String> cells = line.split("\t"); cells.size() == 4) tables[tableOf(file)].add(cells);
    for (int language = 0; language < 3; ++language)
        for (const char* table : kTextTables)
            files::write(folder + "/" + kLanguages[language] + "/" + table + ".json", objectOf(tables[table], language + 1));
}

}  // namespace content
