// The levels of those who buy the paid currency, a page each, with the set of items that belongs to the level.
#include "api/Prize.h"
#include "api/Shop.h"
#include "model/ext/Numbers.h"
#include "model/open/Dialog.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"
#include "widgets/VipLevelGauge.h"

namespace Palvo::Scenes::VipShop {
namespace {

// What a level brings, and what its set costs.
struct Benefits : Component, OwnLook {
    ELEMENT(Label, mVipLevel);
    ELEMENT(Label, mInfoText);
    ELEMENT(Label, mItemsetTitle);
    ELEMENT(IconCell[4], mItemIcon);
    ELEMENT(Label, mPrePrice);
    ELEMENT(Label, mPrice);
    ELEMENT(Label, mOnceNotice);

    void Show(const HttpRequest::Shop::SSvShopCpVipPrivilege& shown) {
        mVipLevel->SetText(T("vip_gauge_lv", shown.level));
        mInfoText->SetText(shown.detail_text);
        mItemsetTitle->SetText(T("vip_detail_item_list", shown.level));
        FillSlots(mItemIcon, shown.items, [](IconCell& cell, HttpRequest::SSvPrize& prize) { cell.ShowUntouchable(prize); });
        mPrePrice->SetText(T("vip_detail_usual_price") + "  " + LocalizedNumberFormat(shown.original_value));
        mPrice->SetText(Dialog::IconTag(Dialog::Resource::Coin) + " " + LocalizedNumberFormat(shown.sale_value));
        mOnceNotice->SetText(T("vip_detail_purchase_notice", shown.level));
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("vip_detail_title"));
    ELEMENT(VipLevelGauge, mVipGauge, top);
    // One panel serves all the levels: each turn fills it anew. The buttons lie outside it, so
    // they stay when it is hidden.
    ELEMENT(Benefits, mPage);
    ELEMENT(Button, mBackButton, say(""), icon("chevron-left"), span(.13f), bottom);
    ELEMENT(Button, mPurchiaseBtn, text("vip_gauge_go_shop"), filled, span(.7f), bottom);
    ELEMENT(Button, mNextButton, say(""), icon("chevron-right"), span(.13f), bottom);
};

// The first page and every turn go through ShowVipPanel(), which alone changes nowPage and brings
// the panel and the three buttons in line with it.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mVipGauge->Init(T("vip_gauge_back_cpshop"), bind(this, &Scene::Close));
        mView->mVipGauge->Set(mBuilder->mResponse);
        mView->mBackButton->onClick = bind(this, [this] { Turn(-1); });
        mView->mNextButton->onClick = bind(this, [this] { Turn(1); });
        mView->mPurchiaseBtn->onClick = opens<Shop::Builder>();
        ShowVipPanel(mBuilder->mResponse->level);  // levels begin at 0, as pages do
    }

    // The sum may fall outside the list, since ShowVipPanel() brings it back into range.
    void Turn(int step) {
        DaskExtensions::DissolveScreen();
        ShowVipPanel(nowPage + step);
    }

    void ShowVipPanel(int page) {
        auto& pages = mBuilder->mResponse->privileges;
        // The lower bound is applied last, so that an empty list gives 0 and not -1. With 5 pages,
        // a level of 7 opens page 4, the last one; with no pages, min(7, -1) is -1, which max
        // raises to 0.
        nowPage = std::max(0, std::min(page, pages.size() - 1));
        auto shown = pages.get(nowPage);
        // Nothing is found when the list is empty. The panel is then hidden, and the tests of
        // shown below keep it from being read.
        mView->mPage->SetActive(bool(shown));
        mView->mBackButton->SetActive(nowPage > 0);
        // On the last of 5 pages, 4 < 4 hides this arrow. With an empty list, 0 < -1 hides it too.
        mView->mNextButton->SetActive(nowPage < pages.size() - 1);
        // This goes by the page on view, not by the level of the response, so it may change with
        // each turn.
        mView->mPurchiaseBtn->SetInteractable(shown && shown->can_buy == 1);
        if (shown) mView->mPage->Show(*shown);
    }

    int nowPage = 0;
};

// ---- Looks

void Benefits::Dress() {
    using namespace engine::kit;
    column(plate(node()), {.x = kMargin, .y = kMargin}, kGap);
    say(mVipLevel, 36, kGold, kLeft);
    mInfoText->SetStyle(text(26, kWhite, kLeft));
    say(mItemsetTitle, 24, kSoft, kLeft);

    Node& items = row(box(node(), "Items"), {}, kGap, kLeft);
    for (auto& item : mItemIcon) put(items, item);
    Node& price = row(box(node(), "Price"), {}, kMargin, kLeft);
    put(price, mPrePrice, mPrice);
    say(mPrePrice, 24, kSoft, kLeft, kRegular);
    // At 56 against 24, the price to pay stands out from the usual one beside it.
    shout(mPrice, 56);
    Node& notice = row(box(node(), "Notice"), {}, 0, kLeft);
    put(notice, mOnceNotice);
    mOnceNotice->SetStyle(text(22, kSoft, kLeft));
}

SCREEN("Prefabs/Home/win_home_vip_shop")

}  // namespace
}  // namespace Palvo::Scenes::VipShop
