/*
 * Flattens a record into pairs of field name and text, and stores one such pair back. Both
 * directions go through the record's table, so they need no knowledge of its class. A list of
 * three elements gives three pairs with the same name, and storing them one by one appends three
 * elements.
 */
#include "common/RecordForm.h"

#include "common/RecordValue.h"
#include "engine/Format.h"

namespace wire {

static std::string dataOf(Kind kind, const void* at) {
    if (kind == Kind::Text) return std::string(*static_cast<const String*>(at));
    constexpr const char* kSevenDigits = "G7";
    if (kind == Kind::Float) return Format::Argument(*static_cast<const float*>(at)).as(kSevenDigits);
    return textOf(kind, at);
}

void eachFormField(const Record& record, const std::function<void(std::string_view, std::string_view)>& f, const Table* as) {
    const Table& own = record.GetTable();
    const Table& sent = as ? *as : own;
    sent.each([&](const Field& listed) {
        const Field& field = as ? *own.find(listed.name) : listed;
        const void* at = field.in(record);
        if (!field.depth) return f(field.name, dataOf(field.kind, at));

        const List& list = *static_cast<const List*>(at);
        for (int i = 0; i < list.size(); ++i) f(field.name, dataOf(field.kind, list.at(i)));
    });
}

void setFormField(Record& record, std::string_view name, std::string_view data) {
    const Field* field = record.GetTable().find(name);
    // One flat text can't carry a record or a list of lists, so such fields are passed over like
    // unknown names.
    if (!field || field->kind == Kind::Record || field->depth > 1) return;
    void* at = field->in(record);
    if (field->depth) at = static_cast<List*>(at)->add(*field, field->depth);
    // Posing as a JSON string lets set() convert the text to the kind of the field.
    RORUR::Common::Json::Token token{RORUR::Common::Json::Token::Type::String};
    token.stringValue = data;
    set(field->kind, at, token);
}

}  // namespace wire
