#include "scenes/shop/Goods.h"

#include "api/Player.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "api/Staff.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/features/RorizIrodiModel.h"
#include "model/features/ShopModel.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::Shop {

using namespace HttpRequest;
using namespace engine::kit;

Array<Ref<ItemData>> SortItemList(const Array<Market>& markets) {
    Array<Ref<ItemData>> goods(0);
    for (auto& market : markets)
        for (auto& item : market->item_list) {
            goods.add(New<ItemData>());
            goods.last()->mItem = item;
            goods.last()->mMarket = market;
        }

    auto place = [](const ItemData& good) {
        bool isOnlyOnce = good.mMarket->only_once >= 1;
        if (!isOnlyOnce) return 1;
        return good.mItem->rest_num ? 0 : 2;
    };
    return goods.sorted([&](auto& a, auto& b) { return place(*a) < place(*b); });
}

// Shows when the stock grows next, and returns the stock of this moment. `form` is a text with "[time]" where the time stands.
// Without it, the time stands alone. `grown` is called when the stock has grown.
static int showRestock(Fact& arrival, const String& title, const ShopOrder& order, const String& form, const Callback<>& grown) {
    auto& item = *order.mItem;
    int period = item.item_recovery_sec;
    int64_t firstGrowth = order.mModel->GetEndTime(order.mMarketId, item.lineup_uniq_id);
    int64_t now = Context::serverTm();
    bool grows = period > 0 && firstGrowth;

    // Since the list came, one piece has been added at the first growth, and one after each period from then on.
    int64_t growths = grows && firstGrowth <= now ? 1 + (now - firstGrowth) / period : 0;
    int64_t stock = item.rest_num + growths;

    // A full stock shows how long one piece takes. Otherwise a timer runs in the same place.
    arrival.mValue->mFormat = TimeSpanExtentions::D_OR_HHMM;
    String timeOfPiece = TimeSpanExtentions::ToDisplayFormat(period, arrival.mValue->mFormat);
    String words = form.empty() ? timeOfPiece : form.replace("[time]", timeOfPiece);
    arrival.Set(title, period < 1 ? String("-") : words);
    String wordsAtTheEnd;  // none: when the timer ends, `grown` shows all this anew
    if (grows && stock < item.max_num) arrival.mValue->StartTimer(firstGrowth + growths * period, form, wordsAtTheEnd, grown);

    int most = std::max(item.max_num, 0);             // clamp() must not get a limit below 0, whatever the server sends
    return int(std::clamp<int64_t>(stock, 0, most));  // 0 for a good without a limit, as its max_num is 0
}

// The windows go by the good's stock, which may have grown since the list came.
static ShopOrder withStock(ShopOrder order, int stock) {
    order.mItem = clone(order.mItem);
    if (order.mItem->max_num) order.mItem->rest_num = stock;
    return order;
}

// ---- For money or tokens

void ShopItemListCell::SetCell(const ShopOrder& order, bool isOnlyOnce) {
    mOrder = order;
    mIsOnlyOnce = isOnlyOnce;
    auto& item = *order.mItem;
    mIcon->SetUp({.mPrize = item.item,
        .mPlayer = item.player,
        .mManager = item.headcoach,
        .mWearData = item.wear.empty() ? nullptr : New<ClWearData>(item.wear),
        .mUniform = order.mModel->Data->uniform});
    mName->SetText(item.name);
    mCaption->SetText(item.info);
    mHeld->Set(T("shop_held_title"), LocalizedNumberFormat(item.now_item_count));
    mPrice->SetText(GetItemIconTag(item.cost) + " " + LocalizedNumberFormat(item.cost->num));
    SetReplaceAndArrival();
}

void ShopItemListCell::SetReplaceAndArrival() {
    auto& item = *mOrder.mItem;
    int stock = showRestock(*mArrival, T("shop_arrival_title"), mOrder, {}, bind(this, &ShopItemListCell::SetReplaceAndArrival));
    // A "-" says that the good comes back with its whole market. A market that is never renewed needs other words.
    if (mIsOnlyOnce && !item.item_recovery_sec) mArrival->mValue->SetText(T("shop_only_once_no_restock"));

    String left = Format::text("{0}/{1}", stock, item.max_num);
    // For what is sold only once, the words go by the number that the server has sent.
    if (mIsOnlyOnce) left = T(item.rest_num ? "shop_only_once_in_stock" : "shop_only_once_out_of_stock", item.rest_num);
    bool isOut = item.max_num && !stock;  // without a max_num, there is no limit
    mReplace->Set(T("shop_replace_title"), left, isOut ? kBad : kInk);
    mButton->onClick = bind(this, [this, stock] { windowFor<ShopSelectWindow::Builder>(withStock(mOrder, stock))->AddScene(); });
}

// ---- For other items

void ShopConsumableListCell::SetCell(const ShopOrder& order) {
    mOrder = order;
    auto& item = *order.mItem;
    mItemIcon->UpdateContents(
        {.mType = item.cost->type, .mId = item.cost->id, .mNum = order.mModel->GetItemNum(item.cost->id), .mIsPlaySe = true});
    mName->SetText(GetItemName(item.cost));
    mAcquire->Set(T("shop_item_exchange_label_obtain"), LocalizedNumberFormat(item.item->num));
    SetReplaceAndArrival();
}

void ShopConsumableListCell::SetReplaceAndArrival() {
    auto& item = *mOrder.mItem;
    int stock = showRestock(*mArrival, T("shop_till_reset_title"), mOrder, T("common_timer_remain"),
        bind(this, &ShopConsumableListCell::SetReplaceAndArrival));
    bool isOut = item.max_num && !stock;  // without a max_num, there is no limit
    bool isShort = mOrder.mModel->GetItemNum(item.cost->id) < item.cost->num;
    mReplace->Set(T("shop_replace_title"), item.max_num ? LocalizedNumberFormat(stock) : T("shop_item_exchange_unlimited"),
        isOut ? kBad : kInk);
    mCost->Set(T("shop_item_exchange_label_consume"), T("change_dialog_takeaway", LocalizedNumberFormat(item.cost->num)),
        isShort && !isOut ? kBad : kInk);  // only one of the two is red

    // If the good is out and the user has too few items as well, a tap tells him of the items.
    mDisableReason = isShort ? DisableReason::NotEnoughResource : isOut ? DisableReason::HitExchangeLimit : DisableReason::None;
    mButton->FakeInteractable(mDisableReason == DisableReason::None);  // can be tapped even if it looks switched off
    mButton->onClick = bind(this, [this, stock] { LimitedExchangeClick(stock); });
}

void ShopConsumableListCell::LimitedExchangeClick(int stock) {
    if (mDisableReason == DisableReason::None) return windowFor<ItemChangeDialog::Builder>(withStock(mOrder, stock))->AddScene();
    bool isShort = mDisableReason == DisableReason::NotEnoughResource;
    Palvo::Scene::Base::QuickDialog(T(isShort ? "shop_item_exchange_not_even_1_msg" : "shop_item_exchange_hit_limit_msg"));
}

// ---- Looks

void ShopItemListCell::Dress() {
    Node& head = dressHead(node(), mIcon, mName, mCaption);
    dressBuy(head, mButton, mPrice);
    Node& facts = row(box(node(), "Facts"));
    put(facts, mReplace, mArrival, mHeld);
}

void ShopConsumableListCell::Dress() {
    put(dressHead(node(), mItemIcon, mName), mButton);
    sized(mItemIcon, 100, 100);
    sized(mButton, 170, kControl);
    Node& facts = row(box(node(), "Facts"));
    put(facts, mCost, mAcquire, mReplace, mArrival);
}

}  // namespace Palvo::Scenes::Shop
