// The levels of those who buy the paid currency, a page each, and the set of items that belongs to them.
#include "api/Prize.h"
#include "api/Shop.h"
#include "model/ext/Numbers.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/scene/Screen.h"
#include "widgets/VipLevelGauge.h"

namespace Palvo::Scenes::VipShop {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("vip_detail_title"));
    ELEMENT(VipLevelGauge, mVipGauge, top);
    ELEMENT(Node, mPage);
    ELEMENT(Label, mVipLevel, heading, in(mPage));
    ELEMENT(Label, mInfoText, in(mPage));
    ELEMENT(Label, mItemsetTitle, heading, in(mPage));
    ELEMENT(IconCell[4], mItemIcon, span(.25f), in(mPage));
    ELEMENT(Label, mOnceNotice, note, in(mPage));
    ELEMENT(Fact, mPrePrice, span(.5f), in(mPage));
    ELEMENT(Fact, mPrice, span(.5f), in(mPage));
    ELEMENT(Button, mBackButton, say(""), icon("chevron-left"), span(.13f), bottom);
    ELEMENT(Button, mPurchiaseBtn, text("vip_gauge_go_shop"), filled, span(.7f), bottom);
    ELEMENT(Button, mNextButton, say(""), icon("chevron-right"), span(.13f), bottom);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mVipGauge->Init(T("vip_gauge_back_cpshop"), bind(this, &Scene::Close));
        mView->mVipGauge->Set(mBuilder->mResponse);
        mView->mBackButton->onClick = bind(this, [this] { ShowVipPanel(nowPage - 1); });
        mView->mNextButton->onClick = bind(this, [this] { ShowVipPanel(nowPage + 1); });
        mView->mPurchiaseBtn->onClick = opens<Shop::Builder>();
        ShowVipPanel(mBuilder->mResponse->level);
    }

    void ShowVipPanel(int page) {
        auto& pages = mBuilder->mResponse->privileges;
        nowPage = std::max(0, std::min(page, pages.size() - 1));
        auto shown = pages.get(nowPage);
        mView->mPage->SetActive(bool(shown));
        mView->mBackButton->SetActive(nowPage > 0);
        mView->mNextButton->SetActive(nowPage < pages.size() - 1);
        mView->mPurchiaseBtn->SetInteractable(shown && shown->can_buy == 1);
        if (!shown) return;
        mView->mVipLevel->SetText(T("vip_gauge_lv", shown->level));
        mView->mItemsetTitle->SetText(T("vip_detail_item_list", shown->level));
        mView->mOnceNotice->SetText(T("vip_detail_purchase_notice", shown->level));
        mView->mInfoText->SetText(shown->detail_text);
        FillSlots(mView->mItemIcon, shown->items, [](IconCell& cell, HttpRequest::SSvPrize& prize) { cell.ShowOnly(prize); });
        mView->mPrePrice->Set(T("vip_detail_usual_price"), LocalizedNumberFormat(shown->original_value), palette::kOff);
        mView->mPrice->Set(T("vip_detail_price"), LocalizedNumberFormat(shown->sale_value), palette::kBad);
    }

    int nowPage = 0;
};

SCREEN("Prefabs/Home/win_home_vip_shop")

}  // namespace
}  // namespace Palvo::Scenes::VipShop
