#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "model/open/ScrollPosSnapshot.h"

class ListView;

// How a list of cards comes back to the item that was chosen.
namespace Palvo::Scenes::Shared {

// To be called once the list is shown: scrolls it to where the user left it. If he left by opening an item that is still among
// `uniqueIds`, `tap` is called a moment later with the item's index. Until then, taps do nothing.
void RestoreFromScrollPosSnapshot(
    ListView& list, const Ref<ScrollPosSnapshot>& snapshot, const Array<int64_t>& uniqueIds, const Callback<int>& tap);

}  // namespace Palvo::Scenes::Shared
