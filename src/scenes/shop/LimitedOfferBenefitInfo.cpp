// What a limited offer holds.
#include "api/Prize.h"
#include "api/Shop.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::LimitedOfferBenefitInfo {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mItemNameText, heading);
    ELEMENT(IconCell, mItemIconPI);
    ELEMENT(Label, mDetailText);
    ELEMENT(List<IconCell>, mBonusItem, columns(4), icon("cube"));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& offer = *mBuilder->mLimitedOfferItem;
        auto privilege = offer.privilege ? offer.privilege : New<HttpRequest::Shop::SSvShopLimitedOfferPrivilege>();
        mView->mItemIconPI->ShowUntouchable(*offer.item, ItemIcon::NumFormatType::NoDisp);
        mView->mItemNameText->SetText(mBuilder->mProductName);
        mView->mDetailText->SetText(privilege->detail_text);
        mView->mBonusItem->SetActive(!privilege->items.empty());
        mView->mBonusItem.Show(privilege->items, [](IconCell& cell, HttpRequest::SSvPrize& prize) {
            cell.mItemIcon->UpdateContents({.mType = prize.type, .mId = prize.id, .mNum = prize.num, .mIsPlaySe = true});
        });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Home/win_home_limited_offer_benefits")

}  // namespace
}  // namespace Palvo::Scenes::LimitedOfferBenefitInfo
