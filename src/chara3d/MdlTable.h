#pragma once

#include "engine/Array.h"
#include "engine/Object.h"
#include "engine/String.h"

// A table of models' ids and names.
namespace MdlTable {

struct IdNameTable {  // one row
    int id = 0;
    String name;
};

namespace Table {

struct IdNameTable : Object {  // all rows
    Array<MdlTable::IdNameTable> records;
    const MdlTable::IdNameTable& operator[](int index) const { return records[index]; }
};

}  // namespace Table
}  // namespace MdlTable
