#include "engine/Map.h"

namespace engine {

int Slots::take(uint64_t hash) {
    if (size_t(mCount) >= mBuckets.size()) grow();

    int slot = mFree;
    if (slot >= 0) mFree = mSlots[size_t(slot)].next;
    else {
        slot = end();
        mSlots.emplace_back();
    }

    // It becomes the first slot of its bucket.
    int& first = mBuckets[bucketOf(hash)];
    mSlots[size_t(slot)] = {.hash = hash, .next = first, .used = true};
    first = slot;
    ++mCount;
    return slot;
}

void Slots::free(int slot) {
    // The bucket or a slot before this one links to it. That link now leads to the next slot.
    int* link = &mBuckets[bucketOf(hash(slot))];
    while (*link != slot) link = &mSlots[size_t(*link)].next;
    *link = next(slot);
    mSlots[size_t(slot)] = {.hash = 0, .next = mFree, .used = false};
    mFree = slot;
    --mCount;
}

void Slots::clear() { *this = Slots(); }

void Slots::grow() {
    constexpr size_t kFewest = 8;  // bucketOf() needs a power of two
    mBuckets.assign(mBuckets.empty() ? kFewest : mBuckets.size() * 2, -1);
    for (int slot = 0; slot < end(); ++slot) {
        if (!used(slot)) continue;
        int& first = mBuckets[bucketOf(hash(slot))];
        mSlots[size_t(slot)].next = first;
        first = slot;
    }
}

}  // namespace engine
