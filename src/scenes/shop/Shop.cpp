// The exchange shop, and that of a championship: goods for coins, tokens and other items.
#include "api/Shop.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "api/Scout.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/features/RorizIrodiModel.h"
#include "model/features/ShopModel.h"
#include "scenes/shop/ItemExchange.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::Shop {
namespace {

using namespace HttpRequest;

constexpr int kItemTab = int(ShopCategory::Tab4);
// The category of each tab, for each shop.
constexpr int kCategories[][4] = {
    {GameDef::MARKET_CATEGORY_COIN, GameDef::MARKET_CATEGORY_ARENA, GameDef::MARKET_CATEGORY_RING,
        GameDef::MARKET_CATEGORY_ITEM_FREENUM},
    {GameDef::MARKET_CATEGORY_CS_TROPHY_RECOMMEND, GameDef::MARKET_CATEGORY_CS_TROPHY_PLAYER,
        GameDef::MARKET_CATEGORY_CS_TROPHY_ITEM, GameDef::MARKET_CATEGORY_CS_TROPHY_EXCHANGE},
};

// What the user can pay with on this tab, and when its goods change.
struct Strip : Component, OwnLook {
    ELEMENT(Label, mResource);
    ELEMENT(Shared::CountDownTimer, mNextUpdate);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, heading);
    ELEMENT(Shared::RadioBtn, mRadio4BtnPi, top);
    ELEMENT(Strip, mStrip, top);
    ELEMENT(List<ShopItemListCell>, mItemList, text("shop_noItem"), icon("cube"));
    ELEMENT(ShopItem2DList, mItem2DList);  // takes the place of mItemList for goods that are paid with items
    ELEMENT(ItemExchange, mItemExchange);  // takes the place of mItem2DList once the user has tapped one of these
};

class Scene : public Screen<Builder, View> {
    bool isOfChampionship() const { return mBuilder->mtype == ShopType::Arena; }  // in spite of that name
    bool isForPhotos() const { return bool(mBuilder->mRorizIrodiModel); }
    int tab() const { return int(mBuilder->mLastSelectedTabIndex); }

    Ref<RORUR::Http::Request> ListRequest() const {
        if (isOfChampionship()) return PvPChampionship::PvPCSMarketListRequest::Create(mBuilder->mEventID);
        int mode = isForPhotos() ? GameDef::MARKET_VIEW_MODE_RORIZIRODI : GameDef::MARKET_VIEW_MODE_NORMAL;
        return HttpRequest::Shop::MarketListRequest::Create(mode);
    }

    void Load() override {
        if (isOfChampionship() && !mBuilder->mEventID) return logError("eventIDが空です");
        AddJob(ListRequest(), [this](auto reply) { mModel = New<ShopModel>(reply); });
    }

    void Show() override {
        if (!mModel) return Close();
        mView->mTitleTxt->SetText(T(isOfChampionship() ? "pvp_shop_title" : "shop_title"));
        mView->mItem2DList->mExchangeClick = bind(this, &Scene::OpenExchangePanel);
        mModel->Observers += bind(this, &Scene::UpdateContent);
        SetRadioBtn();
        SetContent(kKeepsPlace);
    }

    void SetRadioBtn() {
        using enum Dialog::Resource;
        auto& tabs = *mView->mRadio4BtnPi;
        auto select = bind(this, [this](int chosen) {
            mBuilder->mLastSelectedTabIndex = ShopCategory(chosen);
            SetContent(!kKeepsPlace);
        });

        tabs.SetActive(!isForPhotos());  // who opens the shop for photos has chosen the tab already
        if (isOfChampionship()) {
            return tabs.SetBtns({T("pvp_shop_title_recommend"), T("pvp_shop_title_player"), T("pvp_shop_title_item"),
                                    T("pvp_shop_title_conversion")},
                select, tab());
        }

        tabs.SetBtnsWithIcon({Coin, Ring, MedalGold, Item}, select, tab());
        if (!mModel->Offers(GameDef::MARKET_CATEGORY_ITEM_FREENUM)) tabs.SetLock(kItemTab, T("shop_item_exchange_is_locked_msg"));

        for (auto& badge : mModel->Data->menu_square_badge_list) {
            int type = badge->menu_badge_type;
            if (type == GameDef::MENU_BADGE_TYPE_MARKET_TAB_MEDAL) tabs.Badge(int(ShopCategory::Tab3)).SetSquare(badge->info);
            if (type == GameDef::MENU_BADGE_TYPE_MARKET_TAB_ITEM) tabs.Badge(kItemTab).SetSquare(badge->info);
        }
    }

    ShopOrder Order() const {
        return {.mShopCat = mBuilder->mLastSelectedTabIndex,
            .mShopType = mBuilder->mtype,
            .mEventID = mBuilder->mEventID,
            .mModel = mModel,
            .mRorizIrodiModel = mBuilder->mRorizIrodiModel};
    }

    int category() const {
        constexpr int kNormalShop = 0, kChampionshipShop = 1;
        int category = kCategories[isOfChampionship() ? kChampionshipShop : kNormalShop][tab()];
        // What photo players need is sold for the paid currency, and takes the place of the other items.
        bool isItems = category == GameDef::MARKET_CATEGORY_ITEM_FREENUM;
        return isItems && isForPhotos() ? int(GameDef::MARKET_CATEGORY_CP) : category;
    }

    Array<Market> markets() const {
        return mModel->Data->market_list.where([wanted = category()](auto& market) { return market->category == wanted; });
    }

    static constexpr bool kKeepsPlace = true;
    void SetContent(bool keepsPlace) {
        bool use2DList = category() == GameDef::MARKET_CATEGORY_ITEM_FREENUM;
        // A new record of the place, since the list that was shown until now still notes its position in the old one.
        auto place = New<ListPlace>();
        if (keepsPlace) place->position = mBuilder->mScrollPosSnapshot->position;
        mBuilder->mScrollPosSnapshot = place;

        mView->mItemList->SetActive(!use2DList);
        mView->mItem2DList->SetActive(use2DList);
        mView->mItemExchange->SetActive(false);
        if (use2DList) {
            mView->mItem2DList->ShowItemList(markets(), mModel, place);
            Explain(mModel->Data->guide_item_exchange_top);
        } else {
            mGoods = SortItemList(markets());
            mView->mItemList.Show(mGoods, bind(this, &Scene::Fill));
            mView->mItemList->Keep(place);
        }
        SetStrip();
    }

    // Called after a purchase, and when goods were renewed.
    void UpdateContent() {
        // Whoever has exchanged an item comes back to the grid of items.
        if (!mView->mItemList.node()->active()) return SetContent(kKeepsPlace);

        // The list keeps its array, which is filled anew: with another one, all rows would fade in again, only to show another
        // number.
        mGoods.clear();
        mGoods.addAll(SortItemList(markets()));
        mView->mItemList->Refresh();
        SetStrip();
    }

    void Fill(ShopItemListCell& cell, ItemData& good) {
        ShopOrder order = Order();
        order.mItem = good.mItem;
        order.mMarketId = good.mMarket->market_id;
        bool isOnlyOnce = good.mMarket->only_once > 0;  // never comes back once it is sold out
        cell.SetCell(order, isOnlyOnce);
    }

    String Holdings() const {
        auto held = [](int type, int id, int num) {
            auto prize = New<SSvPrize>();
            prize->type = type;
            prize->id = id;
            return GetItemIconTag(prize) + " " + LocalizedNumberFormat(num);
        };
        auto tokens = [&](const Array<int>& ids) {
            return String::join(
                "   ", ids.map([&](int id) { return held(GameDef::PRIZE_TYPE_ITEM, id, mModel->GetHoldRingNum(id)); }));
        };
        if (isOfChampionship())
            return tokens({ItemDef::TROPHY_PLATINUM, ItemDef::TROPHY_GOLD, ItemDef::TROPHY_SILVER, ItemDef::TROPHY_BRONZE});
        switch (mBuilder->mLastSelectedTabIndex) {
            case ShopCategory::Tab1: return held(GameDef::PRIZE_TYPE_COIN, 0, Context::GetCurrentResourceInfo()->coin);
            case ShopCategory::Tab2: return held(GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA, mModel->Data->hold_pvp_ring_num);
            case ShopCategory::Tab3: return tokens({ItemDef::COIN_SP_GOLD, ItemDef::COIN_SP_SILVER, ItemDef::COIN_SP_BRONZE});
            default: return "";
        }
    }

    void SetStrip() {
        auto& strip = *mView->mStrip;
        // A championship's shop says in words when its goods are renewed. The other shop counts down to that time.
        auto offered = markets();
        auto* renewed = offered.find([](auto& market) { return market->only_once == 0; });
        int64_t reset = renewed && !isOfChampionship() ? int64_t((*renewed)->reset_tm) : 0;
        strip.mResource->SetText(Holdings());
        strip.mNextUpdate->AbortCountDown();
        strip.mNextUpdate->SetText(renewed && isOfChampionship() ? T("pvp_shop_next_update") : String(""));

        // With a time that is over already, the timer would call Reset() again after each reply.
        if (reset > Context::serverTm())
            strip.mNextUpdate->StartTimer(reset, T("shop_next_update") + "[time]", "", bind(this, &Scene::Reset));
        strip.SetActive(!strip.mResource->text().empty() || !strip.mNextUpdate->text().empty());
    }

    // After a refusal, the user stays in the normal shop, but not in that of a championship.
    void Reset() {
        AddIndependentJob(ListRequest(), [this](auto reply) { mModel->SetResponse(reply); }, {.stays = !isOfChampionship()});
    }

    void OpenExchangePanel(const Array<Ref<ItemData>>& siblings, int current) {
        DaskExtensions::DissolveScreen();
        mView->mItem2DList->SetActive(false);
        mView->mItemExchange->SetActive(true);
        mView->mItemExchange->PopulateData(Order(), siblings, current);
        Explain(mModel->Data->guide_item_exchange_how_to);
    }

    void Explain(Ref<SSvGameGuide>& guide) {
        auto once = std::exchange(guide, nullptr);  // taken out of the reply, so that it speaks only once
        if (!once || !once->skit) return;
        SetTabsPale(true);
        mView->StartRoutine(PlayGuide(once, ReportSeen::IfNeeded));
    }

    // While a guide speaks, the tabs are pale. That is all: what can be tapped, and what is locked, stays so.
    void SetTabsPale(bool isPale) { mView->mRadio4BtnPi.node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(isPale ? .5f : 1); }
    void OnResumeScene() override { SetTabsPale(false); }

    void OnBack2PreviousScene() override {
        if (!mModel || !mView->mItemExchange->node().active()) return Screen::OnBack2PreviousScene();
        DaskExtensions::DissolveScreen();
        SetContent(kKeepsPlace);
    }

    Ref<ShopModel> mModel;
    Array<Ref<ItemData>> mGoods;  // what mItemList shows
};

// ---- Looks

void Strip::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.x = 20, .y = 8});
    room(node(), {.width = 1, .height = 60, .growX = 1, .growY = 0});
    say(mResource, 28, kWhite, kLeft);
    say(mNextUpdate, 22, kSoft, kRight);
    room(*mResource.node(), {.width = 1, .growX = 1});
    room(*mNextUpdate.node(), {.width = 290, .growX = 0});
}

SCREEN("Prefabs/Home/win_home_shop")

}  // namespace
}  // namespace Palvo::Scenes::Shop
