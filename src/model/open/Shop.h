#pragma once

#include "engine/Array.h"
#include "engine/ui/ListPlace.h"
#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
class ShopModel;
struct StaminaItemModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvMarketItem;
struct SSvPlayerDetailDisplay;
struct SSvPrize;
struct SSvPrizeDialog;
struct SSvScheEnRecoveryItemInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvLimitedOffer;
struct SSvSaleCpShop;
}  // namespace Palvo::HttpRequest::Common
namespace Palvo::HttpRequest::Home {
struct PresentListResponse;
struct PresentRecvLogListResponse;
}  // namespace Palvo::HttpRequest::Home
namespace Palvo::HttpRequest::Shop {
struct ShopCpResponse;
struct SSvShopLimitedOfferItem;
struct SSvShopPremiumPassPrivilege;
}  // namespace Palvo::HttpRequest::Shop
namespace Palvo {
class RorizIrodiModel;
}

// What can be bought, exchanged, and received.
namespace Palvo::Scenes {

namespace ShopTop {
struct Builder : Page<"ShopTop"> {
    // What the home screen was told, for a user who comes from there.
    Ref<HttpRequest::Common::SSvLimitedOffer> mLimitedOffer;
    Ref<HttpRequest::Common::SSvSaleCpShop> mSaleCpShop;
    Ref<HttpRequest::SSvGameGuide> mGuide;
};
}  // namespace ShopTop
namespace Shop {
enum class ShopType { Normal, Arena };               // Arena is the shop of the championship, whatever its name says
enum class ShopCategory { Tab1, Tab2, Tab3, Tab4 };  // usually goods for coins, rings, medals and items
struct Builder : Page<"Shop"> {
    ShopType mtype = ShopType::Normal;
    int mEventID = 0;                       // the championship whose shop it is
    bool mIsFromArena = false;              // opened from the arena, the normal shop begins with the goods that cost rings
    Ref<RorizIrodiModel> mRorizIrodiModel;  // with it, the shop has only what photo players need
    ShopCategory mLastSelectedTabIndex = ShopCategory::Tab1;
    Ref<ListPlace> mScrollPosSnapshot = New<ListPlace>();
    void ChangeScene() override;
};
}  // namespace Shop
namespace CpShop {
enum class ShopKind { Normal, Limited };
enum class TabType { Cp, Pass };
struct Builder : Page<"CpShop"> {
    ShopKind mShopKind = ShopKind::Normal;
    TabType mTabType = TabType::Cp;
    void ChangeScene() override;  // opens the shop, or says that it is locked
};
}  // namespace CpShop
// The older shop of the paid currency, to which no button leads.
namespace PlainShop {
struct Builder : Page<"_Shop"> {};
}  // namespace PlainShop
// What users get for having bought much.
namespace VipShop {
struct Builder : Page<"VipShop"> {
    Ref<HttpRequest::Shop::ShopCpResponse> mResponse;
};
}  // namespace VipShop
// What a pass brings.
namespace MonthlyPassDetail {
struct Builder : Overlay<"MonthlyPassDetail"> {
    Ref<HttpRequest::Shop::SSvShopPremiumPassPrivilege> mPrivilege;
};
}  // namespace MonthlyPassDetail
// What a limited offer holds.
namespace LimitedOfferBenefitInfo {
struct Builder : Overlay<"LimitedOfferBenefitInfo"> {
    String mProductName;  // in the store
    Ref<HttpRequest::Shop::SSvShopLimitedOfferItem> mLimitedOfferItem;
};
}  // namespace LimitedOfferBenefitInfo
// The bonus campaigns that are running.
namespace CampaignBonusInfo {
struct Builder : Page<"CampaignBonusInfo"> {};
}  // namespace CampaignBonusInfo
// What the server holds for the user, and what he has received of it.
namespace PresentBox {
enum class ListType { Item, Player, History };
struct Builder : Page<"PresentBox"> {
    ListType mInitTabType = ListType::Item;
    Ref<ListPlace> mScrollPosSnapshot = New<ListPlace>();
    Ref<HttpRequest::Home::PresentListResponse> mItemRespCache, mPlayerRespCache;
    bool mIsPlayerRespDirty = false;  // mPlayerRespCache is out of date
    Ref<HttpRequest::Home::PresentRecvLogListResponse> mLogRespCache;
};
}  // namespace PresentBox

// One good of the exchange shop, on its way through the windows that sell it.
struct ShopOrder {
    Shop::ShopCategory mShopCat = Shop::ShopCategory::Tab1;
    Shop::ShopType mShopType = Shop::ShopType::Normal;
    int mEventID = 0;
    Ref<ShopModel> mModel;
    Ref<RorizIrodiModel> mRorizIrodiModel;
    Ref<HttpRequest::SSvMarketItem> mItem;
    int mMarketId = 0;  // the part of the shop that has it, as requests name it
};
// Asks how many to buy, and buys.
namespace ShopSelectWindow {
struct Builder : Overlay<"ShopSelectWindow">, ShopOrder {};
}  // namespace ShopSelectWindow
// Asks how often to exchange items; the next window confirms that, and does it.
namespace Shop::ItemChangeDialog {
struct Builder : Overlay<"Shop.ItemChangeDialog">, ShopOrder {};
}  // namespace Shop::ItemChangeDialog
namespace Shop::ExchangeCheckDialog {
struct Builder : Overlay<"Shop.ExchangeCheckDialog">, ShopOrder {
    int mChangeNum = 1;
    Callback<> OkCallBack;  // after the exchange
};
}  // namespace Shop::ExchangeCheckDialog

// Refills the energy for the schedule, with items or for CP.
namespace StaminaDialog {
struct Builder : Overlay<"StaminaDialog"> {
    Ref<StaminaItemModel> mModel;
    Callback<Callback<>> mClickUseGBCb;  // pays for one refill, then calls what it is given
    int mNowEn = 0;                      // the energy that the user has
};
namespace CostChoice {
struct Builder : Overlay<"StaminaDialog.CostChoice"> {
    Ref<StaminaItemModel> mModel;
    Ref<HttpRequest::SSvScheEnRecoveryItemInfo> mUseItem;
    int mNowEn = 0;
    Callback<int> mClickOKBtnCb;  // called with how many to use
};
}  // namespace CostChoice
}  // namespace StaminaDialog

// ---- What the user has just received

// One thing, and lines of text about it.
namespace ItemGet {
struct Builder : Overlay<"ItemGet"> {
    struct IconArgument {
        enum Type { None, Item, FanService } mType = None;
        Ref<HttpRequest::SSvPrize> mPrize;
        int mFanServiceId = 0;
    } mIconFactoryArgument;
    String mMessage;
    Array<String> mItems;
    Callback<> mClosedCb;
};
}  // namespace ItemGet

struct ReceivedPrizes {
    Ref<HttpRequest::SSvPrizeDialog> mPrizeDialog;
    // The records of the wears among the prizes, in the same order.
    Array<Ref<ClWearData>> mWearDataList;
    bool mIsPlayerTouchable = false, mIsManagerTouchable = false;  // their cards open their details
    Callback<> mOnViewHideCb, mOnCloseClickedCb;                   // both are called once the window has closed, in this order
};

// Up to eight prizes.
namespace ItemGetMulti {
struct Builder : Overlay<"ItemGetMulti">, ReceivedPrizes {
    // Set by stories and tutorials; the window doesn't need them.
    int mId = 0;
    bool mIsAuto = false;
};
}  // namespace ItemGetMulti

// Any number of prizes.
namespace ItemGetMultiAll {
struct Builder : Overlay<"ItemGetMultiAll">, ReceivedPrizes {
    bool mPlaySe = true;
    bool mShowGetInfo = false;      // says that the prizes have been received
    bool mIsSpecialReward = false;  // has stars beside the title
    bool mUseCloseBtn = false;      // the button says "Close" and not "OK"
    bool mIsWearTouchable = false;  // holding a piece of gear opens its details
    bool mIsWearTapDetail = false;  // a tap opens them too
    Callback<> mOnBackCb;           // called at once when the user closes the window, before it has gone
};
}  // namespace ItemGetMultiAll

// ---- Two windows that ask for a date of birth. The screen below receives it as the result; none when the user goes back.

// The user types the date.
namespace AgeVerification {
struct Result : Object {
    int year = 0, month = 0, day = 0;
};
struct Args : Overlay<"AgeVerification"> {
    int year = 1970, month = 1, day = 1;  // what the fields show at first
};
}  // namespace AgeVerification

// The user chooses year and month from lists.
namespace AgeVerificationWindow {
struct Builder : Overlay<"AgeVerificationWindow"> {
    int year = 0, month = 0, day = 0;  // what is chosen at first; with 0, the first entry
};
}  // namespace AgeVerificationWindow

// ---- Others

// Rewards for playing the maker's other games.
namespace PellaWeb {
struct Builder : Page<"PellaWeb"> {};
}  // namespace PellaWeb

// The items that the user holds.
namespace ItemList {
struct Builder : Page<"ItemList"> {};
}  // namespace ItemList

// What a prize is.
namespace ItemDetail {
struct Builder : Overlay<"ItemDetail"> {
    int mId = -1, mType = -1;
    int mSetLayer = 0;                                 // the sorting order of its canvas, if it has to lie over something else
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayer;  // the player, if the prize is one
};
}  // namespace ItemDetail

}  // namespace Palvo::Scenes
