// What a pass brings.
#include "api/Prize.h"
#include "api/Shop.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MonthlyPassDetail {
namespace {

// Fills the window that explains a pass. The captions are fixed keys, while the benefit text, the
// warning, the prizes and the link come from the privilege in the builder. Show() reads it once,
// and after that only the two buttons act: one opens the web page with the details, the other
// closes the window.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("montly_pass_detail_title"));
    ELEMENT(Label, mBenefitTxt, text("montly_pass_detail_benefit_text"));
    ELEMENT(Label, mClubTtlTxt, text("montly_pass_detail_benefit_title_1"), heading);
    ELEMENT(Label, mContentTxt);
    ELEMENT(Label, mDailyTtlTxt, text("montly_pass_detail_benefit_title_2"), heading);
    ELEMENT(Label, mPresentTxt, text("montly_pass_detail_premium_present"));
    ELEMENT(IconCell[4], mIcons, span(.25f));
    ELEMENT(Label, mAttentionTxt, text("montly_pass_detail_attention"), note);
    ELEMENT(Label, mCautionTtlTxt, text("montly_pass_detail_caution_title"), heading);
    ELEMENT(Label, mWarningTxt, note);
    ELEMENT(Button, mDetailBtn, text("shop_detail"));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Whoever opens this screen must have set the privilege, since it is read right away.
        auto& privilege = *mBuilder->mPrivilege;
        mView->mContentTxt->SetText(privilege.detail_text);
        mView->mWarningTxt->SetText(privilege.warning_text);
        FillSlots(
            mView->mIcons, privilege.items, [](IconCell& cell, HttpRequest::SSvPrize& prize) { cell.ShowUntouchable(prize); });
        // The callback keeps its own copy of the address, so a tap doesn't need the privilege any
        // more.
        mView->mDetailBtn->onClick = unbound([url = privilege.info_url] { Webview::Show(url); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Home/win_home_pass_shop_benefits")

}  // namespace
}  // namespace Palvo::Scenes::MonthlyPassDetail
