// The older, plain shop of the paid currency. No button leads to it, but it still opens by its id. It speaks only Japanese.
#include "model/open/Shop.h"
#include "scenes/shop/Checkout.h"
#include "shell/Context.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::PlainShop {
namespace {

using namespace RORUR::InAppPurchase;

// The texts of PURCHASE_START_RESULT, in its order. The last two have none.
constexpr const char* kAborts[] = {"FAILURE", "ゲーム側システムによる拒否（年齢認証など）", "購入が中断された（ユーザ操作等）",
    "購入が保留された（ファミリー共有など）"};
// The texts of InAppPurchaseException::ErrorCode, which begins at 1.
constexpr const char* kErrors[] = {"商品購入開始時にエラーが発生しました", "商品購入開始登録でエラーが発生しました",
    "商品購入が中断されました", "商品購入が親権者によって保留されています", "商品購入システムの準備でエラーが発生しました",
    "年齢認証が必要です"};

const char* textOf(std::span<const char* const> texts, int index) {
    return size_t(index) < texts.size() ? texts[size_t(index)] : "";
}

struct Row : Component {
    ELEMENT(Button, _btnShopItem, entry, icon("diamond"));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("shop_list_title"));
    ELEMENT(Label, _headlineText, text("shop_title_gb"), top);
    ELEMENT(List<Row>, _gridTrans, text("shop_noItem"), icon("cube"));
    ELEMENT(Button, _btnBackToHome, text("common_dest_type_home"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->_btnBackToHome->onClick = [] { Context::GoHome(); };
        mCheckout = mView->node().AddComponent<Checkout>();
        mCheckout->onStarted = bind(this, [this] { SetInteractable(false); });
        mCheckout->onSuccess =
            bind(this, [this](ProductInfo, int cp) { Tell(Format::text("商品の購入に成功しました。[合計{0}CP所持]", cp)); });
        mCheckout->onAborted = bind(
            this, [this](PURCHASE_START_RESULT result) { Tell(String("PURCHASE ABORTED : \n") + textOf(kAborts, int(result))); });
        mCheckout->onFailed = bind(this, [this](int code, InAppPurchaseException error) {
            Tell(Format::text("{0} :{1}:{2}", code, textOf(kErrors, error.ErrorCode - 1), error.Message));
        });
        mCheckout->onAgeLimit = [](int limit) {
            QuickDialog(
                limit < 0 ? String("購入限度額は無制限です。") : String(Format::text("購入限度額は[{0}]円です。", limit)));
        };
        mCheckout->Open(
            bind(this, [this] { mView->_gridTrans.Show(Manager::Instance()->GetProductInfo(), bind(this, &Scene::Fill)); }));
    }

    void Fill(Row& row, ProductInfo& product) {
        row._btnShopItem->SetText(product.name);
        row._btnShopItem->onClick = bind(this, [this, id = product.product_id] { mCheckout->Buy(id); });
    }

    void Tell(const String& outcome) {
        mView->_headlineText->SetText(outcome);
        SetInteractable(true);
    }

    void SetInteractable(bool interactable) { mView->node().GetComponent<GroupAlpha>()->SetInteractable(interactable); }

    // Gets the birth date from the window that has asked for it. The date is handed over once more whenever the user comes back to
    // this page later. That is before Show() has made the checkout, which then doesn't need it.
    void ReceiveResult(const String&, const String&, const Box& result) override {
        if (mCheckout) mCheckout->TakeBirthDate(result);
    }

    Handle<Checkout> mCheckout;
};

SCREEN("Prefabs/UI/Shop/Shop", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::PlainShop
