#pragma once

#include "model/ReplyModel.h"
#include "model/ext/Exchange.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
namespace Shop {
struct MarketListResponse;
}
}  // namespace Palvo::HttpRequest

namespace Palvo {

// The shop, or that of a championship. When the exchange markets have several offers of the same thing, only the first one stays
// in their lists. ItemId_MarketItem_dict has them all.
class ShopModel : public ReplyModel<HttpRequest::Shop::MarketListResponse>, public HttpRequest::ExchangeStock {
public:
    // Numbers of items, which nothing uses. Those that the game goes by are in ItemDef.
    enum Def {
        RingIdBronze = 10010046,
        RingIdSilver,
        RingIdGold,
        TrophyIdBronze = 10010001,
        TrophyIdSilver,
        TrophyIdGold,
    };

    explicit ShopModel(const Ref<wire::Record>& reply);
    void SetResponse(const Ref<wire::Record>& reply);  // takes the list again, or a purchase

    int64_t GetEndTime(int marketId, int64_t lineupUniqId) const override;  // when this offer is next filled up
    int GetItemNum(int itemId) const override;
    int GetHoldRingNum(int ringId) const;
    Ref<HttpRequest::SSvPrize> GetItemPrize(int itemId) const;  // also an item of which the user has none
    bool Offers(int category) const;                            // whether there is anything of this category

    HttpRequest::OffersById ItemId_MarketItem_dict;  // all offers of exchange markets

private:
    void OnResponse() override;
    Map<int, Map<int64_t, int64_t>> mEndTimeDic;  // by market and offer: what GetEndTime returns
};

}  // namespace Palvo
