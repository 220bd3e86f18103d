#pragma once

#include "engine/Map.h"

namespace Palvo::HttpRequest {
struct SSvMarket;
struct SSvMarketItem;

// What can be exchanged in the shop now.
inline namespace SSvExt {

enum class DisableReason { None, HitExchangeLimit, NotEnoughResource, EXceedExchangingPeriod };

// What the shop knows besides: when the stock of an item grows next, by the server's clock, or 0; and what the user holds.
struct ExchangeStock {
    virtual ~ExchangeStock() = default;
    virtual int64_t GetEndTime(int marketId, int64_t lineupUniqId) const = 0;
    virtual int GetItemNum(int itemId) const = 0;
};

// What keeps an item from being exchanged; None when nothing does.
DisableReason ItemExchangeIsExchangeable(
    const Ref<SSvMarketItem>& item, const Ref<SSvMarket>& market, const ExchangeStock& stock);
bool ItemExchangeHasEven1Exchangeable(const Ref<SSvMarket>& market, const ExchangeStock& stock);
// Any of the offers of the same thing, which stand under its id.
using OffersById = Map<int, Array<Ref<SSvMarketItem>>>;
bool ItemExchangeHasEven1Exchangeable(
    const Ref<SSvMarketItem>& item, const Ref<SSvMarket>& market, const OffersById& offers, const ExchangeStock& stock);
int64_t ItemExchangeIsWithinLimitedPeriod(const Ref<SSvMarket>& market);  // the seconds left; 0 is EXceedExchangingPeriod

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
