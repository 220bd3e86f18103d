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

struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

[[noreturn]] void fail(const wire::Field& field, const char* what) { throw Mistake(std::string(field.name) + what); }

class Row {
public:
    explicit Row(std::string_view line) : mReader(line) {}

    void Read(const wire::Field& field, wire::Record& record) {
        ReadValue(field, field.depth, field.in(record), mReader.GetToken());
    }
    bool AtEnd() { return mReader.GetToken().type == Type::End; }

private:
    void ReadValue(const wire::Field& field, int depth, void* at, const Token& token) {
        bool isList = depth > 0 || field.kind == wire::Kind::Record;
        if (isList != (token.type == Type::ArrayBegin)) fail(field, isList ? " needs [ ]" : " is no list");
        if (depth) ReadList(field, depth, *static_cast<wire::List*>(at));
        else if (isList) ReadRecord(field, *static_cast<RefBase*>(at));
        else ReadScalar(field, at, token);
    }

    void ReadList(const wire::Field& field, int depth, wire::List& list) {
        list.begin(field, depth);
        for (Token token = mReader.GetToken(); token.type != Type::ArrayEnd; token = mReader.GetToken())
            ReadValue(field, depth - 1, list.add(field, depth), token);
    }

    void ReadRecord(const wire::Field& field, RefBase& ref) {
        Ref<wire::Record> record = field.record->make();
        ref = record;
        Token token = mReader.GetToken();
        field.record->each([&](const wire::Field& inner) {
            if (token.type == Type::ArrayEnd) return;
            ReadValue(inner, inner.depth, inner.in(*record), token);
            token = mReader.GetToken();
        });
        if (token.type != Type::ArrayEnd) throw Mistake(std::string(field.record->name) + " has fewer fields");
    }

    void ReadScalar(const wire::Field& field, void* at, const Token& token) {
        bool isText = field.kind == wire::Kind::Text;
        bool isNumber = token.type == Type::Integer || token.type == Type::Floating;
        if (isText ? token.type != Type::String : !isNumber) fail(field, isText ? " needs a text" : " needs a number");
        wire::set(field.kind, at, token);
    }

    Json::Reader mReader;
};

// One table: the list that it fills and its columns.
struct Table {
    const wire::Field* list = nullptr;
    wire::List* rows = nullptr;
    std::vector<const wire::Field*> columns;

    Table() = default;
    Table(const String& name, const String& fields, const std::vector<wire::Record*>& records) {
        for (wire::Record* record : records) {
            list = record->GetTable().find(name);
            if (!list) continue;
            rows = static_cast<wire::List*>(list->in(*record));
            break;
        }
        if (!list || list->depth != 1 || !list->record) throw Mistake("there is no table " + std::string(name));
        if (rows->isNone()) rows->begin(*list, 1);
        for (auto& field : fields.trim().split(" "))
            if (!field.empty()) columns.push_back(list->record->find(field));
        for (auto* column : columns)
            if (!column) throw Mistake(std::string(name) + " has no such field");
    }

    void Add(std::string_view line) {
        if (!list) throw Mistake("this row belongs to no table");
        Ref<wire::Record> record = list->record->make();
        Row row(line);
        for (auto* column : columns) row.Read(*column, *record);
        if (!row.AtEnd()) throw Mistake("this row is too long");
        *static_cast<RefBase*>(rows->add(*list, 1)) = record;
    }
};

std::vector<std::string>& allTables() {
    static std::vector<std::string> paths;
    return paths;
}

}  // namespace

std::string tablePath(const std::string& name) {
    // The content lies in the build folder, which stands beside sandbox/.
    std::filesystem::path build = std::filesystem::path(files::contentFolder()).parent_path();
    return allTables().emplace_back(build.parent_path() / "sandbox" / name);
}

void checkTables() {
    for (auto& path : allTables())
        if (!files::exists(path) || std::filesystem::is_empty(path)) throw DamagedTable(path + " is missing or empty");
}

void readRows(const std::string& path, const std::vector<wire::Record*>& records) {
    auto text = files::read(path);
    if (!text) throw DamagedTable("cannot read " + path);

    Table table;
    int number = 0;
    bool hasRows = false;
    for (auto& line : String(*text).split("\n")) {
        ++number;
        if (line.trim().empty() || line.startsWith("#")) continue;

        try {
            int colon = line.indexOf(":");
            if (line.startsWith(" ")) table.Add(line);
            else table = Table(line.substr(0, colon), line.substr(colon + 1), records);
            hasRows |= line.startsWith(" ");
        } catch (const std::runtime_error& mistake) {
            throw DamagedTable(path + ":" + Format::number(int64_t(number)) + ": " + mistake.what());
        }
    }

    if (!hasRows) throw DamagedTable(path + " has no rows");
}

}  // namespace sandbox
