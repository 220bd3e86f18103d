#pragma once

#include <string>

// An enumeration whose names are data: they name assets or stand in logs. It begins at -1.
#define NAMED_ENUM(Kind, Name, First, ...)    \
    Kind Name : int{First = -1, __VA_ARGS__}; \
    constexpr const char* namesOf(Name) { return #First ", " #__VA_ARGS__; }

// The value's name, or its number when it has none.
std::string nameIn(const char* names, int value);
template <class Enum>
std::string nameOf(Enum value) {
    return nameIn(namesOf(value), int(value));
}
