#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "model/open/ScrollPosSnapshot.h"

class ListView;

// How a list of cards comes back to the item that was chosen.
namespace Palvo::Scenes::Shared {

// To be called once the list is shown. Goes where it was left. If that was for an item which is still among `uniqueIds`, the tap
// on it is replayed, once, with its present index; nobody can tap until then.
void RestoreFromScrollPosSnapshot(
    ListView& list, const Ref<ScrollPosSnapshot>& snapshot, const Array<int64_t>& uniqueIds, const Callback<int>& tap);

}  // namespace Palvo::Scenes::Shared
