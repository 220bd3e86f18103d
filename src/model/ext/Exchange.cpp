/*
 * Decides whether an offer of the shop can be exchanged, from the last reply, the server's clock
 * and what the user holds. The check of a single offer comes first, and both searches for an
 * exchangeable offer run it on a list until one passes. Stock that has grown back since the reply
 * is counted here, so no new reply is needed for it.
 */
#include "model/ext/Exchange.h"

#include "api/Prize.h"
#include "api/Scout.h"
#include "model/Context.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// How often the stock has grown since the reply: once at `firstGrowth`, then every item_recovery_sec.
static int64_t restored(const SSvMarketItem& item, int64_t firstGrowth) {
    int64_t since = firstGrowth ? Context::serverTm() - firstGrowth : 0;
    // With a first growth at 1000, a step of 60 seconds and a clock at 1130, 130 seconds have
    // passed: 1 + 130 / 60 = 3. The check for a step below 1 also keeps the division from failing.
    return since <= 0 || item.item_recovery_sec < 1 ? 0 : 1 + since / item.item_recovery_sec;
}

DisableReason ItemExchangeIsExchangeable(
    const Ref<SSvMarketItem>& item, const Ref<SSvMarket>& market, const ExchangeStock& stock) {
    if (!item || !market) return DisableReason::HitExchangeLimit;
    // A max_num of 0 means no limit, so stock is ignored.
    bool isLimited = item->max_num != 0;
    if (isLimited) {
        // The sum isn't capped at max_num, which does no harm here as only its being above 0
        // counts.
        int64_t available = item->rest_num + restored(*item, stock.GetEndTime(market->market_id, item->lineup_uniq_id));
        if (available <= 0) return DisableReason::HitExchangeLimit;
    }
    // Stock was checked first, so a sold-out offer reports the limit even if the user couldn't pay
    // either. An offer without a cost is free.
    bool canPay = !item->cost || stock.GetItemNum(item->cost->id) >= item->cost->num;
    return canPay ? DisableReason::None : DisableReason::NotEnoughResource;
}

static bool hasOne(const Array<Ref<SSvMarketItem>>& items, const Ref<SSvMarket>& market, const ExchangeStock& stock) {
    return items.find([&](auto& item) { return ItemExchangeIsExchangeable(item, market, stock) == DisableReason::None; });
}

bool ItemExchangeHasEven1Exchangeable(const Ref<SSvMarket>& market, const ExchangeStock& stock) {
    return market && hasOne(market->item_list, market, stock);
}

bool ItemExchangeHasEven1Exchangeable(
    const Ref<SSvMarketItem>& item, const Ref<SSvMarket>& market, const OffersById& offers, const ExchangeStock& stock) {
    // The offers come from the map, but their stock is looked up under the id of this market.
    return item && item->item && hasOne(offers.get(item->item->id), market, stock);
}

int64_t ItemExchangeIsWithinLimitedPeriod(const Ref<SSvMarket>& market) {
    return market ? Context::GetTimeEstimate(int64_t(market->end_tm)) : 0;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
