#include "common/Record.h"

#include "common/RecordValue.h"
#include "engine/Format.h"
#include "engine/Log.h"

#include <cmath>

namespace wire {

static const Field* findFrom(const Field* field, std::string_view key) {
    for (; !field->name.empty(); ++field)
        if (field->name == key) return field;
    return nullptr;
}

const Field* Table::find(std::string_view key) const {
    for (const Table* table = this; table; table = table->base)
        if (const Field* field = findFrom(table->fields, key)) return field;
    return nullptr;
}

const Field* Table::find(std::string_view key, const Field* next) const {
    const Field* field = findFrom(next, key);
    return field ? field : find(key);
}

// ---- Values: what RecordValue.h declares

// How the elements of an array are copied, moved and ended. With a `depth` above 1 they are arrays as well, otherwise they are
// values of the field.
static const engine::Elements* elementsOf(const Field& field, int depth) {
    if (depth > 1) return &engine::kArrays;
    switch (field.kind) {
        case Kind::Bool:
        case Kind::Byte:
        case Kind::SByte: return &engine::kPlain1;
        case Kind::Short: return engine::elementsOf<int16_t>();  // there is no kPlain2
        case Kind::Int:
        case Kind::Float: return &engine::kPlain4;
        case Kind::Text: return &engine::kStrings;
        case Kind::Record: return &engine::kRefs;
        default: return &engine::kPlain8;
    }
}

void List::begin(const Field& field, int depth) {
    constexpr int kFirstRoom = 4;  // elements
    *this = List();                // lets go of the array that it had, which make() would forget
    make(elementsOf(field, depth), kFirstRoom);
}

void* List::add(const Field& field, int depth) {
    const engine::Elements* elements = elementsOf(field, depth);
    void* added = open(elements, size(), 1);       // room for one more at the end
    return std::memset(added, 0, elements->size);  // 0, or none
}

void List::unshare() {
    List copy;
    copy.copyFrom(*this);
    *this = copy;
}

bool isReal(Kind kind) { return kind == Kind::Float || kind == Kind::Double || kind == Kind::Sec || kind == Kind::Msec; }

void set(Kind kind, void* at, int64_t number) {
    switch (kind) {
        case Kind::Bool: *static_cast<bool*>(at) = number != 0; break;
        case Kind::Byte:
        case Kind::SByte: *static_cast<int8_t*>(at) = int8_t(number); break;  // the same bits for both
        case Kind::Short: *static_cast<int16_t*>(at) = int16_t(number); break;
        case Kind::Int: *static_cast<int32_t*>(at) = int32_t(number); break;
        case Kind::Long: *static_cast<int64_t*>(at) = number; break;
        default: set(kind, at, double(number));
    }
}

void set(Kind kind, void* at, double number) {
    if (kind == Kind::Float) *static_cast<float*>(at) = float(number);
    else *static_cast<double*>(at) = kind == Kind::Msec ? number / 1000 : number;
}

void set(Kind kind, void* at, const RORUR::Common::Json::Token& token) {
    if (kind == Kind::Text) *static_cast<String*>(at) = token.GetString();
    else if (kind == Kind::Bool) *static_cast<bool*>(at) = token.GetBool();
    else if (isReal(kind)) set(kind, at, token.GetDouble());
    else set(kind, at, token.GetLong());
}

int64_t longOf(Kind kind, const void* at) {
    switch (kind) {
        case Kind::Bool: return *static_cast<const bool*>(at);
        case Kind::Byte: return *static_cast<const uint8_t*>(at);
        case Kind::SByte: return *static_cast<const int8_t*>(at);
        case Kind::Short: return *static_cast<const int16_t*>(at);
        case Kind::Int: return *static_cast<const int32_t*>(at);
        case Kind::Long: return *static_cast<const int64_t*>(at);
        // A Double or a time. Nobody asks this of a Float, which would be misread here.
        default: return std::llround(*static_cast<const double*>(at) * (kind == Kind::Msec ? 1000 : 1));
    }
}

template <class T>
static std::string textOfReal(T number) {
    if (!std::isfinite(number)) return "0";
    std::string text = Format::number(number);
    size_t exponent = text.find('e');
    bool needsPoint = exponent != text.npos && text.find('.') == text.npos;  // readers take "1e9" for no number
    if (needsPoint) text.insert(exponent, ".0");
    return text;
}

std::string textOf(Kind kind, const void* at) {
    if (kind == Kind::Float) return textOfReal(*static_cast<const float*>(at));
    if (kind == Kind::Double) return textOfReal(*static_cast<const double*>(at));
    return Format::number(longOf(kind, at));
}

// A number is never none.
bool isNone(const Field& field, int depth, const void* at) {
    if (depth > 0) return static_cast<const List*>(at)->isNone();
    if (field.kind == Kind::Text) return static_cast<const String*>(at)->isNone();
    return field.kind == Kind::Record && !*static_cast<const RefBase*>(at);
}

// ---- Copies

static void shareValue(const Field& field, const void* from, void* to) {
    if (field.depth) *static_cast<engine::ArrayBase*>(to) = *static_cast<const engine::ArrayBase*>(from);
    else if (field.kind == Kind::Record) *static_cast<RefBase*>(to) = *static_cast<const RefBase*>(from);
    else if (field.kind == Kind::Text) *static_cast<String*>(to) = *static_cast<const String*>(from);
    else std::memcpy(to, from, elementsOf(field, field.depth)->size);
}

// Copies the lists and records that a value still shares with another.
static void unshare(const Field& field, int depth, void* at) {
    if (depth) {
        List& list = *static_cast<List*>(at);
        list.unshare();
        if (depth > 1 || field.kind == Kind::Record)
            for (int i = 0; i < list.size(); ++i) unshare(field, depth - 1, list.at(i));
    } else if (field.kind == Kind::Record) {
        RefBase& record = *static_cast<RefBase*>(at);
        if (record) record = copied(*static_cast<Record*>(record.object()), kDeep);
    }
}

Ref<Record> copied(const Record& record, bool deep) {
    Ref<Record> copy = record.GetTable().make();
    record.GetTable().each([&](const Field& field) {
        shareValue(field, field.in(record), field.in(*copy));
        if (deep) unshare(field, field.depth, field.in(*copy));
    });
    return copy;
}

static void removeNullRows(const Field& field, int depth, void* value) {
    if (depth > 1) {
        for (auto& inner : *static_cast<Array<Array<Ref<Record>>>*>(value)) removeNullRows(field, depth - 1, &inner);
    } else if (depth == 1) {
        auto& rows = *static_cast<Array<Ref<Record>>*>(value);
        for (int i = rows.size(); i--;) {  // from the end, since rows are taken out
            if (rows[i]) removeNullRows(*rows[i]);
            else if (!field.gaps) rows.removeAt(i);
        }
    } else if (auto& record = *static_cast<Ref<Record>*>(value)) {
        removeNullRows(*record);
    }
}

void removeNullRows(Record& record) {
    record.GetTable().each([&](const Field& field) {
        if (field.record) removeNullRows(field, field.depth, field.in(record));
    });
}

}  // namespace wire

static bool isSameType(const wire::Field& a, const wire::Field& b) {
    return a.kind == b.kind && a.depth == b.depth && a.record == b.record;
}

// Whether there is more than the 0, the empty text or the none with which each field begins.
static bool holdsValue(const wire::Field& field, const void* at) {
    if (field.depth) return static_cast<const wire::List*>(at)->size() > 0;
    if (field.kind == wire::Kind::Record) return bool(*static_cast<const RefBase*>(at));
    if (field.kind == wire::Kind::Text) return !static_cast<const String*>(at)->empty();
    return wire::textOf(field.kind, at) != "0";
}

void copySameFields(const wire::Record& from, wire::Record& to) {
    to.GetTable().each([&](const wire::Field& field) {
        const wire::Field* source = from.GetTable().find(field.name);
        if (!source) return;
        if (isSameType(*source, field)) return wire::shareValue(field, source->in(from), field.in(to));

        // `to` may have a second field of that name, which takes the value: some replies use one name for two things.
        bool isTaken = false;
        to.GetTable().each([&](auto& other) { isTaken |= other.name == field.name && isSameType(*source, other); });
        if (!isTaken && holdsValue(*source, source->in(from)))
            logError(field.name, " of ", from.GetTable().name, " has another type in ", to.GetTable().name, ", so it is lost");
    });
}
