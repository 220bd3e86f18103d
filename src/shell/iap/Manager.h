#pragma once

#include "api/Store.h"
#include "common/Singleton.h"
#include "engine/Callback.h"

namespace RORUR::Http {
class Request;
struct Response;
}  // namespace RORUR::Http
namespace RORUR::HttpRequest::InAppPurchase {
struct IapProductData;
}

// Selling the paid currency. The server says what may be bought, the store takes the payment, the server credits it; only
// then does the store forget it. So whatever goes wrong on the way, it is taken up again at the next start.
namespace RORUR::InAppPurchase {

using NativePlugin::TransactionInfo;

// Why a purchase goes no further for now: a minor's parents did not agree (REJECTED), the store did not sell (ABORTED), it
// isn't paid yet (DEFERRED), or nothing may be credited at the moment (BLOCKED).
enum class PURCHASE_START_RESULT { FAILURE, REJECTED, ABORTED, DEFERRED, BLOCKED, SUCCESS };

struct InAppPurchaseException {
    enum : int {
        ERRCODE_IAP_SELECTPRODUCT = 1,  // the store did not begin the purchase
        ERRCODE_IAP_STARTPURCHASE,      // the server did not allow it
        ERRCODE_IAP_FAILEDMESSAGE,      // it was paid, but not credited
        ERRCODE_IAP_DEFERREDMESSAGE,
        ERRCODE_IAP_SETUPFAILED,  // nothing can be bought here
        ERRCODE_IAP_NEEDCHECKAGE,
        ERRCODE_IAP_LIMITEDPURCHASE,
    };
    int ErrorCode = 0;
    String Message;  // the message of the server
};

// What each call to the server says of this client.
struct PurchaseConfig {
    int language = 0;
    int platform_id = 2, store_id = 2;  // the server's numbers for this device's platform and store
    String bundle_id;
};

// A product that both server and store know.
struct ProductInfo {
    int product_type_id = 0;
    String product_id, name, store_view_price;
    int add_cp_buy = 0, add_cp_free = 0;  // how much currency it brings: paid for, and on top
    double amount = 0;                    // the price, in currency_code
    String currency_code;
    int google_promo_flg = 0;  // 1 for a promotion, which the server credits by a call of its own
};

// SetUp.cpp has what comes before a purchase: the products, and the buyer's age. Purchase.cpp has the purchase itself.
class Manager : public Common::Singleton<Manager> {
public:
    // Finds out what is for sale, and lets the server credit what was paid for in earlier runs. Calls back once, whatever happens:
    // can anything be bought?
    void StartInitialize(const Callback<bool>& finished);
    void Restart();                      // goes on after a failure
    bool QueryPurchaseOnResume = false;  // lets the store look for new purchases whenever the game comes back to the front
    void AddProductIDSubs(const String& id) { mSubscriptions.add(id); }  // to be called before StartInitialize
    void ForceFinishTransactionAll();  // for developers: forgets what was paid for, without crediting it

    static PurchaseConfig PurchaseConfigInfo();
    Array<ProductInfo> GetProductInfo() const;
    Array<ProductInfo> GetProductInfoByType(int productTypeID) const;
    static bool CanMakePayments();
    int GetTransactionNum() const;  // how many purchases are paid but not credited, or pending
    int GetPendingTransactionNum() const { return mPendingList.size(); }  // how many wait in the store for somebody's consent
    bool IsPrepared() const { return mIsPrepared; }
    bool IsWaitingForPurchase() const;

    // What the server says of a purchase by this player: 0 is allowed, 1 refused, 2 asks for the birth date.
    // `finished` gets: has the server answered, the status, its message.
    void CheckAgeRestriction(const String& productId, const Callback<bool, int, String>& finished);
    // `finished` gets: was it stored, the result code, how much he may spend in a month (below 0: any amount).
    void SetAgeRestriction(int year, int month, int day, const Callback<bool, int, int>& finished);

    // False while another purchase goes on; otherwise one of the callbacks below tells how it ended. They also tell of
    // purchases that are taken up again.
    bool SelectProduct(const String& product_id);
    bool SelectProductByIndex(int index);       // its place in the list of the store
    Callback<String> PurchaseDetectedCallback;  // the product of a purchase that was made outside the game
    // Gets how much currency was credited, and where it is: 0 in the player's account, any other number in the present box.
    Callback<Ref<TransactionInfo>, int, int> PurchaseSuccessDelegate;
    Callback<Ref<TransactionInfo>, int, InAppPurchaseException> PurchaseErrorDelegate;  // with the result code
    Callback<Ref<TransactionInfo>, PURCHASE_START_RESULT> PurchaseAbortedCallback;
    // Called when a minor wants to buy something, since his parents must agree. Gets the product, the server's id of the purchase,
    // and two callbacks: the first one goes on, and needs that id; the second one gives up.
    Callback<Ref<NativePlugin::ProductInfo>, String, Callback<String>, Callback<String>> PurchaseConfirmDelegate;

    void SetBlockReceipt(bool block);  // while it is blocked, nothing is credited; that follows later

    bool OnMessage(const String& method, const String& argument) override;

private:
    using Reply = Ref<Http::Response>;
    using Handler = void (Manager::*)(const Reply& reply, int code, const String& msg);
    void Send(const Ref<Http::Request>& request, Handler finished, bool retryRefused = false);

    void SetUp();
    void OnProductList(const Reply& reply, int, const String&);
    Routine GiveUpOnSilentStore();
    static constexpr bool kCanBuy = true;
    void FinishSetUp(bool canBuy);  // does nothing when it has finished already
    Ref<NativePlugin::ProductInfo> StoreProduct(const String& productId) const;

    void AskServer(const String& productId);
    void OnStarted(const Reply& reply, int code, const String& msg);
    void Confirm(const String& uniqId);
    void OnConfirmed(const Reply& reply, int code, const String& msg);
    void Reject();
    void Buy(const String& itemId);
    void Fail(int code, int errorCode, const String& msg);

    void SetupFinishedMessage(const String&);
    void SetupFailedMessage(const String& message);
    void UpdateProductListMessage(const String& products);
    void PurchasedMessage(const String& purchase);
    void PurchaseDetectedMessage(const String& purchase);
    void FailedMessage(const String& purchase);
    void DeferredMessage(const String& purchase);

    bool Queue(const String& transactionId);  // false when it is known already
    void CreditNext();
    void Complete();  // sends the proof of payment to the server, which credits the purchase
    void OnCompleted(const Reply& reply, int code, const String& msg);

    Callback<bool> mFinished;
    Array<Ref<HttpRequest::InAppPurchase::IapProductData>> mProductBaseList;  // as the server has them
    Array<Ref<NativePlugin::ProductInfo>> mProductInfo;                       // as the store has them
    Array<String> mPurchasedQueue;                                            // the transactions that are still to be credited
    Array<String> mLeftTransactionList;  // the transactions that were paid for before this run of the game
    Array<String> mPendingList;          // the products whose purchase waits for somebody's consent
    Array<String> mSubscriptions;
    Ref<TransactionInfo> mTransactionInfo;  // the one that is being credited
    bool mIsPrepared = false, mIsSettingUp = false;
    bool mIsBuying = false;             // true until the store has answered
    bool mIsStopped = false;            // true after a failure, until Restart
    bool mIsPresentBoxSequence = true;  // whether it credits older purchases, not what the player has just begun
    bool mBlockReceipt = false;
};

}  // namespace RORUR::InAppPurchase
