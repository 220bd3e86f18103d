#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo {
class ClWearData;
struct StaminaItemModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvPlayerDetailDisplay;
struct SSvPrizeDialog;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvLimitedOffer;
struct SSvSaleCpShop;
}  // namespace Palvo::HttpRequest::Common

// What can be bought, exchanged, and received.
namespace Palvo::Scenes {

namespace ShopTop {
struct Builder : Page<"ShopTop"> {
    // As home was told, for who comes from there.
    Ref<HttpRequest::Common::SSvLimitedOffer> mLimitedOffer;
    Ref<HttpRequest::Common::SSvSaleCpShop> mSaleCpShop;
    Ref<HttpRequest::SSvGameGuide> mGuide;
};
}  // namespace ShopTop
namespace Shop {
enum class ShopType { Normal };
struct Builder : Page<"Shop"> {
    ShopType mtype = ShopType::Normal;
};
}  // namespace Shop
namespace CpShop {
enum class ShopKind { Normal, Limited };
enum class TabType { Cp, Pass };
struct Builder : Page<"CpShop"> {
    ShopKind mShopKind = ShopKind::Normal;
    TabType mTabType = TabType::Cp;
};
}  // namespace CpShop
namespace CampaignBonusInfo {
struct Builder : Page<"CampaignBonusInfo"> {};
}  // namespace CampaignBonusInfo
namespace PresentBox {
struct Builder : Page<"PresentBox"> {};
}  // namespace PresentBox

// More energy for the schedule, by what is owned or for paid currency.
namespace StaminaDialog {
struct Builder : Overlay<"StaminaDialog"> {
    Ref<StaminaItemModel> mModel;
    Callback<Callback<>> mClickUseGBCb;  // pays for one refill, then calls what it is given
    int mNowEn = 0;
};
}  // namespace StaminaDialog

}  // namespace Palvo::Scenes

namespace Palvo::Scenes::ItemGetMulti {
struct Builder : Overlay<"ItemGetMulti"> {
    int mId = 0;
    bool mIsAuto = false;
    Ref<HttpRequest::SSvPrizeDialog> mPrizeDialog;
    Array<Ref<ClWearData>> mWearDataList;  // of the wears among them, in their order
    Callback<> mOnCloseClickedCb;          // once it has closed
};
}  // namespace Palvo::Scenes::ItemGetMulti

// What the player has just received.
namespace Palvo::Scenes {

// Any number of prizes.
namespace ItemGetMultiAll {
struct Builder : Overlay<"ItemGetMultiAll"> {
    Ref<HttpRequest::SSvPrizeDialog> mPrizeDialog;
    Array<Ref<ClWearData>> mWearDataList;  // of the wears among them, in their order
    bool mPlaySe = true, mShowGetInfo = false;
    Callback<> mOnCloseClickedCb;  // once it has closed
};
}  // namespace ItemGetMultiAll

// What the shops ask and offer beside their goods.
// Both ask for a date of birth. The screen below receives it as the result; none when the user goes back.
namespace AgeVerification {
struct Result : Object {
    int year = 0, month = 0, day = 0;
};
struct Args : Overlay<"AgeVerification"> {
    int year = 1970, month = 1, day = 1;
};  // typed
}  // namespace AgeVerification
namespace AgeVerificationWindow {
struct Builder : Overlay<"AgeVerificationWindow"> {
    int year = 0, month = 0, day = 0;
};  // chosen, without the day
}  // namespace AgeVerificationWindow

namespace PellaWeb {
struct Builder : Page<"PellaWeb"> {};
}  // namespace PellaWeb

namespace ItemList {
struct Builder : Page<"ItemList"> {};
}  // namespace ItemList

namespace ItemDetail {
struct Builder : Overlay<"ItemDetail"> {
    int mId = -1, mType = -1, mSetLayer = 0;
    Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayer;
};
}  // namespace ItemDetail

}  // namespace Palvo::Scenes
