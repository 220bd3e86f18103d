#pragma once

#include "engine/engine.h"
#include "shell/iap/Manager.h"

namespace Palvo::Scenes {

// The way from a tap on a product to the store's answer, for a screen that sells for real money. It listens to the store
// as long as the view that carries it lives.
class Checkout : public Component {
public:
    using ProductInfo = RORUR::InAppPurchase::ProductInfo;

    Callback<> onStarted;  // the purchase has begun; it ends with onSuccess, onAborted or onFailed
    // Gets the product, and how much paid currency it brought. The product has no name if the purchase lies in the present box.
    Callback<ProductInfo, int> onSuccess;
    Callback<RORUR::InAppPurchase::PURCHASE_START_RESULT> onAborted;
    Callback<int, RORUR::InAppPurchase::InAppPurchaseException> onFailed;  // with the server's result code
    Callback<int> onAgeLimit;                                              // gets the limit; below 0 there is none

    void Open(const Callback<>& ready);  // first completes purchases that were left unfinished
    void Buy(const String& productId);
    void TakeBirthDate(const Box& result);  // takes the result of the window that asks for it, and ignores any other result

private:
    void OnChecked(const String& productId, int status, const String& message);
    void PurchaseSuccessCallback(const Ref<RORUR::InAppPurchase::TransactionInfo>& transaction, int cp, int destination);

    int mYear = 1998, mMonth = 1, mDay = 1;  // the birth date that the window begins with
};

}  // namespace Palvo::Scenes
