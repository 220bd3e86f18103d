/*
 * Turns text tables into records, led by the field descriptions that each record class carries.
 * readRows() goes through a file line by line: a heading makes a new Table, which finds its list
 * and columns, and an indented line goes to Table::add(), where a Row reads one value for each
 * column. Whatever doesn't fit throws a Mistake, to which readRows() adds the place. Paths are
 * collected by tablePath(), so checkTables() knows only those asked for before it runs.
 */
#include "sandbox/master/Rows.h"

#include "common/RecordValue.h"
#include "engine/Files.h"
#include "engine/Format.h"

#include <filesystem>
#include <stdexcept>

namespace sandbox {
namespace {

using namespace RORUR::Common;
using Json::Token;
using Type = Token::Type;

// What is wrong in a line. readRows() adds where that is, and makes it a DamagedTable.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

[[noreturn]] void fail(const wire::Field& field, const char* what) { throw Mistake(std::string(field.name) + what); }

// Reads the values of one line, from left to right.
class Row {
public:
    explicit Row(std::string_view line) : mReader(line) {}

    // Must be called in the order of the columns, since each call takes the next tokens of the
    // line. A missing value meets the end of the line here and fails.
    void read(const wire::Field& field, wire::Record& record) {
        readValue(field, field.depth, field.in(record), mReader.GetToken());
    }
    void finish() {
        if (mReader.GetToken().type != Type::End) throw Mistake("this row is too long");
    }

private:
    // Calls itself through readList() and readRecord(). For a list of records such as [[10002 3]
    // [10001 2]], it sees the outer bracket with depth 1, each inner one with depth 0, and then
    // every number as a scalar.
    void readValue(const wire::Field& field, int depth, void* at, const Token& token) {
        bool needsBrackets = depth > 0 || field.kind == wire::Kind::Record;
        bool hasBrackets = token.type == Type::ArrayBegin;
        if (needsBrackets && !hasBrackets) fail(field, " needs [ ]");
        if (hasBrackets && !needsBrackets) fail(field, " is no list");

        if (depth > 0) readList(field, depth, *static_cast<wire::List*>(at));
        else if (field.kind == wire::Kind::Record) readRecord(field, *static_cast<RefBase*>(at));
        else readScalar(field, at, token);
    }

    void readList(const wire::Field& field, int depth, wire::List& list) {
        list.begin(field, depth);
        // If the closing bracket is missing, the end of the line goes to readValue(), which
        // throws, so this loop ends.
        for (Token token = mReader.GetToken(); token.type != Type::ArrayEnd; token = mReader.GetToken())
            readValue(field, depth - 1, list.add(field, depth), token);
    }

    void readRecord(const wire::Field& field, RefBase& ref) {
        Ref<wire::Record> record = field.record->make();
        ref = record;

        // The last fields may be missing: they keep their defaults.
        Token token = mReader.GetToken();
        // each() goes on to the last field, so the fields after the closing bracket are skipped
        // one by one. With [10002 3] and three fields, the third keeps its default; with only two
        // fields, a third value is still in `token` afterwards and is refused.
        field.record->each([&](const wire::Field& inner) {
            if (token.type == Type::ArrayEnd) return;
            readValue(inner, inner.depth, inner.in(*record), token);
            token = mReader.GetToken();
        });
        if (token.type != Type::ArrayEnd) throw Mistake(std::string(field.record->name) + " has fewer fields");
    }

    void readScalar(const wire::Field& field, void* at, const Token& token) {
        bool needsText = field.kind == wire::Kind::Text;
        bool isNumber = token.type == Type::Integer || token.type == Type::Floating;
        if (needsText && token.type != Type::String) fail(field, " needs a text");
        if (!needsText && !isNumber) fail(field, " needs a number");
        wire::set(field.kind, at, token);
    }

    Json::Reader mReader;
};

// One table: the list that it fills and its columns.
struct Table {
    static constexpr int kListDepth = 1;  // a list of records, and no list of lists
    const wire::Field* list = nullptr;
    wire::List* rows = nullptr;
    std::vector<const wire::Field*> columns;

    Table() = default;
    Table(const String& name, const String& fields, const std::vector<wire::Record*>& records) {
        for (wire::Record* record : records) {
            // Null again for each record without such a list, so after the loop null means that
            // none has it.
            list = record->GetTable().find(name);
            if (!list) continue;
            rows = static_cast<wire::List*>(list->in(*record));
            break;
        }
        if (!list || list->depth != kListDepth || !list->record) throw Mistake("there is no table " + std::string(name));
        if (rows->isNone()) rows->begin(*list, kListDepth);  // else another table has begun the list

        // Several spaces between two names give empty parts, which are no columns.
        for (auto& field : fields.trim().split(" "))
            if (!field.empty()) columns.push_back(list->record->find(field));
        for (auto* column : columns)
            if (!column) throw Mistake(std::string(name) + " has no such field");
    }

    // The record joins the list only after its whole line has been read, so a mistake leaves no
    // half-filled row behind.
    void add(std::string_view line) {
        if (!list) throw Mistake("this row belongs to no table");
        Ref<wire::Record> record = list->record->make();
        Row row(line);
        for (auto* column : columns) row.read(*column, *record);
        row.finish();

        void* place = rows->add(*list, kListDepth);
        *static_cast<RefBase*>(place) = record;
    }
};

// Every path that tablePath() has returned.
std::vector<std::string>& allTables() {
    // Made at the first call, because constants in other files may call tablePath() before this
    // file's own are set up.
    static std::vector<std::string> paths;
    return paths;
}

}  // namespace

std::string tablePath(const std::string& name) {
    // The content lies in the build folder, which stands beside sandbox/.
    std::filesystem::path build = std::filesystem::path(files::contentFolder()).parent_path();
    // With the content in /a/build/content, "master/items.rows" becomes
    // /a/sandbox/master/items.rows.
    return allTables().emplace_back(build.parent_path() / "sandbox" / name);
}

void checkTables() {
    for (auto& path : allTables())
        if (!files::exists(path) || std::filesystem::is_empty(path)) throw DamagedTable(path + " is missing or empty");
}

// Rows read before a mistake stay in the records, so a caller shouldn't go on with them after an
// exception.
void readRows(const std::string& path, const std::vector<wire::Record*>& records) {
    auto text = files::read(path);
    if (!text) throw DamagedTable("cannot read " + path);

    Table table;
    int number = 0;
    bool hasRows = false;
    for (auto& line : String(*text).split("\n")) {
        // Counts skipped lines too, so that the number in a message is the line's place in the
        // file.
        ++number;
        if (line.trim().empty() || line.startsWith("#")) continue;

        try {
            int colon = line.indexOf(":");  // without one, the whole line counts as a name, and there is no such table
            // Only a space makes a row: a line that is indented with a tab is taken for a heading.
            bool isRow = line.startsWith(" ");
            if (isRow) table.add(line);
            else table = Table(line.substr(0, colon), line.substr(colon + 1), records);
            hasRows |= isRow;
        } catch (const std::runtime_error& mistake) {
            throw DamagedTable(path + ":" + Format::number(int64_t(number)) + ": " + mistake.what());
        }
    }

    // One table without rows is allowed, as long as another in the file has some.
    if (!hasRows) throw DamagedTable(path + " has no rows");
}

}  // namespace sandbox
