#include "sandbox/content/Names.h"

#include "engine/Array.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "sandbox/server/rules/Squad.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace content {
namespace {

constexpr const char* kMaster = "sandbox/master/";

Array<String> linesOf(const std::string& path) {
    auto text = files::read(path);
    if (!text) throw std::runtime_error("cannot read " + path);
    return String(*text).split("\n");
}

Array<String> masterLines() {
    Array<String> lines(0);
    for (auto& name : files::list(kMaster))
        if (name.endsWith(".rows")) lines.addAll(linesOf(kMaster + std::string(name)));
    return lines;
}

// The numbers and texts of a row such as "  1 "Japan" 3". The parts of a list count as cells, too.
Array<String> cellsOf(const String& line) {
    Array<String> cells(0);
    for (int at = 0; at < line.size();) {
        if (line.view()[size_t(at)] == ' ') {
            ++at;
            continue;
        }
        bool isQuoted = line.view()[size_t(at)] == '"';
        int begin = isQuoted ? at + 1 : at;
        int end = line.indexOf(isQuoted ? "\"" : " ", at + 1);
        if (end < 0) end = line.size();
        cells.add(line.substr(begin, end - begin));
        at = end + 1;
    }
    return cells;
}

// For each row of a table, its first cell (the id) and the cell in this column.
std::vector<std::pair<int, String>> columnOf(std::string_view table, std::string_view column) {
    // A table begins with a line that names its columns, "Country: id country …"; its rows are indented.
    static const Array<String> lines = masterLines();

    std::vector<std::pair<int, String>> values;
    int place = -1;  // of the column; -1 within any other table
    for (auto& line : lines) {
        bool isRow = line.startsWith(" ");
        if (!isRow) {
            bool isTable = line.startsWith(std::string(table) + ":");
            place = isTable ? line.substr(int(table.size()) + 1).trim().split(" ").indexOf(column) : -1;
        } else if (place >= 0) {
            Array<String> cells = cellsOf(line);
            values.emplace_back(int(Format::toWhole(cells[0]).value_or(0)), cells.get(place));
        }
    }

    if (values.empty()) throw std::runtime_error("the master data have no " + std::string(table) + "." + std::string(column));
    return values;
}

// "1..5", the column of a table, or players who can become coaches.
std::vector<int> valuesOf(const String& what) {
    std::vector<int> values;

    if (int dots = what.indexOf(".."); dots > 0) {
        int first = int(*Format::toWhole(what.substr(0, dots)));
        int last = int(*Format::toWhole(what.substr(dots + 2)));
        for (int i = first; i <= last; ++i) values.push_back(i);
        return values;
    }

    if (what == "FormerPlayers") {
        constexpr int kEnd = sandbox::kFirstCatalogueId + sandbox::kCatalogueSize;  // after the last player
        for (int id = sandbox::kFirstPlayerId; id < kEnd; ++id)
            if (sandbox::canBecomeCoach(id)) values.push_back(id);
        return values;
    }

    int dot = what.indexOf(".");
    for (auto& [id, value] : columnOf(what.substr(0, dot), what.substr(dot + 1)))
        values.push_back(int(Format::toWhole(value).value_or(0)));
    return values;
}

// Adds a name for each value of the braces in `pattern`: "{1..5:4}" are the numbers 1 to 5 with four digits.
void expand(const String& pattern, std::set<std::string>& names) {
    int open = pattern.indexOf("{");
    int close = pattern.indexOf("}");
    if (open < 0) {
        names.insert(std::string(pattern));
        return;
    }
    Array<String> parts = pattern.substr(open + 1, close - open - 1).split(":");
    std::string form = parts.size() > 1 ? "D" + std::string(parts[1]) : "D";
    for (int value : valuesOf(parts[0]))
        names.insert(
            std::string(pattern.substr(0, open)) + Format::Argument(value).as(form) + std::string(pattern.substr(close + 1)));
}

}  // namespace

std::vector<std::string> readNames(const std::string& path) {
    std::set<std::string> names;
    for (auto& line : linesOf(path))
        if (!line.trim().empty() && !line.startsWith("#")) expand(line.trim(), names);
    for (auto& line : masterLines())
        if (line.startsWith(" "))
            for (auto& cell : cellsOf(line))
                if (cell.endsWith(".png")) names.insert(std::string(cell));
    return {names.begin(), names.end()};
}

std::string masterText(std::string_view table, std::string_view column, int id) {
    for (auto& [key, value] : columnOf(table, column))
        if (key == id) return std::string(value);
    return "";
}

}  // namespace content
