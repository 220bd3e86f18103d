#pragma once

#include "engine/Array.h"

namespace engine {

// The place of each text in the order that readers of a language ("ja-JP") expect. Texts that count as equal there share a place.
Array<int> placesInOrder(const Array<String>& texts, const char* language);

}  // namespace engine
