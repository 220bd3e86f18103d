// How many of a good to buy in the exchange shop, and the purchase.
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "api/Staff.h"
#include "common/AppSettings.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/features/RorizIrodiModel.h"
#include "model/features/ShopModel.h"
#include "scenes/shop/Goods.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::ShopSelectWindow {
namespace {

using namespace HttpRequest;

constexpr int kMostOptions = 100'000;  // far more than anybody sells

struct Good : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mName);

    void Dress() override { dressHead(node(), mIcon, mName); }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mQuestion, text("shop_select_exchange_num"), heading);
    ELEMENT(Good, mGood);
    ELEMENT(DropDown, mDropDown, span(1));
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mPositiveBtn, text("shop_exchange"), filled);
    ELEMENT(Button, mDenialBtn, text("shop_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    const SSvMarketItem& item() const { return *mBuilder->mItem; }
    int quantity() const { return mView->mDropDown->value() + 1; }  // the first option stands for one
    int64_t priceOf(int num) const { return int64_t(num) * item().cost->num; }
    int piecesIn(int num) const { return num * item().item->num; }  // some goods are packs of several pieces

    int holding() const {
        auto& cost = *item().cost;
        auto& model = *mBuilder->mModel;
        switch (cost.type) {
            // The rings of the arena have a field of their own in the shop's reply.
            case GameDef::PRIZE_TYPE_ITEM:
                return cost.id == ItemDef::RING_ARENA ? model.Data->hold_pvp_ring_num : model.GetHoldRingNum(cost.id);
            case GameDef::PRIZE_TYPE_CP: return Context::GetResourceInfo()->cp;
            case GameDef::PRIZE_TYPE_COIN: return Context::GetResourceInfo()->coin;
            default: return 0;
        }
    }

    void Show() override {
        auto& good = *mView->mGood;
        good.mIcon->SetUp({.mPrize = item().item,
            .mPlayer = item().player,
            .mManager = item().headcoach,
            .mWearData = item().wear.empty() ? nullptr : New<ClWearData>(item().wear),
            .mIsTouchable = false});
        good.mName->SetText(item().name);
        mView->mPrice->SetCaptions(T("shop_held_title"), T("shop_total_title"));

        Array<String> options(0);
        int most = std::min(item().rest_num, kMostOptions);
        for (int num = 1; num <= most; ++num) options.add(T("shop_num", num));
        // What is sold out has a single option, 0, and Buy() refuses it.
        mView->mDropDown->SetOptions(options.empty() ? Array<String>{T("shop_num", 0)} : options);
        mView->mDropDown->onValueChanged = bind(this, [this] {
            Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
            SetPrice();
        });

        mView->mPositiveBtn->onClick = bind(this, [this] { mView->StartRoutine(Buy(quantity())); });
        mView->mDenialBtn->onClick = bind(this, &Scene::Close);
        SetPrice();
    }

    // A price that the user can't pay is red, but only if it is in coins.
    void SetPrice() {
        int64_t price = priceOf(quantity());
        bool isShort = item().cost->type == GameDef::PRIZE_TYPE_COIN && holding() < price;
        String sum = LocalizedNumberFormat(price);
        if (isShort) sum = ColorExt::color(sum, palette::kBadOnDark);
        String icon = GetItemIconTag(item().cost) + " ";
        mView->mPrice->Set(icon + LocalizedNumberFormat(holding()), icon + sum);
    }

    Dialog::ArgumentRef Confirmation(int num) const {
        using Build = Palvo::Base::AppSettings::Manager;
        Array<String> law(0);
        // In Japan, a price in paid currency has a legal notice with it: the usual two texts, and between them one that
        // only this shop shows.
        if (Build::Instance()->destination() == Build::JAPAN && item().cost->type == GameDef::PRIZE_TYPE_CP)
            law.add(Context2::GetVKQLawText(0) + "\n" + Context2::GetVKQLawText(2) + "\n" + Context2::GetVKQLawText(1));
        String sum = LocalizedNumberFormat(priceOf(num));
        String marked = GetItemIconTag(item().cost) + sum;
        String named = sum + GetPrizeName(item().cost);
        String question = T("shop_purchase_confirm", item().name, piecesIn(num), marked, named);
        return Dialog::ArgumentType6(question, {}, law);  // Confirm() takes the answer
    }

    Ref<RORUR::Http::Request> BuyRequest(int num) const {
        auto& order = *mBuilder;
        int64_t id = item().lineup_uniq_id;
        if (order.mShopType == Shop::ShopType::Arena) {
            return PvPChampionship::PvPCSMarketBuyExecRequest::Create(
                {.event_id = order.mEventID, .market_id = order.mMarketId, .uniq_id = id, .num = num});
        }
        // Of the fourth tab, only the goods for photo players come here. Its other goods are exchanged in another window.
        bool isForPhotos = order.mShopCat == Shop::ShopCategory::Tab4;
        int mode = isForPhotos ? GameDef::MARKET_VIEW_MODE_RORIZIRODI : GameDef::MARKET_VIEW_MODE_NORMAL;
        return HttpRequest::Shop::MarketBuyExecRequest::Create(
            {.mode = mode, .market_id = order.mMarketId, .uniq_id = id, .num = num});
    }

    Routine Buy(int num) {
        if (item().rest_num < num) co_return QuickDialog(T("shop_stock_shortage"));
        if (holding() < priceOf(num)) co_return QuickDialog(T("shop_resource_shortage", ToLbl(item().cost)));
        if (!co_await Confirm(Confirmation(num))) co_return;
        auto reply = co_await Job(BuyRequest(num), {.stays = true});
        mBuilder->mModel->SetResponse(reply);
        if (mBuilder->mRorizIrodiModel) mBuilder->mRorizIrodiModel->mIsDataDirty = true;
        QuickDialog(T("shop_purchase_complete", item().name, piecesIn(num)), [] { Util::Resource::PlayResourceAnim(); });
        Close();
    }
};

SCREEN("Prefabs/Home/win_home_shop_selection_of_numbers")

}  // namespace
}  // namespace Palvo::Scenes::ShopSelectWindow
