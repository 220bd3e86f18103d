#pragma once

#include "engine/String.h"

namespace Palvo::Toast {

// A few words that lie over everything for a moment and stop nobody.
void Show(const String& message);

}  // namespace Palvo::Toast
