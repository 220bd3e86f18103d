#pragma once

#include "model/open/Page.h"

// What can be bought, exchanged, and received.
namespace Palvo::Scenes {

namespace Shop {
enum class ShopType { Normal };
struct Builder : Page<"Shop"> { ShopType mtype = ShopType::Normal; };
}
namespace CpShop {
enum class ShopKind { Normal, Limited };
struct Builder : Page<"CpShop"> { ShopKind mShopKind = ShopKind::Normal; };
}
namespace CampaignBonusInfo { struct Builder : Page<"CampaignBonusInfo"> {}; }
namespace PresentBox { struct Builder : Page<"PresentBox"> {}; }

}  // namespace Palvo::Scenes
