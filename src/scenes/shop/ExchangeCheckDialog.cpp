// The last question before items are exchanged, and the exchange.
#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/ResCode.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "model/features/RorizIrodiModel.h"
#include "model/features/ShopModel.h"
#include "scenes/shop/Trade.h"
#include "shell/Context.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Shop::ExchangeCheckDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtle, text("change_dialog_check_title"), heading);
    ELEMENT(Trade, mTrade);
    ELEMENT(Label, mCaution, text("change_dialog_check_caution"), note);
    ELEMENT(Button, mOkBtn, text("change_dialog_check_ok_btn"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The builder serves as the order itself, and the count chosen earlier is passed beside
        // it.
        mView->mTrade->Show(*mBuilder, mBuilder->mChangeNum);
        mView->mOkBtn->onClick = bind(this, &Scene::OnClickChange);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    // Sends the exchange and closes the dialog when the server agrees. A refusal for too many held
    // items returns to the window below; any other refusal leads home, away from lists that may no
    // longer hold.
    void OnClickChange() {
        auto refused = [this](int code) {
            // The user would hold too many of this item. In the window below, he can choose fewer.
            if (code == ResCode::MARKET_BUY_HOLD_ITEM_NUM_LIMIT_OVER) Close();
            else Context::GoHome();
        };
        // `num` counts exchanges, not pieces: one exchange may bring several pieces.
        AddIndependentJob(HttpRequest::Shop::MarketBuyExecRequest::Create({.mode = GameDef::MARKET_VIEW_MODE_NORMAL,
                              .market_id = mBuilder->mMarketId,
                              .uniq_id = mBuilder->mItem->lineup_uniq_id,
                              .num = mBuilder->mChangeNum}),
            [this](auto reply) {
                // The model takes the reply before the completion window opens and OkCallBack()
                // runs, so what follows finds the new state.
                mBuilder->mModel->SetResponse(reply);
                // This model is optional in the builder. The flag marks its data as outdated by
                // the exchange.
                if (mBuilder->mRorizIrodiModel) mBuilder->mRorizIrodiModel->mIsDataDirty = true;
                // Turns exchanges into pieces for the message: 3 exchanges of a good with 10
                // pieces each show 30.
                OpenCompWindow(mBuilder->mItem->item->num * mBuilder->mChangeNum);
            },
            {.onLogicError = refused});
    }

    void OpenCompWindow(int obtained) {
        // The resource animation is the dialog's callback, so it doesn't play behind the message.
        QuickDialog(T("shop_purchase_complete", mBuilder->mItem->name, obtained), [] { Util::Resource::PlayResourceAnim(); });
        Close();
        mBuilder->OkCallBack();
    }
};

SCREEN("Prefabs/Home/win_home_exchange_check")

}  // namespace
}  // namespace Palvo::Scenes::Shop::ExchangeCheckDialog
