/*
 * Answers what a shop offers, when an offer is refilled and how much of an item or ring the user
 * holds. The constructor and SetResponse() take in server replies, and OnResponse() turns the
 * market list into two lookup tables: refill times by market and offer, and exchange offers by
 * item. The getters read those tables or the held lists in Data.
 */
#include "model/features/ShopModel.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "engine/Log.h"
#include "model/Context.h"

namespace Palvo {

using namespace HttpRequest;

static Ref<SSvPrize> find(const Array<Ref<SSvPrize>>& held, int id) {
    auto* prize = held.find([&](auto& one) { return one->id == id; });
    return prize ? *prize : nullptr;
}

ShopModel::ShopModel(const Ref<wire::Record>& reply) : ReplyModel(ReplyAs<Shop::MarketListResponse>(reply)) { OnResponse(); }

// The old values are written into the new reply before Take(), while Data still has them.
void ShopModel::SetResponse(const Ref<wire::Record>& reply) {
    bool isBought = reply.as<Shop::MarketBuyExecResponse>() || reply.as<PvPChampionship::PvPCSMarketBuyExecResponse>();
    if (auto again = reply.as<Shop::MarketListResponse>()) {
        // What the user holds stays as his last purchase told it, and guides that have been shown don't come again.
        again->hold_item_list = Data->hold_item_list;
        again->guide_item_exchange_top = Data->guide_item_exchange_top;
        again->guide_item_exchange_how_to = Data->guide_item_exchange_how_to;
        again->guide_item_exchange_quantity = Data->guide_item_exchange_quantity;
    }
    Take(*reply, isBought ? Money::Later : Money::AtOnce);  // the window with the purchase counts the money when it closes
}

void ShopModel::OnResponse() {
    // Both tables start empty; ids left from an earlier list would otherwise be reported as
    // duplicates below.
    mEndTimeDic.clear();
    ItemId_MarketItem_dict = {};
    for (auto& market : Data->market_list) {
        auto& ends = mEndTimeDic[market->market_id];
        for (auto& item : market->item_list) {
            // The reply gives seconds left, so server time is added: at 1000 with 60 left, the
            // refill is at 1060.
            int64_t nextFilling = Context::serverTm() + item->item_surplus_sec;
            bool isNew = ends.insert(item->lineup_uniq_id, nextFilling);
            if (!isNew) logWarning(market->market_id, "/", item->lineup_uniq_id);  // two offers have the same id
        }
        if (market->category != GameDef::MARKET_CATEGORY_ITEM_FREENUM) continue;

        // In an exchange market, only the first offer of each thing stays in the list.
        Array<Ref<SSvMarketItem>> firstOffers(0);
        // With offers for items 5, 7 and 5, the list keeps the first two, while the table holds
        // two under 5. The table spans the exchange markets, so an item met in an earlier market
        // drops out of a later one.
        for (auto& item : market->item_list) {
            auto& offers = ItemId_MarketItem_dict[item->item->id];
            offers.add(item);
            if (offers.size() == 1) firstOffers.add(item);
        }
        market->item_list = firstOffers;
    }
}

int64_t ShopModel::GetEndTime(int marketId, int64_t lineupUniqId) const { return mEndTimeDic.get(marketId).get(lineupUniqId); }
int ShopModel::GetItemNum(int itemId) const { return GetItemPrize(itemId)->num; }

int ShopModel::GetHoldRingNum(int ringId) const {
    auto ring = find(Data->hold_coin_list, ringId);
    return ring ? ring->num : 0;
}

// Never returns null, which is why GetItemNum() can read the count unchecked.
Ref<SSvPrize> ShopModel::GetItemPrize(int itemId) const {
    if (auto held = find(Data->hold_item_list, itemId)) return held;
    auto none = New<SSvPrize>();
    none->type = GameDef::PRIZE_TYPE_ITEM;
    none->id = itemId;
    return none;
}

bool ShopModel::Offers(int category) const {
    return Data->market_list.find([=](auto& market) { return market->category == category && !market->item_list.empty(); });
}

}  // namespace Palvo
