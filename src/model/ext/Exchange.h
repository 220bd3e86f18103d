#pragma once

#include "engine/Map.h"

namespace Palvo::HttpRequest {
struct SSvMarket;
struct SSvMarketItem;

// What can be exchanged in the shop now.
inline namespace SSvExt {

enum class DisableReason { None, HitExchangeLimit, NotEnoughResource, EXceedExchangingPeriod };

// What the shop knows besides its offers.
struct ExchangeStock {
    virtual ~ExchangeStock() = default;
    // The moment, by the server's clock, when the stock of an offer grows for the first time after the reply. 0 for an unknown
    // offer.
    virtual int64_t GetEndTime(int marketId, int64_t lineupUniqId) const = 0;
    virtual int GetItemNum(int itemId) const = 0;  // how many of an item the user holds
};

// What keeps an item from being exchanged; None when nothing does.
DisableReason ItemExchangeIsExchangeable(
    const Ref<SSvMarketItem>& item, const Ref<SSvMarket>& market, const ExchangeStock& stock);
bool ItemExchangeHasEven1Exchangeable(const Ref<SSvMarket>& market, const ExchangeStock& stock);
using OffersById = Map<int, Array<Ref<SSvMarketItem>>>;  // all offers of a thing, by the id of the thing
// Whether any offer of the thing that `item` offers can be exchanged.
bool ItemExchangeHasEven1Exchangeable(
    const Ref<SSvMarketItem>& item, const Ref<SSvMarket>& market, const OffersById& offers, const ExchangeStock& stock);
// How many seconds the market stays open. The other functions don't look at this: at 0, the caller himself has to refuse with
// EXceedExchangingPeriod.
int64_t ItemExchangeIsWithinLimitedPeriod(const Ref<SSvMarket>& market);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
