/*
 * Keeps the options in the preferences, driven by one table of keys, first values and limits.
 */
#include "framework/Options.h"

#include "engine/Prefs.h"

#include <algorithm>

namespace Palvo::Option {

#define OPTION(Type, Name, ...) {__VA_ARGS__},
const Manager::Row Manager::kRows[] = {PALVO_OPTIONS(OPTION)};
#undef OPTION

int Manager::get(const Row& row) { return Prefs::GetInt(row.key, row.first); }
void Manager::set(const Row& row, int value) { Prefs::SetInt(row.key, std::clamp(value, row.least, row.most)); }

void Manager::SetDefaultOption() {
    // Stores the first value where none is stored yet, and pulls a stored one back into its
    // limits.
    for (const Row& row : kRows) set(row, get(row));
}

void Manager::Clear() {
    for (const Row& row : kRows) Prefs::DeleteKey(row.key);
}

}  // namespace Palvo::Option
