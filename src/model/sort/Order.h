#pragma once

#include "model/sort/SortSetting.h"

#include <vector>

namespace Palvo::HttpRequest {
struct SSvBonusRate;
}

namespace Palvo {

// The numbers that an item is sorted by. The first that differs decides, and the smaller one comes first.
struct Keys : std::vector<int64_t> {
    using vector::vector;
    // Adds keys, which decide only if all before them are equal.
    Keys& then(const Keys& more) {
        insert(end(), more.begin(), more.end());
        return *this;
    }
    // DESC turns the order of the added keys round.
    Keys& then(SortDir dir, Keys more) {
        if (dir == SortDir::DESC)
            for (auto& key : more) key = -key;
        return then(more);
    }
};

Keys bonusKeys(const Array<Ref<HttpRequest::SSvBonusRate>>& bonus);  // puts those first who bring an event the most
// The place of each name in the order of the game's language.
Array<int> placesByName(const Array<String>& names);

// The items in the order of their keys: keysOf(item, its place). Those with the same keys stay in the order of the list, since
// their places are compared next.
template <class T, class KeysOf>
Array<T> ordered(const Array<T>& items, KeysOf keysOf) {
    std::vector<std::pair<Keys, int>> order;
    for (int i = 0; i < items.size(); ++i) order.emplace_back(keysOf(items[i], i), i);
    std::sort(order.begin(), order.end());
    Array<T> made(0);
    for (auto& [_, i] : order) made.add(items[i]);
    return made;
}

}  // namespace Palvo
