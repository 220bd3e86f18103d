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

enum class Kind : uint8_t { Bool, Byte, SByte, Short, Int, Long, Float, Double, Text, Sec, Msec, Record };

struct Field {
    std::string_view name;
    uint16_t offset = 0;
    Kind kind = Kind::Int;
    uint8_t depth = 0;               // how many arrays stand around the value
    const Table* record = nullptr;   // of what class, for a record
    bool binary = false;             // comes in binary replies only
};

struct Table {
    std::string_view name;
    const Table* base;
    const Field* fields;             // its own; the last one has no name
    Record* (*make)();
    const RORUR::Http::Call* call = nullptr;   // for a request
};

extern const Table* const kTables[];   // all there are; the last one is none

class Record : public Object {
public:
    virtual const Table& GetTable() const = 0;
};

}  // namespace wire
