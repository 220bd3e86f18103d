// Text tables: texts/*.tsv have lines of key, Japanese, English, Traditional Chinese. Of each table,
// the client reads an object for every language.
#include "common/JsonWriter.h"
#include "common/TextTables.h"
#include "engine/Array.h"
#include "engine/Files.h"
#include "sandbox/content/Content.h"

#include <map>

namespace content {
namespace {

constexpr const char* kSources = "sandbox/content/texts/";
constexpr const char* kSkits = "sandbox/content/skits/";
constexpr const char* kLanguages[] = {"Ja", "En", "ZhTw"};

// A file that is named after no table belongs to the first one.
std::string tableOf(const String& file) {
    std::string name(file.substr(0, file.lastIndexOf(".")));
    bool known = std::find(std::begin(kTextTables), std::end(kTextTables), name) != std::end(kTextTables);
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

Array<String> linesOf(const std::string& path) { return String(files::read(path).value_or("")).split("\n"); }

// A key and its three texts, as the checker reads them: in quotes, with commas between them.
std::string checkLine(const Array<String>& cells) {
    String line = String::join("\",\"", cells.map([](auto& cell) { return cell.replace("\"", "").replace("\\n", "<BR>"); }));
    return "\"" + std::string(line) + "\"\n";
}

}  // namespace

// All texts in files that the developers' text checker reads, each line with a text in all languages.
void makeCheckFiles(const std::string& folder) {
    constexpr int kSkitParts = 5;  // the text checker pages through the skits in parts
    std::string client, server, skits, skitParts[kSkitParts];
    for (auto& file : files::list(kSources))
        for (auto& line : linesOf(kSources + std::string(file)))
            if (Array<String> cells = line.split("\t"); cells.size() == 4) client += checkLine(cells);

    // The server's texts have no keys: the Japanese one stands in for it.
    for (auto& line : linesOf("sandbox/server/translations.tsv"))
        if (Array<String> cells = line.split("\t"); cells.size() == 3)
            server += checkLine({cells[0], cells[0], cells[1], cells[2]});

    Array<String> skitFiles = files::list(kSkits).where([](auto& file) { return file.endsWith(".rows"); });
    for (int i = 0; i < skitFiles.size(); ++i) {
        std::string skit;
        for (auto& line : linesOf(kSkits + std::string(skitFiles[i])))  // an id, and three texts in quotes: seven pieces
            if (Array<String> cells = line.split("\""); cells.size() == 7)
                skit += checkLine({skitFiles[i].replace(".rows", "_") + cells[0].trim(), cells[1], cells[3], cells[5]});
        skits += skit;
        int part = i * kSkitParts / skitFiles.size();  // each part gets equally many files
        skitParts[part] += skit;
    }

    files::write(folder + "/client_check.txt", client);
    files::write(folder + "/message_check.txt", server);
    files::write(folder + "/message_SKIT_check.txt", skits);
    for (int i = 0; i < kSkitParts; ++i)
        files::write(folder + "/message_SKIT_check_" + std::to_string(i + 1) + ".txt", skitParts[i]);
}

void makeTexts(const std::string& folder) {
    std::map<std::string, Array<Array<String>>> tables;
    for (auto& file : files::list(kSources))
        for (auto& line : linesOf(kSources + std::string(file)))
            if (Array<String> cells = line.split("\t"); cells.size() == 4) tables[tableOf(file)].add(cells);
    for (int language = 0; language < 3; ++language)
        for (const char* table : kTextTables)
            files::write(folder + "/" + kLanguages[language] + "/" + table + ".json", objectOf(tables[table], language + 1));
}

}  // namespace content
