#pragma once

#include "engine/Array.h"

#include <cstdint>

namespace Palvo {
class ClWearData;
}

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPrize;

// What the user gets for what he gives away: coins of the career that he plays, and special ones.
struct Purse {
    int64_t coin = 0;
    int bronze = 0, silver = 0, gold = 0;
    void Add(const Array<Ref<SSvPrize>>& prizes);
};
Purse GainOfSale(const Array<Ref<SSvPlayerDetail>>& players);
Purse GainOfSale(const Array<Ref<ClWearData>>& wears);
Purse PurseNow(const Array<Ref<SSvPrize>>& items);  // what the user has

}  // namespace Palvo::HttpRequest
