#pragma once

#include "common/Record.h"

#include <string>

namespace wire {

// Fills a new record. What can't be read throws; nobody should keep the record then.
void readJson(std::string_view text, Record& record);
// Keys whose text, list or record is none are left out. readJson() gets the same record from it.
std::string toJson(const Record& record);

template <class T>
Ref<T> fromJson(std::string_view text) {
    Ref<T> record = New<T>();
    readJson(text, *record);
    return record;
}

}  // namespace wire
