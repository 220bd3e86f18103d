// How often to exchange one item for another.
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "model/ext/Numbers.h"
#include "model/features/RorizIrodiModel.h"
#include "model/features/ShopModel.h"
#include "scenes/shop/Goods.h"
#include "scenes/shop/Trade.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/PressAndHold.h"

namespace Palvo::Scenes::Shop::ItemChangeDialog {
namespace {

constexpr int kMostAtOnce = 9999;  // of what costs nothing and has no limit

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtle, text("change_dialog_title"), heading);
    ELEMENT(Trade, mTrade);
    ELEMENT(Label, mExchangeboxtitle, text("change_dialog_exchange_title"), note);
    ELEMENT(Button, mDnBtn, say(""), icon("minus"), span(.18f));
    ELEMENT(Label, mExchangeNum, span(.42f));
    ELEMENT(Button, mUpBtn, say(""), icon("plus"), span(.18f));
    ELEMENT(Button, mMaxBtn, text("change_dialog_btn_max"), span(.22f));
    ELEMENT(Button, mOkBtn, text("common_ok"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // What the user has, the stock, and how many he may hold each set a limit.
    int MostExchanges() const {
        auto& good = *mBuilder->mItem;
        auto& model = *mBuilder->mModel;
        int most = good.cost->num > 0 ? model.GetItemNum(good.cost->id) / good.cost->num : kMostAtOnce;
        // A stock of 0 means no limit, since this window isn't opened for what is sold out.
        if (good.rest_num) most = std::min(most, good.rest_num);
        int cap = model.Data->flg_item_limit;
        if (cap && good.item->num > 0) most = std::min(most, (cap - good.now_item_count) / good.item->num);
        return std::max(most, 1);  // if the user can't hold even one more, the server tells him
    }

    void Show() override {
        mMost = MostExchanges();
        auto* holder = mView->node().AddComponent<PressAndHold>();
        holder->Repeat(*mView->mUpBtn, bind(this, [this] { SetNum(mNum + 1); }));
        holder->Repeat(*mView->mDnBtn, bind(this, [this] { SetNum(mNum - 1); }));
        mView->mMaxBtn->onClick = bind(this, [this] { SetNum(mMost); });
        mView->mOkBtn->onClick = bind(this, &Scene::OnClickChange);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        SetNum(1);

        // The guide is played only once, but the shop keeps its model.
        auto guide = std::exchange(mBuilder->mModel->Data->guide_item_exchange_quantity, nullptr);
        mView->StartRoutine(PlayGuide(guide));
    }

    void SetNum(int num) {
        mNum = std::clamp(num, 1, mMost);
        int stock = mBuilder->mItem->rest_num;
        mView->mExchangeNum->SetText(T("change_dialog_num", LocalizedNumberFormat(mNum),
            stock ? LocalizedNumberFormat(stock) : T("change_dialog_unlimited")));
        mView->mTrade->Show(*mBuilder, mNum);
        mView->mDnBtn->SetInteractable(mNum > 1);
        mView->mUpBtn->SetInteractable(mNum < mMost);
        mView->mMaxBtn->SetInteractable(mNum < mMost);
    }

    void OnClickChange() {
        auto check = windowFor<ExchangeCheckDialog::Builder>(*mBuilder);
        check->mChangeNum = mNum;
        check->OkCallBack = bind(this, &Scene::Close);
        check->AddScene();
    }

    int mNum = 1;
    int mMost = 1;
};

SCREEN("Prefabs/Home/win_home_exchange_item_select")

}  // namespace
}  // namespace Palvo::Scenes::Shop::ItemChangeDialog
