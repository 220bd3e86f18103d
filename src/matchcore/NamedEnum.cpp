/*
 * Finds the name for an enum value by walking the comma-separated list that NAMED_ENUM makes.
 */
#include "matchcore/NamedEnum.h"

#include "engine/Format.h"

std::string nameIn(const char* names, int value) {
    std::string_view rest = names;
    // Value -1 skips no name, 0 skips one.
    for (int i = -1; i < value && !rest.empty(); ++i) {
        size_t comma = rest.find(", ");
        rest = comma == rest.npos ? std::string_view() : rest.substr(comma + 2);
    }
    if (value < -1 || rest.empty()) return Format::number(int64_t(value));
    return std::string(rest.substr(0, rest.find(',')));
}
