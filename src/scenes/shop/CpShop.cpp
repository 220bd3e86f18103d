// What is sold for real money: the paid currency, passes or limited offers.
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Shop.h"
#include "common/AppSettings.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/open/Shop.h"
#include "scenes/shop/Checkout.h"
#include "scenes/shop/ProductCell.h"
#include "shell/Resource.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"
#include "widgets/Banner.h"

namespace Palvo::Scenes::CpShop {
namespace {

using namespace HttpRequest::Shop;
using ProductInfo = Checkout::ProductInfo;
using namespace RORUR::InAppPurchase;
using Build = Palvo::Base::AppSettings::Manager;

// By PURCHASE_START_RESULT.
constexpr const char* kAborts[] = {"iap_abort_failure", "iap_abort_reject", "iap_abort_aborted", "iap_abort_deferred"};
// By InAppPurchaseException::ErrorCode, which begins at 1.
constexpr const char* kErrors[] = {"iap_error_selectproduct", "iap_error_startpurchase", "iap_error_failedmessage",
    "iap_error_deferredmessage", "iap_error_setupfailed", "iap_error_needcheckage"};

// Rather the most general words than an empty window.
String textOf(std::span<const char* const> keys, int index) {
    // The cast turns a negative index into a huge one, so a single comparison guards both ends.
    // For kErrors, index 5 is the last text, and index 6 or -1 falls back to kAborts[0].
    return T(size_t(index) < keys.size() ? keys[size_t(index)] : kAborts[0]);
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, heading);
    ELEMENT(Shared::Banner, mBanner, top, banner);
    ELEMENT(List<ProductCell>, mCells, text("shop_noItem"), icon("cube"));
    ELEMENT(Label, mVKQLawText, note, bottom);
    ELEMENT(Button, mExtensionInfoBtnPi, text("shop_extend_info"));
    ELEMENT(Button, mCpInfoBtnPi, text("shop_detail"));
    ELEMENT(Button, mLegalInfoBtnPi, text("shop_VKQL"));
};

class Scene : public Screen<Builder, View> {
    bool isLimited() const { return mBuilder->mShopKind == ShopKind::Limited; }
    // The limited shop comes before the tab: a builder with ShopKind::Limited counts as limited
    // even if its tab is Pass. ListUpdate() asks in the same order.
    bool isPass() const { return !isLimited() && mBuilder->mTabType == TabType::Pass; }

    void Show() override {
        bool needsLegalInfo = Build::Instance()->destination() != Build::INTERNATIONAL;
        mView->mTitleTxt->SetText(T(isLimited() ? "shop_list_limited_title" : "shop_list_title"));
        // Hidden until ShowPasses() gets a banner with its reply; the other two kinds of shop
        // never turn it on.
        mView->mBanner->SetActive(false);

        mView->mExtensionInfoBtnPi->SetActive(isPass());
        // Belongs to the list of paid currency alone. Its tap is set in ShowPacks(), since the
        // dialog needs the amounts from the reply.
        mView->mCpInfoBtnPi->SetActive(needsLegalInfo && !isPass() && !isLimited());
        mView->mLegalInfoBtnPi->SetActive(needsLegalInfo);
        mView->mLegalInfoBtnPi->onClick = [] { Webview::Show(Palvo::Base::ConstUrl::s_ORDER_PAYMENT_URL); };

        // The checkout hangs on the view's node and so lives as long as the view. Its callbacks
        // are set before Open(), because opening first completes purchases left unfinished, and
        // their outcome must find a receiver.
        mCheckout = mView->node().AddComponent<Checkout>();
        // Locks the page while a purchase runs. Success, abort and failure all end in Tell(),
        // which unlocks it again, so a new outcome must go through Tell() as well.
        mCheckout->onStarted = bind(this, [this] { SetViewInteractable(false); });
        mCheckout->onSuccess = bind(this, [this](const ProductInfo& product, int cp) {
            bool isNamed = !product.name.empty();  // not when the purchase lies in the present box
            Tell(isNamed ? T("iap_success", product.name) : T("iap_success_transaction", cp));
        });
        mCheckout->onAborted = bind(this, [this](PURCHASE_START_RESULT result) { Tell(textOf(kAborts, int(result))); });
        // ErrorCode begins at 1 and the table at 0, so code 1 gives "iap_error_selectproduct".
        mCheckout->onFailed =
            bind(this, [this](int, InAppPurchaseException error) { Tell(textOf(kErrors, error.ErrorCode - 1)); });
        mCheckout->onAgeLimit = [](int limit) { QuickDialog(limit < 0 ? T("iap_age_nolimit") : T("iap_age_limit", limit)); };
        // The list waits until the store is ready, since ShowCells() matches the server's goods
        // against the store's products.
        mCheckout->Open(bind(this, &Scene::ListUpdate));
    }

    // Asks the server for the goods and lists them. `show` then does what only this reply needs.
    template <class Request>
    void Ask(void (Scene::*show)(typename Request::Response&) = nullptr) {
        PurchaseConfig config = Manager::PurchaseConfigInfo();
        // If the request fails, an empty list is shown, so that the page has its "no item" text
        // instead of old goods.
        AddIndependentJob(Request::Create(config.platform_id, config.store_id),
            [this, show](auto reply) {
                Util::Resource::PlayCPAnim(reply->possession_cp);
                ShowCells(reply->items);
                // Null for limited offers, which need nothing beyond the cells.
                if (show) (this->*show)(*reply);
            },
            {.onError = [this] { ShowCells(Array<Ref<SSvShopCpItem>>(0)); }, .stays = true});
    }

    // Runs when the store is ready and again after each outcome told by Tell(), so the goods and
    // the owned currency are fetched anew.
    void ListUpdate() {
        if (isLimited()) Ask<ShopLimitedOfferRequest>();
        else if (isPass()) Ask<ShopPremiumPassRequest>(&Scene::ShowPasses);
        else Ask<ShopCpRequest>(&Scene::ShowPacks);
    }

    // What the store doesn't know can't be bought.
    template <class Item>
    void ShowCells(const Array<Ref<Item>>& items) {
        auto products = Manager::Instance()->GetProductInfo();
        // Holds `products` by value, and the cell callback below holds its own copy of this
        // lambda, so cells can still be filled after ShowCells() has returned.
        auto productOf = [products](const Item& item) {
            return products.find([&](auto& product) { return product.product_id == item.product_id; });
        };
        mView->mCells.Show(items.where([&](auto& item) { return productOf(*item) != nullptr; }),
            bind(this, [this, productOf](ProductCell& cell, Item& item) {
                // The result of productOf() can be dereferenced here because the where() above has
                // dropped the items without a product.
                cell.Init(*productOf(item), item);
                // Copies the product id, as the tap comes long after the reference to the item has
                // gone.
                cell.mPurchaseBtn->onClick = bind(this, [this, id = item.product_id] { OnPurchaseItem(id); });
            }));
    }

    void ShowPacks(ShopCpResponse& reply) {
        Context::SetBadgeInfo(reply.menu_badge_list);
        // Copies possession_cp out of the reply, which is passed by reference and isn't kept by
        // this scene. Without it, a tap does nothing.
        mView->mCpInfoBtnPi->onClick = unbound([owned = reply.possession_cp] {
            if (owned)
                QuickDialog(T("shop_detail_gb", LocalizedNumberFormat(owned->charge_cp), LocalizedNumberFormat(owned->free_cp)));
        });
    }

    void ShowPasses(ShopPremiumPassResponse& reply) {
        Context::SetPremiumPass(reply.premium_pass_list);
        Context::SetBadgeInfo(reply.menu_badge_list);
        mView->mBanner->SetActive(bool(reply.banner));
        // The banner is optional in the reply, so it is set only if there is one.
        if (reply.banner) mView->mBanner->Set(reply.banner);
        if (Build::Instance()->destination() == Build::JAPAN) mView->mVKQLawText->SetText(reply.trade_law_text);
        mView->mExtensionInfoBtnPi->onClick = unbound([text = reply.warning_text] { QuickDialogCloseOnly(text); });
    }

    void OnPurchaseItem(const String& productId) {
        // What the shop's first page was told may be over after a purchase.
        if (auto* top = BuilderFromPreviousScene<ShopTop::Builder>()) {
            // Cleared before the purchase starts, and so even if it is refused or aborted later.
            // If the previous scene has no ShopTop builder, there is nothing to clear.
            top->mLimitedOffer = nullptr;
            top->mSaleCpShop = nullptr;
            top->mGuide = nullptr;
        }
        mCheckout->Buy(productId);
    }

    // Unlocking and reloading are handed to the dialog as its callback, so the page stays locked
    // while the outcome is still on screen.
    void Tell(const String& outcome) {
        QuickDialog(outcome, bind(this, [this] {
            SetViewInteractable(true);
            ListUpdate();
        }));
    }

    // The header isn't part of the view's node, so it has to be switched separately. mIsBuying
    // remembers that it is off, for OnDestroyScene().
    void SetViewInteractable(bool interactable) {
        mIsBuying = !interactable;
        mView->node().GetComponent<GroupAlpha>()->SetInteractable(interactable);
        Header::instance().SetInteractable(interactable);
    }

    // Takes the birth date from the window that asks for it. If the user leaves this page and comes back, the same result comes
    // again, before Show() has made the checkout.
    void ReceiveResult(const String&, const String&, const Box& result) override {
        if (mCheckout) mCheckout->TakeBirthDate(result);
    }

    void OnDestroyScene() override {
        // The header is shared with other scenes. If this one goes away during a purchase, Tell()
        // can't unlock it any more, and the next scene would get a dead header.
        if (mIsBuying) Header::instance().SetInteractable(true);
        Screen::OnDestroyScene();
    }

    // Empty until Show() has run, which ReceiveResult() has to check.
    Handle<Checkout> mCheckout;
    bool mIsBuying = false;
};

SCREEN("Prefabs/Home/win_home_cp_shop")

}  // namespace
}  // namespace Palvo::Scenes::CpShop
