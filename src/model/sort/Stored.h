#pragma once

#include "engine/Array.h"
#include "engine/String.h"

#include <map>
#include <optional>

// The containers that sort settings are kept in, as texts for the preferences.
namespace Palvo::Util::UI {

using SettingMap = std::map<int, int>;     // the parts of a setting, by their numbers; most are sets of bits
using SelectionMap = std::map<int, bool>;  // for each id; one that isn't there is not selected
using IdList = Array<int>;

// Base64 of a byte for the kind, the count of numbers, and the numbers: 32 bits each, the low byte first.
String Serialize(const SettingMap& settings);
String Serialize(const SelectionMap& selection);
String Serialize(const IdList& ids);

// None for a damaged text, or one of another kind. Bytes after the container's end don't matter.
template <class Container>
std::optional<Container> Deserialize(const String& text);

}  // namespace Palvo::Util::UI
