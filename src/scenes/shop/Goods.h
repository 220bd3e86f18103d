#pragma once

// The goods of the exchange shop as rows of a list.
#include "model/ext/Exchange.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes::Shop {

using Market = Ref<HttpRequest::SSvMarket>;

struct ItemData : Object {
    Ref<HttpRequest::SSvMarketItem> mItem;
    Market mMarket;
};
// First what can be had only once, then what comes in again, and last what is gone for good.
Array<Ref<ItemData>> SortItemList(const Array<Market>& markets);

// Makes the builder of a window that sells this good. Each such builder is a ShopOrder itself.
template <class Builder>
Ref<Builder> windowFor(const ShopOrder& order) {
    auto window = New<Builder>();
    ShopOrder& sold = *window;
    sold = order;
    return window;
}

// A good for money or tokens.
class ShopItemListCell : public Component, public OwnLook {
public:
    void SetCell(const ShopOrder& order, bool isOnlyOnce);
    void Dress() override;

private:
    void SetReplaceAndArrival();  // shows the stock, and when it grows

    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mName);
    ELEMENT(Label, mCaption);
    ELEMENT(Tag, mPrice);
    ELEMENT(Button, mButton, text("shop_exchange"), filled);
    ELEMENT(Fact, mReplace);
    ELEMENT(Fact, mArrival);
    ELEMENT(Fact, mHeld);
    ShopOrder mOrder;
    bool mIsOnlyOnce = false;
};

// One way to get an item for other items.
class ShopConsumableListCell : public Component, public OwnLook {
public:
    void SetCell(const ShopOrder& order);
    void Dress() override;

private:
    void SetReplaceAndArrival();  // shows the stock, and when it grows
    void LimitedExchangeClick(int stock);

    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(Label, mName);
    ELEMENT(Button, mButton, text("shop_exchange"), filled);
    ELEMENT(Fact, mCost);
    ELEMENT(Fact, mAcquire);
    ELEMENT(Fact, mReplace);
    ELEMENT(Fact, mArrival);
    ShopOrder mOrder;
    HttpRequest::DisableReason mDisableReason = HttpRequest::DisableReason::None;
};

}  // namespace Palvo::Scenes::Shop
