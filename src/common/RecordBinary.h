#pragma once

#include "common/Record.h"

#include <string>

namespace wire {

// MessagePack: a record is the list of its fields in their order, those of the base first, or a map from their names.
// `record` has to be a new one. What can't be read throws; nobody should keep the record then.
void readBinary(std::string_view bytes, Record& record);
std::string toBinary(const Record& record);

}  // namespace wire
