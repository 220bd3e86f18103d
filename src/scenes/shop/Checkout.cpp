#include "scenes/shop/Checkout.h"

#include "engine/T.h"
#include "model/open/Shop.h"
#include "shell/Tracking.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes {

using namespace RORUR::InAppPurchase;
using Dialogs = Palvo::Scene::Base;
using Tracker = Palvo::Base::EventTrack::Manager;

enum CheckStatus { Allowed, Refused, NeedsBirthDate };  // by the server's numbers

void Checkout::Open(const Callback<>& ready) {
    auto& store = *Manager::Instance();
    store.PurchaseSuccessDelegate += bind(this, &Checkout::PurchaseSuccessCallback);
    store.PurchaseErrorDelegate +=
        bind(this, [this](Ref<TransactionInfo>, int code, InAppPurchaseException error) { onFailed(code, error); });
    store.PurchaseAbortedCallback +=
        bind(this, [this](Ref<TransactionInfo>, PURCHASE_START_RESULT result) { onAborted(result); });
    // The purchase of a minor must be confirmed once more. This is done at once, since Buy() has checked his age.
    store.PurchaseConfirmDelegate +=
        bind(this, [](Ref<NativePlugin::ProductInfo>, String uniqId, Callback<String> accept) { accept(uniqId); });
    Tracker::TrackEvent("af_purchase_view");
    store.StartInitialize(bind(this, [ready] { ready(); }));
}

void Checkout::Buy(const String& productId) {
    Manager::Instance()->CheckAgeRestriction(productId, bind(this, [this, productId](bool isDone, int status, String message) {
        if (isDone) OnChecked(productId, status, message);
    }));
}

void Checkout::OnChecked(const String& productId, int status, const String& message) {
    if (status == Refused) Dialogs::QuickDialog(message);
    if (status == NeedsBirthDate) {
        auto window = New<AgeVerificationWindow::Builder>();
        window->year = mYear;
        window->month = mMonth;
        window->day = mDay;
        if (message.empty()) window->AddScene();  // the window says itself what it is for
        else Dialogs::QuickDialog(message, bind(this, [window] { window->AddScene(); }));
    }
    if (status != Allowed) return;

    bool hasBegun = Manager::Instance()->SelectProduct(productId);
    if (hasBegun) onStarted();
    else Dialogs::QuickDialog(T("iap_block"));
}

// The purchase may have begun on another screen, or before the game was last closed, so its product is looked up.
void Checkout::PurchaseSuccessCallback(const Ref<TransactionInfo>& transaction, int cp, int destination) {
    auto products = Manager::Instance()->GetProductInfo();
    auto* product = products.find([&](auto& one) { return transaction && one.product_id == transaction->product_id; });
    if (product) {
        Tracker::Values values;
        values["af_currency"] = product->currency_code;
        values["af_revenue"] = Format::text("{0}", product->amount);
        values["af_quantity"] = "1";
        Tracker::TrackEvent("af_purchase", values);
    }

    // Without a name, the screen tells that the purchase lies in the present box. A product that isn't found was bought earlier, and
    // lies there, too.
    bool isInPresentBox = destination != 0;
    onSuccess(product && !isInPresentBox ? *product : ProductInfo(), cp);
}

void Checkout::TakeBirthDate(const Box& result) {
    auto date = result.get<AgeVerification::Result>();
    if (!date) return;
    mYear = date->year;
    mMonth = date->month;
    mDay = date->day;
    Manager::Instance()->SetAgeRestriction(mYear, mMonth, mDay, bind(this, [this](bool isDone, int, int limit) {
        if (isDone) onAgeLimit(limit);
    }));
}

}  // namespace Palvo::Scenes
