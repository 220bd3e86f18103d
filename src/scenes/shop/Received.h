#pragma once

// What the windows that list received prizes share.
#include "model/open/Shop.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes {

Shared::MultiIcon2::Argument IconOf(const ReceivedPrizes& received, int index, bool isWearTouchable = false);

}  // namespace Palvo::Scenes
