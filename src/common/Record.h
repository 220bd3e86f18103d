#pragma once

#include "engine/Array.h"

#include <string_view>

namespace RORUR::Http {
struct Call;
}

// Everything that goes over the wire is a Record. Its class is made from a table in src/api; the same table tells the
// one reader, writer and clone what stands where in it.
namespace wire {

class Record;
struct Table;

// Sec and Msec are times, which a record has in seconds. On the wire, Msec counts milliseconds.
enum class Kind : uint8_t { Bool, Byte, SByte, Short, Int, Long, Float, Double, Text, Sec, Msec, Record };

// One field of a record: its name on the wire, and what stands where in the object.
struct Field {
    std::string_view name;
    uint16_t offset = 0;
    Kind kind = Kind::Int;
    uint8_t depth = 0;              // how many arrays stand around the value
    const Table* record = nullptr;  // the class of the record, or of the list's records
    bool binary = false;            // comes in binary replies only
    bool gaps = false;              // a list whose rows are found by position, so null rows stay

    // Where the field's value stands in this record.
    void* in(Record& record) const { return reinterpret_cast<char*>(&record) + offset; }
    const void* in(const Record& record) const { return reinterpret_cast<const char*>(&record) + offset; }
};

// All fields of a class of records.
struct Table {
    std::string_view name;
    const Table* base;
    const Field* fields;  // the fields that its base lacks; the last one has no name
    Record* (*make)();
    const RORUR::Http::Call* call = nullptr;  // set for a request

    const Field* find(std::string_view name) const;
    // Begins to search at `next`, which is faster since keys mostly come in the order of the table.
    const Field* find(std::string_view name, const Field* next) const;
    // Calls f for each field, those of the base first.
    template <class F>
    void each(F&& f) const {
        if (base) base->each(f);
        for (const Field* field = fields; !field->name.empty(); ++field) f(*field);
    }
};

extern const Table* const kTables[];  // all tables; the last one is nullptr

class Record : public Object {
public:
    virtual const Table& GetTable() const = 0;
};

constexpr bool kDeep = true, kShallow = false;  // with or without the lists and records in it
Ref<Record> copied(const Record& record, bool deep);
// Takes the null rows out of every list of records in it, at any depth, except lists marked `gaps`.
void removeNullRows(Record& record);

}  // namespace wire

// Copies all that the record holds.
template <class T>
Ref<T> clone(const Ref<T>& record) {
    return record ? Ref<T>(static_cast<T*>(wire::copied(*record, wire::kDeep).get())) : nullptr;
}
// Copies the fields and keeps the lists and records that they refer to.
template <class T>
Ref<T> shallowCopy(const Ref<T>& record) {
    return record ? Ref<T>(static_cast<T*>(wire::copied(*record, wire::kShallow).get())) : nullptr;
}
// Fields of the same name and type; like shallowCopy, it keeps lists and records. A value whose field has another type is an error.
void copySameFields(const wire::Record& from, wire::Record& to);
