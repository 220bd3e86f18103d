/*
 * Turns the shop's answer about VIP points into a level, a slider and two texts. Init gives the
 * button its words and its click, and Set can be called again for each new answer. Both end by
 * setting the badge's key. Dress stacks three rows: the level with the button, the slider with its
 * numbers, and what the next level still needs.
 */
#include "widgets/VipLevelGauge.h"

#include "api/GameDef.h"
#include "api/Shop.h"
#include "engine/T.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "ui/BadgeObj.h"

WIDGET(VipLevelGauge)

void VipLevelGauge::Init(const String& buttonText, const Callback<>& onClick) {
    mSceneChangeBtn->SetText(buttonText);
    mSceneChangeBtn->onClick = onClick;
    SetBadge();
}

void VipLevelGauge::SetBadge() { mBadgePi->SetKey(PALVO::Server::Define::GameDef::MENU_BADGE_TYPE_SHOP_VIP_DETAIL); }

void VipLevelGauge::Set(const Ref<Palvo::HttpRequest::Shop::ShopCpResponse>& shop) {
    mVipLevel->SetText(T("vip_gauge_lv", shop->level));

    // Despite its name, level_up_gauge_max is what the next level still needs. With level_up_gauge_now it makes next_level_cp.
    mNextLevel->SetText(T("vip_gauge_rank_up", shop->level_up_gauge_max));
    mGaugeText->SetText(Format::text("{0}/{1}", shop->level_up_gauge_now, shop->next_level_cp));
    // With 300 points now and 700 still needed, the slider ends at 1000 and stands at 300. The
    // range is set first, so that SetValue already meets the new one.
    mGaugeSlider->maxValue = float(shop->level_up_gauge_now + shop->level_up_gauge_max);
    mGaugeSlider->SetValue(float(shop->level_up_gauge_now));
    SetBadge();
}

// ---- Looks

void VipLevelGauge::Dress() {
    using namespace engine::kit;
    column(plate(node(), kSpecial, 20), {.x = 24, .y = 18}, 10);
    put(row(box(node(), "Level"), {}, kGap), mVipLevel, mSceneChangeBtn);
    shout(mVipLevel, 52);
    // A width of 0 that grows lets the level take what the button, fixed at 220, leaves of the
    // row. The slider does the same beside its numbers.
    room(*mVipLevel.node(), {.width = 0, .height = 72, .growX = 1});
    sized(mSceneChangeBtn, 220, 68);

    put(row(box(node(), "Gauge"), {}, kGap), mGaugeSlider, mGaugeText);
    room(*mGaugeSlider.node(), {.width = 0, .height = 32, .growX = 1});
    mGaugeSlider.node()->GetComponent<Image>()->SetColor(kTroughOnDark);
    say(mGaugeText, 24, kWhite, kRight);
    sized(mGaugeText, 130, 32);
    put(row(box(node(), "Next")), mNextLevel);
    say(mNextLevel, 24, kPale, kLeft, kRegular);
    room(*mNextLevel.node(), {.width = 400, .height = 34, .growX = 1});
}
