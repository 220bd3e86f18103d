#pragma once

#include "engine/Array.h"

#include <cstdint>

namespace Palvo {
class ClWearData;
}

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPrize;

// The coins that are paid for players and gear: those of the career that the user plays, and special ones.
struct Purse {
    int64_t coin = 0;
    int bronze = 0, silver = 0, gold = 0;
    void Add(const Array<Ref<SSvPrize>>& prizes);
};

Purse GainOfSale(const Array<Ref<SSvPlayerDetail>>& players);  // what he gets for them
Purse GainOfSale(const Array<Ref<ClWearData>>& wears);
Purse PurseNow(const Array<Ref<SSvPrize>>& items);  // what he has

}  // namespace Palvo::HttpRequest
