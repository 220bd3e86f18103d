#include "common/RecordJson.h"

#include "common/JsonWriter.h"
#include "common/RecordValue.h"

namespace wire {
namespace {

using namespace RORUR::Common;
using Json::Token;
using Type = Token::Type;

constexpr int kMostOpenRecords = 64;

class JsonRecordReader {
public:
    explicit JsonRecordReader(std::string_view text) : mReader(text) {}

    // Reads to behind the closing brace; the opening one may have been read already.
    void ReadRecord(Record& record) {
        ++mOpenRecords;
        if (mOpenRecords > kMostOpenRecords) throw Json::TypeMismatch();
        const Table& table = record.GetTable();
        const Field* next = table.fields;  // where the search for a key begins, since most keys come in the order of the table

        for (;;) {
            Token key = Take();
            if (key.type == Type::ObjectEnd) break;
            if (key.type == Type::ObjectBegin) continue;
            if (key.type != Type::String) throw Json::TypeMismatch();

            const Field* field = table.find(key.stringValue, next);
            bool isInJson = field && !field->binary;  // `binary` marks what comes in binary replies only
            if (isInJson) {
                ReadValue(*field, field->depth, field->in(record), Take());
                next = field + 1;
            } else {
                mReader.SkipValue();
            }
        }

        --mOpenRecords;
    }

private:
    // The next token. Throws when there is none.
    Token Take() {
        Token token = mReader.GetToken();
        bool isDamagedNumber = token.type == Type::Invalid && !token.stringValue.empty();  // counts as 0
        if (token.type == Type::End || (token.type == Type::Invalid && !isDamagedNumber)) throw Json::TypeMismatch();
        return token;
    }

    // `depth`: how many lists lie one within the other at this place; 0 for a single value.
    void ReadValue(const Field& field, int depth, void* at, const Token& token) {
        if (depth) ReadList(field, depth, *static_cast<List*>(at), token);
        else if (field.kind == Kind::Record) ReadRef(field, *static_cast<RefBase*>(at), token);
        else set(field.kind, at, token);
    }

    // A value of another kind leaves the field as it is.
    void ReadRef(const Field& field, RefBase& ref, const Token& token) {
        if (token.type != Type::ObjectBegin) return mReader.SkipValue(token);
        Ref<Record> record = field.record->make();
        ref = record;
        ReadRecord(*record);
    }

    void ReadList(const Field& field, int depth, List& list, const Token& token) {
        if (token.type != Type::ArrayBegin) return mReader.SkipValue(token);
        list.begin(field, depth);
        for (;;) {
            Token element = Take();
            if (element.type == Type::ArrayEnd) return;
            // In a list of lists, anything else is left out, and not read as an empty list.
            if (depth > 1 && element.type != Type::ArrayBegin) mReader.SkipValue(element);
            else ReadValue(field, depth - 1, list.add(field, depth), element);
        }
    }

    Json::Reader mReader;
    int mOpenRecords = 0;  // each lies within the one before
};

class JsonRecordWriter {
public:
    std::string text;

    void WriteRecord(const Record& record) {
        text += '{';
        record.GetTable().each([&](const Field& field) {
            const void* at = field.in(record);
            if (field.binary || isNone(field, field.depth, at)) return;
            if (text.back() != '{') text += ',';
            Json::WriteString(text, field.name);
            text += ':';
            WriteValue(field, field.depth, at);
        });
        text += '}';
    }

private:
    // Within a list, a text that is none is written as "", since null would be read as the text "null". An inner list that is none is
    // written as [], since null would be left out.
    void WriteValue(const Field& field, int depth, const void* at) {
        if (depth) WriteList(field, depth, *static_cast<const List*>(at));
        else if (field.kind == Kind::Text) Json::WriteString(text, *static_cast<const String*>(at));
        else if (field.kind != Kind::Record) text += textOf(field.kind, at);
        else if (auto* record = static_cast<const RefBase*>(at)->object()) WriteRecord(*static_cast<const Record*>(record));
        else text += "null";
    }

    void WriteList(const Field& field, int depth, const List& list) {
        text += '[';
        for (int i = 0; i < list.size(); ++i) {
            if (i) text += ',';
            WriteValue(field, depth - 1, list.at(i));
        }
        text += ']';
    }
};

}  // namespace

void readJson(std::string_view text, Record& record) { JsonRecordReader(text).ReadRecord(record); }

std::string toJson(const Record& record) {
    JsonRecordWriter writer;
    writer.WriteRecord(record);
    return std::move(writer.text);
}

}  // namespace wire
