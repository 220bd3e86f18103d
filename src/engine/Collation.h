#pragma once

#include "engine/Array.h"

namespace engine {

// The place of each text in the order that readers of a language ("ja-JP") expect; what they hold to be the same shares one.
Array<int> placesInOrder(const Array<String>& texts, const char* language);

}  // namespace engine
