#pragma once

#include "common/Record.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace sandbox {

// Names the file, and the line if the mistake is in one.
struct DamagedTable : std::runtime_error {
    using runtime_error::runtime_error;
};

// The path of a file below sandbox/, whatever the current folder is. Keep it in a constant, so that the server looks for the
// file when it starts, and not only when a call needs it.
std::string tablePath(const std::string& name);
void checkTables();  // throws when one of these files is missing or empty, and names it

// Fills lists of records from a text of tables:
//
//     Headcoach: headcoach_id name tactics_list
//       101 "佐久間 修" [[10002 3] [10001 2]]
//
// The first line names a list and fields of its records, each further one is a record. A record inside a record gives its
// fields in the order of its class; those at its end may be missing. Whatever fits no field is an error with its place.
// Each table goes to the first of the records that has a list of this name.
void readRows(const std::string& path, const std::vector<wire::Record*>& records);

}  // namespace sandbox
