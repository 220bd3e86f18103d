#pragma once

#include "engine/ui/ListPlace.h"

#include <cstdint>

// Where a list was left, and for which of its items: a screen's builder keeps it, and widgets/SetScroll.h restores it.
struct ScrollPosSnapshot : ListPlace {
    int64_t anchor = 0;  // the unique id of the item

    void Remember(int index, int64_t uniqueId) {
        item = index;
        anchor = uniqueId;
    }
};
