#pragma once

#include "engine/engine.h"
#include "shell/iap/Manager.h"

namespace Palvo::Scenes {

// The way from a tap on a product to the store's answer, for a screen that sells for real money. It listens to the store
// as long as the view that carries it lives.
class Checkout : public Component {
public:
    using ProductInfo = RORUR::InAppPurchase::ProductInfo;

    Callback<> onStarted;                  // one of the next three follows
    Callback<ProductInfo, int> onSuccess;  // what was bought, without a name if the store doesn't know it; and the paid currency
    Callback<RORUR::InAppPurchase::PURCHASE_START_RESULT> onAborted;
    Callback<int, RORUR::InAppPurchase::InAppPurchaseException> onFailed;
    Callback<int> onAgeLimit;  // below 0: none

    void Open(const Callback<>& ready);  // purchases that were left unfinished are completed first
    void Buy(const String& productId);
    void TakeBirthDate(const Box& result);  // of the age window; any other result is ignored

private:
    void OnChecked(const String& productId, int status, const String& message);
    void PurchaseSuccessCallback(const Ref<RORUR::InAppPurchase::TransactionInfo>& transaction, int cp);

    int mYear = 1998, mMonth = 1, mDay = 1;
};

}  // namespace Palvo::Scenes
