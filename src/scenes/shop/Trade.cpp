/*
 * Fills and lays out the two cells of an exchange, one for the price and one for the goods. Show()
 * runs the same helper for both and then sets what differs: captions, explanations and the colour
 * of the amount. The Dress() methods arrange the parts and add the picture frame and the arrow,
 * which are not declared as elements.
 */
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
    auto fill = [&](ItemCell& cell, const Ref<HttpRequest::SSvPrize>& prize, int held, const char* amountKey) {
        cell.mIcon->UpdateContents({.mType = prize->type, .mId = prize->id, .mNum = held, .mIsPlaySe = true});
        cell.mItemName->SetText(HttpRequest::GetPrizeName(prize));
        // Amounts are for the whole order: a pack of 3 taken 4 times shows 12. The cast comes
        // before the multiplication, so a large price times a large count doesn't overflow an int.
        cell.mNum->SetText(T(amountKey, LocalizedNumberFormat(int64_t(prize->num) * count)));
    };

    auto& offer = *order.mItem;
    // The number held comes from two places: the model is asked for the item given away, while the
    // offer itself carries the count of the item received.
    fill(*mConsumptionItem, offer.cost, order.mModel->GetItemNum(offer.cost->id), "change_dialog_takeaway");
    fill(*mExchangeItem, offer.item, offer.now_item_count, "change_dialog_plus");

    mConsumptionItem->mTitle->SetText(T("change_dialog_cell_consumption"));
    mConsumptionItem->mResouceText->SetText(T("change_dialog_cell_consumption_text"));
    mConsumptionItem->mNum->SetColor(kBad);

    mExchangeItem->mTitle->SetText(T("change_dialog_cell_exchange"));
    mExchangeItem->mResouceText->SetText(T("change_dialog_cell_exchange_text"));
    mExchangeItem->mNum->SetColor(kGood);
}

// ---- Looks

void Trade::ItemCell::Dress() {
    column(plate(node(), kPanel), {.x = 10, .y = 10}, 6);
    room(node(), {.width = 1, .growX = 1});
    put(node(), mTitle);
    // The box is created here, after the declared elements, so it has to be moved to its place in
    // the column afterwards.
    Node& picture = row(box(node(), "Icon"));
    put(picture, mIcon);
    picture.SetSiblingIndex(1);  // below the title
    sized(mIcon, 120, 120);
    say(mTitle, 24, kFaint);
    say(mItemName, 24, kInk);
    say(mResouceText, 18, kFaint, kCenter, kRegular);
    say(mNum, 38, kInk);
}

// An arrow leads from what is given to what is received.
void Trade::Dress() {
    row(node());
    Node& arrow = box(node(), "Arrow");
    paint(arrow, kNothing, {.icon = "arrow-right", .iconShare = 1, .iconColor = kAccent});
    room(arrow, {.width = 44, .height = 44, .growX = 0, .growY = 0});
    arrow.SetSiblingIndex(1);  // between the two cells
}

}  // namespace Palvo::Scenes::Shop
