#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "model/open/ScrollPosSnapshot.h"

class ListView;

// What lists of cards share beyond scrolling: coming back to the chosen item, and checking several.
namespace Palvo::Scenes::Shared {

// After Show. Goes where the list was left. If that was for an item which is still among `uniqueIds`, the tap on it is
// replayed, once, with its present index; nobody can tap until then.
void RestoreFromScrollPosSnapshot(
    ListView& list, const Ref<ScrollPosSnapshot>& snapshot, const Array<int64_t>& uniqueIds, const Callback<int>& tap);

// The items that are checked, oldest first. A check beyond the limit drops the oldest; Refresh() the list after each.
template <class T>
class CheckedItems {
public:
    static constexpr int kNoLimit = 1000000;
    explicit CheckedItems(int limit = 1) : mLimit(limit) {}

    void Toggle(const T& item) {
        if (mItems.remove(item)) return;
        if (mItems.size() >= mLimit) mItems.remove(T(mItems[0]));
        mItems.add(item);
    }
    void Clear() { mItems = Array<T>(0); }
    bool IsOn(const T& item) const { return mItems.contains(item); }
    const Array<T>& items() const { return mItems; }

private:
    int mLimit;
    Array<T> mItems = Array<T>(0);
};

}  // namespace Palvo::Scenes::Shared
