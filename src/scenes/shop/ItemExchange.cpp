#include "scenes/shop/ItemExchange.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "model/features/RorizIrodiModel.h"
#include "model/features/ShopModel.h"
#include "shell/scene/Base.h"
#include "ui/Moves.h"

namespace Palvo::Scenes::Shop {

using namespace HttpRequest;
using namespace engine::kit;

// A grey icon can still be tapped, to see what is lacking.
static void showGood(ItemIcon& icon, const SSvMarketItem& good, bool canBeHad, const Callback<>& tap) {
    icon.UpdateContents({.mType = good.item->type, .mId = good.item->id, .mNum = good.now_item_count, .mIsPlaySe = true});
    icon.SetEnableDraw(canBeHad);
    icon.mOnClick = tap;
    icon.SetLongPress(bind(&icon, &ItemIcon::ShowDetail));
}

// ---- The grid

void ShopItem2DList::ShowItemList(const Array<Market>& markets, const Ref<ShopModel>& model, const Ref<ListPlace>& place) {
    mModel = model;
    mTipTxt->Set(T("shop_category_item_tip"));
    mLimited = Array<Ref<ItemData>>(0);
    // Limited markets have a category of their own, and so aren't in `markets`.
    for (auto& market : model->Data->market_list) {
        bool isLimited = market->category == GameDef::MARKET_CATEGORY_ITEM_EVENT;
        bool isOpen = ItemExchangeIsWithinLimitedPeriod(market) > 0;  // seconds that are left
        if (!isLimited || !isOpen) continue;
        auto goods = SortItemList({market});
        if (!goods.empty()) mLimited.add(goods[0]);
    }

    mLimitedItems->SetActive(!mLimited.empty());
    if (!mLimited.empty()) DaskExtensions::AlphaIn01(*mLimitedSlots);
    FillSlots(mIconSets, mLimited, bind(this, &ShopItem2DList::FillLimited));
    mScrollRect.Show(SortItemList(markets), bind(this, &ShopItem2DList::FillGrid));
    mScrollRect->Keep(place);
}

void ShopItem2DList::FillGrid(IconCell& cell, ItemData& good) {
    bool canBeHad = ItemExchangeHasEven1Exchangeable(good.mItem, good.mMarket, mModel->ItemId_MarketItem_dict, *mModel);
    // Players aren't offered in this grid: the cell of one stays empty.
    cell.mItemIcon->SetActive(good.mItem->item->type != GameDef::PRIZE_TYPE_PLAYER);
    showGood(*cell.mItemIcon, *good.mItem, canBeHad, bind(this, [this, item = good.mItem, market = good.mMarket] {
        auto siblings = SortItemList({market});
        int tapped = siblings.map([](auto& one) { return one->mItem; }).indexOf(item);
        mExchangeClick(siblings, tapped);
    }));
}

void ShopItem2DList::FillLimited(LimitedSlot& slot, ItemData& good, int index) {
    auto& market = good.mMarket;
    showGood(
        *slot.mLimitedIcon, *good.mItem, ItemExchangeHasEven1Exchangeable(market, *mModel), bind(this, [this, market, index] {
            if (ItemExchangeIsWithinLimitedPeriod(market) > 0) mExchangeClick(mLimited, index);
            else Palvo::Scene::Base::QuickDialog(T("shop_item_exchange_outta_period_msg"));
        }));

    constexpr int kNoTimeLeft = 0;
    String pattern = T("common_timer_remain");
    slot.mTimer->mFormat = TimeSpanExtentions::D_OR_HHMM;
    String over = pattern.replace("[time]", TimeSpanExtentions::ToDisplayFormat(kNoTimeLeft, slot.mTimer->mFormat));
    slot.mTimer->StartTimer(int64_t(market->end_tm), pattern, over);
}

// ---- The panel

void ItemExchange::PopulateData(const ShopOrder& shop, const Array<Ref<ItemData>>& siblings, int current) {
    mShop = shop;
    mSiblings = siblings;
    mCurrent = current;
    mLftArrow->SetActive(siblings.size() > 1);
    mRgtArrow->SetActive(siblings.size() > 1);
    mLftArrow->onClick = bind(this, [this] { Step(-1); });
    mRgtArrow->onClick = bind(this, [this] { Step(1); });
    Step(0);  // shows the current one
}

void ItemExchange::Step(int by) {
    mCurrent = (mCurrent + by + mSiblings.size()) % mSiblings.size();
    auto& target = *mSiblings[mCurrent];
    auto& prize = target.mItem->item;
    mDetailIcon->UpdateContents(
        {.mType = prize->type, .mId = prize->id, .mFormatType = ItemIcon::NumFormatType::NoDisp, .mIsPlaySe = true});
    mItemName->SetText(target.mItem->name);
    mItemExplanation->SetText(target.mItem->info);

    // A limited market lists all its offers. Any other lists those that give this item, or, without any, only the good itself.
    bool isLimited = target.mMarket->category == GameDef::MARKET_CATEGORY_ITEM_EVENT;
    auto ways = isLimited ? target.mMarket->item_list : mShop.mModel->ItemId_MarketItem_dict.get(prize->id);
    if (ways.empty()) ways = {target.mItem};

    mShop.mMarketId = target.mMarket->market_id;  // requests name this market, whichever way is taken
    mShopItemList.Show(ways, bind(this, [this](ShopConsumableListCell& cell, SSvMarketItem& way) {
        ShopOrder order = mShop;
        order.mItem = &way;
        cell.SetCell(order);
    }));
}

// ---- Looks

void ShopItem2DList::LimitedSlot::Dress() {
    column(node(), {}, 4);
    room(node(), {.width = 160});
    Node& picture = row(box(node(), "Icon"));
    put(picture, mLimitedIcon);
    picture.SetSiblingIndex(0);
    sized(mLimitedIcon, 130, 130);
    say(mTimer, 20, kGold);
}

void ShopItem2DList::Dress() {
    room(column(node(), {}, kGap), {.width = 1, .height = 400, .growX = 1, .growY = 1});
    Node& limited = column(plate(*mLimitedItems.node()), {.x = 16, .y = 12});
    put(limited, mLimitedTitleTxt, mLimitedSlots);
    say(mLimitedTitleTxt, 28, kGold, kLeft);
    Node& slots = row(*mLimitedSlots.node(), {}, 8, kLeft);
    for (auto& slot : mIconSets) put(slots, slot);

    Node& head = row(box(node(), "Head"), {.x = 4}, 20, kLeft);
    put(head, mTitleTxt, mTipTxt);
    mTitleTxt->SetStyle(text(28, kWhite, kLeft, kBold));
    mTipTxt->SetStyle(text(22, kSoft, kLeft));
    room(*mTipTxt.node(), {.width = 1, .growX = 1});
    mScrollRect.node()->SetSiblingIndex(node().children().size() - 1);  // below the head, which has just been added
}

void ItemExchange::Dress() {
    room(column(node(), {}, kGap), {.width = 1, .height = 400, .growX = 1, .growY = 1});
    Node& tip = row(box(node(), "Tip"));
    put(tip, mTipTxt);
    mTipTxt->SetStyle(text(22, kSoft, kCenter));

    Node& target = put(box(node(), "mTarget"), mTargetTitleTxt);
    Node& head = put(dressHead(target, mDetailIcon, mItemName, mItemExplanation), mLftArrow, mRgtArrow);
    say(mTargetTitleTxt, 22, kFaint);
    sized(mDetailIcon, 120, 120);
    face(mLftArrow, "chevron-left", 68);
    face(mRgtArrow, "chevron-right", 68);
    mLftArrow.node()->SetSiblingIndex(0);
    room(head, {.height = 130});

    Node& title = row(box(node(), "Head"), {.x = 4}, 0, kLeft);
    put(title, mConsumableTitleTxt);
    mConsumableTitleTxt->SetStyle(text(28, kWhite, kLeft, kBold));
    mShopItemList.node()->SetSiblingIndex(node().children().size() - 1);  // below the title, which has just been added
}

}  // namespace Palvo::Scenes::Shop
