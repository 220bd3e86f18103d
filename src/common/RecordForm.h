#pragma once

#include "common/Record.h"

#include <functional>

namespace wire {

// Calls f with the name and text of each field, in the order of the table; a list gives one for each element. With the
// table of another class, only what that class has, in its order.
void eachFormField(
    const Record& record, const std::function<void(std::string_view, std::string_view)>& f, const Table* as = nullptr);
// The other way: a list grows by one element. An unknown name is passed over.
void setFormField(Record& record, std::string_view name, std::string_view data);

}  // namespace wire
