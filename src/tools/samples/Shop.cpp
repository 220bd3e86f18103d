// Samples: what each screen of shops, presents and passes needs to be opened on its own.
#include "model/open/Shop.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "model/features/Models.h"
#include "model/features/ShopModel.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

// Shared by the two samples below. Unlike ItemGet, which shows a single prize, the dialog takes
// the whole list of prizes().
static Ref<SSvPrizeDialog> received() {
    auto dialog = New<SSvPrizeDialog>();
    dialog->name = T("looks_reward");
    dialog->info = T("looks_note");
    dialog->cell_list = prizes();
    return dialog;
}

SAMPLE(ItemGetMulti::Builder) { builder.mPrizeDialog = received(); }
SAMPLE(ItemGetMultiAll::Builder) { builder.mPrizeDialog = received(); }

SAMPLE(ItemGet::Builder) {
    // The kind of icon and the prize go together: the last of prizes() is drawn as an item.
    builder.mIconFactoryArgument = {ItemGet::Builder::IconArgument::Item, prizes().last()->prize};
    builder.mMessage = T("looks_reward");
    builder.mItems = {T("looks_note")};
}

SAMPLE(ItemDetail::Builder) {
    builder.mType = GameDef::PRIZE_TYPE_ITEM;
    // The id only means something together with the type above, so the last of prizes() has to be
    // an item.
    builder.mId = prizes().last()->prize->id;
}

static Ref<StaminaItemModel> energyItems() {
    // The home screen's answer carries the recovery items, so no request of their own is needed;
    // the model is made from that part alone.
    return New<StaminaItemModel>(fetch(HttpRequest::Common::HomeRequest::Create())->sche_en_recovery_info);
}

SAMPLE(StaminaDialog::Builder) { builder.mModel = energyItems(); }
SAMPLE(StaminaDialog::CostChoice::Builder) {
    builder.mModel = energyItems();
    // Chosen from the model set just above, so that the item is one that the dialog itself offers.
    // The list must not be empty.
    builder.mUseItem = builder.mModel->ItemInfo->item_info_list[0];
}

// Fills the part that the three windows below have in common: their builders are passed as a
// ShopOrder, and only the category differs.
static void fillOrder(ShopOrder& order, int category) {
    // The namespace is spelled out because Scenes has a Shop too, and both namespaces are in use
    // here.
    order.mModel = New<ShopModel>(fetch(HttpRequest::Shop::MarketListRequest::Create(GameDef::MARKET_VIEW_MODE_NORMAL)));
    order.mModel->Data->guide_item_exchange_quantity = nullptr;  // would play over the window
    // A market of this category has to be in the normal view, since the result of the search is
    // used at once.
    auto market = *order.mModel->Data->market_list.find([&](auto& one) { return one->category == category; });
    // The id and the item come from the same market, so that the order fits together. The market
    // needs at least one item.
    order.mMarketId = market->market_id;
    order.mItem = market->item_list[0];
}

SAMPLE(ShopSelectWindow::Builder) { fillOrder(builder, GameDef::MARKET_CATEGORY_COIN); }
SAMPLE(Scenes::Shop::ItemChangeDialog::Builder) { fillOrder(builder, GameDef::MARKET_CATEGORY_ITEM_FREENUM); }
SAMPLE(Scenes::Shop::ExchangeCheckDialog::Builder) { fillOrder(builder, GameDef::MARKET_CATEGORY_ITEM_FREENUM); }

SAMPLE(VipShop::Builder) { builder.mResponse = fetch(HttpRequest::Shop::ShopCpRequest::Create()); }
SAMPLE(MonthlyPassDetail::Builder) {
    // The window shows the privilege and not the pass, so only that part of the first pass is
    // handed over.
    builder.mPrivilege = fetch(HttpRequest::Shop::ShopPremiumPassRequest::Create())->items[0]->privilege;
}
SAMPLE(LimitedOfferBenefitInfo::Builder) {
    builder.mProductName = T("shop_title_limited");
    // The first offer in the answer; the product's name above is a text of the client and doesn't
    // come from it.
    builder.mLimitedOfferItem = fetch(HttpRequest::Shop::ShopLimitedOfferRequest::Create())->items[0];
}

}  // namespace Palvo::Samples
