#include "scenes/shop/Trade.h"

#include "api/Prize.h"
#include "api/Scout.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/features/ShopModel.h"

namespace Palvo::Scenes::Shop {

using namespace engine::kit;

void Trade::Show(const ShopOrder& order, int count) {
    auto fill = [&](ItemCell& cell, const String& key, const Ref<HttpRequest::SSvPrize>& prize, int held, const char* form) {
        cell.mTitle->SetText(T(key));
        cell.mIcon->UpdateContents({.mType = prize->type, .mId = prize->id, .mNum = held, .mIsPlaySe = true});
        cell.mItemName->SetText(HttpRequest::GetPrizeName(prize));
        cell.mResouceText->SetText(T(key + "_text"));
        cell.mNum->SetText(T(form, LocalizedNumberFormat(int64_t(prize->num) * count)));
    };
    auto& good = *order.mItem;
    int held = order.mModel->GetItemNum(good.cost->id);
    fill(*mConsumptionItem, "change_dialog_cell_consumption", good.cost, held, "change_dialog_takeaway");
    fill(*mExchangeItem, "change_dialog_cell_exchange", good.item, good.now_item_count, "change_dialog_plus");
    mConsumptionItem->mNum->SetColor(kBad);
    mExchangeItem->mNum->SetColor(kGood);
}

// ---- Looks

void Trade::ItemCell::Dress() {
    room(column(plate(node(), kPanel), {.x = 10, .y = 10}, 6), {.width = 1, .growX = 1});
    put(node(), mTitle);
    put(row(box(node(), "Icon")), mIcon).SetSiblingIndex(1);
    sized(mIcon, 120, 120);
    say(mTitle, 24, kFaint);
    say(mItemName, 24, kInk);
    say(mResouceText, 18, kFaint, kCenter, kRegular);
    say(mNum, 38, kInk);
}

void Trade::Dress() {
    row(node());
    Node& arrow = box(node(), "Arrow");
    paint(arrow, kNothing, {.icon = "arrow-right", .iconShare = 1, .iconColor = kAccent});
    room(arrow, {.width = 44, .height = 44, .growX = 0, .growY = 0});
    arrow.SetSiblingIndex(1);
}

}  // namespace Palvo::Scenes::Shop
