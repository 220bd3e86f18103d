#pragma once

// The shop's tab of items for items: a grid of what can be had, and a panel with the ways to get one of them.
#include "scenes/shop/Goods.h"
#include "ui/TextScroll.h"

namespace Palvo::Scenes::Shop {

class ShopItem2DList : public Component, public OwnLook {
public:
    // Called when a good is tapped. Gets the goods that the panel's arrows step through, and the place of this one among them.
    Callback<const Array<Ref<ItemData>>&, int> mExchangeClick;

    void ShowItemList(const Array<Market>& markets, const Ref<ShopModel>& model, const Ref<ListPlace>& place);
    void Dress() override;

    struct LimitedSlot : Component, OwnLook {
        ELEMENT(ItemIcon, mLimitedIcon);
        ELEMENT(Shared::CountDownTimer, mTimer);
        void Dress() override;
    };

private:
    void FillGrid(IconCell& cell, ItemData& good);
    void FillLimited(LimitedSlot& slot, ItemData& good, int index);

    ELEMENT(Node, mLimitedItems);
    ELEMENT(Label, mLimitedTitleTxt, text("shop_limited_item_title"));
    ELEMENT(Node, mLimitedSlots);
    ELEMENT(LimitedSlot[4], mIconSets);
    ELEMENT(Label, mTitleTxt, text("shop_normal_item_title"));
    ELEMENT(Palvo::Base::UI::TextScroll, mTipTxt);
    ELEMENT(List<IconCell>, mScrollRect, text("shop_noItem"), columns(4), icon("cube"));
    Ref<ShopModel> mModel;
    Array<Ref<ItemData>> mLimited;  // the first good of each market that is open for a limited time
};

class ItemExchange : public Component, public OwnLook {
public:
    void PopulateData(const ShopOrder& shop, const Array<Ref<ItemData>>& siblings, int current);
    void Dress() override;

private:
    void Step(int by);

    ELEMENT(Label, mTipTxt, text("shop_item_exchange_tip"));
    ELEMENT(Label, mTargetTitleTxt, text("shop_item_exchange_target_title"));
    ELEMENT(Button, mLftArrow, say(""));
    ELEMENT(ItemIcon, mDetailIcon);
    ELEMENT(Label, mItemName);
    ELEMENT(Label, mItemExplanation);
    ELEMENT(Button, mRgtArrow, say(""));
    ELEMENT(Label, mConsumableTitleTxt, text("shop_item_exchange_consumable_title"));
    ELEMENT(List<ShopConsumableListCell>, mShopItemList, text("shop_noItem"), icon("cube"));
    ShopOrder mShop;
    Array<Ref<ItemData>> mSiblings;
    int mCurrent = 0;
};

}  // namespace Palvo::Scenes::Shop
