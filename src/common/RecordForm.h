#pragma once

#include "common/Record.h"

#include <functional>

namespace wire {

// Calls f with the name and text of each field, in the order of the table; for a list, with each element. `as` may be the
// table of another class: then f gets only the fields that this class has too, in its order.
void eachFormField(
    const Record& record, const std::function<void(std::string_view, std::string_view)>& f, const Table* as = nullptr);
// Reads such a text back into its field. A list grows by one element. An unknown name is passed over.
void setFormField(Record& record, std::string_view name, std::string_view data);

}  // namespace wire
