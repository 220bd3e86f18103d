#include "widgets/VipLevelGauge.h"

#include "api/GameDef.h"
#include "api/Shop.h"
#include "engine/T.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "ui/BadgeObj.h"

WIDGET(VipLevelGauge)

void VipLevelGauge::Init(const String& button, const Callback<>& onClick) {
    mSceneChangeBtn->SetText(button);
    mSceneChangeBtn->onClick = onClick;
    SetBadge();
}

void VipLevelGauge::SetBadge() { mBadgePi->SetKey(PALVO::Server::Define::GameDef::MENU_BADGE_TYPE_SHOP_VIP_DETAIL); }

void VipLevelGauge::Set(const Ref<Palvo::HttpRequest::Shop::ShopCpResponse>& shop) {
    mVipLevel->SetText(T("vip_gauge_lv", shop->level));
    mNextLevel->SetText(T("vip_gauge_rank_up", shop->level_up_gauge_max));
    mGaugeText->SetText(Format::text("{0}/{1}", shop->level_up_gauge_now, shop->next_level_cp));
    mGaugeSlider->maxValue = float(shop->level_up_gauge_now + shop->level_up_gauge_max);
    mGaugeSlider->SetValue(float(shop->level_up_gauge_now));
    SetBadge();
}
