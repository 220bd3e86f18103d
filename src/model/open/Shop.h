#pragma once

#include "model/open/Page.h"

namespace Palvo {
struct StaminaItemModel;
}

// What can be bought, exchanged, and received.
namespace Palvo::Scenes {

namespace Shop {
enum class ShopType { Normal };
struct Builder : Page<"Shop"> { ShopType mtype = ShopType::Normal; };
}
namespace CpShop {
enum class ShopKind { Normal, Limited };
enum class TabType { Cp, Pass };
struct Builder : Page<"CpShop"> {
    ShopKind mShopKind = ShopKind::Normal;
    TabType mTabType = TabType::Cp;
};
}
namespace CampaignBonusInfo { struct Builder : Page<"CampaignBonusInfo"> {}; }
namespace PresentBox { struct Builder : Page<"PresentBox"> {}; }

// More energy for the schedule, by what is owned or for paid currency.
namespace StaminaDialog {
struct Builder : Overlay<"StaminaDialog"> {
    Ref<StaminaItemModel> mModel;
    Callback<Callback<>> mClickUseGBCb;          // pays for one refill, then calls what it is given
    int mNowEn = 0;
};
}  // namespace StaminaDialog

}  // namespace Palvo::Scenes
