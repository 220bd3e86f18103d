#pragma once

#include "engine/String.h"

#include <optional>

// Ids that server and client agree on, with their names. The few that the code uses are constants of their class. All are in the
// class's text kNames, where they are found by id or by name.
class CatalogueText {
protected:
    // `text` holds numbers, each followed by the names that count up from it; NAME#1-9 stands for NAME1 to NAME9.
    static String nameOf(const char* text, int id);
    static std::optional<int> idOf(const char* text, std::string_view name);
};

template <class Self>
class Catalogue : CatalogueText {
public:
    // The name of an id, or none.
    static String Name(int id) { return nameOf(Self::kNames, id); }
    static std::optional<int> Find(std::string_view name) { return idOf(Self::kNames, name); }
};
