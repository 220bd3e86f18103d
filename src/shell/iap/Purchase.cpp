// A purchase, from the tap to the currency.
#include "api/FwInAppPurchase.h"
#include "api/ResCode.h"
#include "api/http/Connection.h"
#include "common/Digest.h"
#include "common/JsonData.h"
#include "engine/Loop.h"
#include "engine/device/Services.h"
#include "shell/connection/Http.h"
#include "shell/iap/Manager.h"
#include "shell/login/Manager.h"

namespace RORUR::InAppPurchase {

using namespace HttpRequest::InAppPurchase;
using Error = InAppPurchaseException;

static engine::Store& store() { return *engine::Device::get().store(); }

bool Manager::IsWaitingForPurchase() const {
    bool isCrediting = mTransactionInfo || (!mPurchasedQueue.empty() && !mBlockReceipt);  // what is blocked waits for later
    return mIsBuying || isCrediting;
}

// ---- The server allows it, the store takes the payment

bool Manager::SelectProduct(const String& product_id) {
    if (IsWaitingForPurchase()) return false;
    mIsBuying = true;
    mIsStopped = false;
    mIsPresentBoxSequence = false;  // what is credited next is this purchase, and no older one

    constexpr int kNoCode = 0;  // since the server hasn't been asked
    if (mIsPrepared) AskServer(product_id);
    else engine::Loop::post([] { Instance()->Fail(kNoCode, Error::ERRCODE_IAP_SETUPFAILED, ""); });  // once this has returned
    return true;
}

void Manager::AskServer(const String& productId) {
    PurchaseConfig c = PurchaseConfigInfo();
    Send(StartIapPurchaseGoogleRequest::Create({.lang = c.language,
             .platform = c.platform_id,
             .store = c.store_id,
             .bundle_id = c.bundle_id,
             .product_id = productId}),
        &Manager::OnStarted);
}

void Manager::OnStarted(const Reply& any, int code, const String& msg) {
    auto reply = any.as<StartIapPurchaseResponse>();
    if (code == CommonResCode::CP_ADD_NEED_AGE) Fail(code, Error::ERRCODE_IAP_NEEDCHECKAGE, msg);
    else if (code == CommonResCode::CP_ADD_OVER_LIMIT) Fail(code, Error::ERRCODE_IAP_LIMITEDPURCHASE, msg);
    else if (!reply) Fail(code, Error::ERRCODE_IAP_STARTPURCHASE, msg);
    else if (!reply->need_parental_confirm) Buy(reply->item_id);
    else if (!PurchaseConfirmDelegate) Reject();
    else
        PurchaseConfirmDelegate(
            StoreProduct(reply->item_id), reply->uniq_id, bind(this, &Manager::Confirm), bind(this, &Manager::Reject));
}

void Manager::Confirm(const String& uniqId) {
    Send(ConfirmIapUnderAgeRequest::Create(uniqId), &Manager::OnConfirmed, Palvo::Connection::Http::kRetryAfterRefusal);
}

void Manager::OnConfirmed(const Reply& any, int code, const String& msg) {
    if (auto reply = any.as<ConfirmIapUnderAgeResponse>()) Buy(reply->item_id);
    else Fail(code, Error::ERRCODE_IAP_STARTPURCHASE, msg);
}

void Manager::Buy(const String& itemId) {
    constexpr int kNotBegun = -1;  // in place of the server's result code, since the server itself has agreed
    String account = Login::Manager::Account();

    // The store knows the player by a digest, whose Base64 text it wants in lower case.
    String hash = String(digest::toBase64(digest::sha1(account))).lower();
    if (account.empty() || !store().buy(itemId, hash)) Fail(kNotBegun, Error::ERRCODE_IAP_SELECTPRODUCT, "");
}

void Manager::Fail(int code, int errorCode, const String& msg) {
    mIsBuying = false;
    mIsPresentBoxSequence = true;
    PurchaseErrorDelegate(nullptr, code, {errorCode, msg});
}

void Manager::Reject() {
    mIsBuying = false;
    mIsPresentBoxSequence = true;
    PurchaseAbortedCallback(nullptr, PURCHASE_START_RESULT::REJECTED);
}

// ---- What the store tells

bool Manager::OnMessage(const String& method, const String& argument) {
    constexpr struct {
        const char* method;
        void (Manager::*take)(const String&);
    } kMessages[] = {
        {"SetupFinishedMessage", &Manager::SetupFinishedMessage},
        {"SetupFailedMessage", &Manager::SetupFailedMessage},
        {"UpdateProductListMessage", &Manager::UpdateProductListMessage},
        {"PurchasedMessage", &Manager::PurchasedMessage},
        {"RestoreMessage", &Manager::PurchasedMessage},
        {"PurchaseDetectedMessage", &Manager::PurchaseDetectedMessage},
        {"FailedMessage", &Manager::FailedMessage},
        {"DeferredMessage", &Manager::DeferredMessage},
    };

    for (auto& row : kMessages)
        if (method == row.method) {
            (this->*row.take)(argument);
            return true;
        }
    return false;
}

static Ref<TransactionInfo> read(const String& json) {
    auto info = Common::Json::ToObject<TransactionInfo>(json);
    return info ? info : New<TransactionInfo>();
}

// The transaction with this id if it has been paid, otherwise nullptr.
static Ref<TransactionInfo> paid(const String& id) {
    String text = store().transaction(id);
    if (text.empty()) return nullptr;
    text = Http::decodeField(text);
    auto info = read(text);
    info->transaction_id = id;
    info->receipt = text;
    return info;
}

void Manager::PurchasedMessage(const String& purchase) {
    auto info = read(purchase);
    mPendingList.remove(info->product_id);
    mIsBuying = false;
    Queue(info->transaction_id);
    CreditNext();
}

void Manager::PurchaseDetectedMessage(const String& purchase) {
    auto info = read(purchase);
    mPendingList.remove(info->product_id);
    bool isNew = Queue(info->transaction_id);
    if (isNew) PurchaseDetectedCallback(info->product_id);
    CreditNext();
}

// The store also refuses a product that was paid for before and never credited. That purchase is credited now.
void Manager::FailedMessage(const String& purchase) {
    auto info = read(purchase);
    if (paid(info->transaction_id)) return PurchasedMessage(purchase);
    mIsBuying = false;
    if (!info->transaction_id.empty()) store().consume(info->transaction_id);  // the store forgets it
    PurchaseAbortedCallback(info, PURCHASE_START_RESULT::ABORTED);
}

void Manager::DeferredMessage(const String& purchase) {
    auto info = read(purchase);
    if (!mPendingList.contains(info->product_id)) mPendingList.add(info->product_id);
    mIsBuying = false;
    PurchaseAbortedCallback(info, PURCHASE_START_RESULT::DEFERRED);
}

void Manager::ForceFinishTransactionAll() {
    if (!CanMakePayments()) return;
    for (auto& id : store().transactions()) store().consume(id);
}

// ---- The server credits it

void Manager::SetBlockReceipt(bool block) {
    mBlockReceipt = block;
    CreditNext();
}

bool Manager::Queue(const String& transactionId) {
    bool isKnown =
        mPurchasedQueue.contains(transactionId) || (mTransactionInfo && mTransactionInfo->transaction_id == transactionId);
    if (!isKnown) mPurchasedQueue.add(transactionId);
    return !isKnown;
}

// Lets the server credit the next purchase, unless it is still busy with the last one.
void Manager::CreditNext() {
    if (!mIsPrepared || mIsStopped || mTransactionInfo) return;

    // Purchases that aren't paid yet are passed over. The store tells of them again.
    bool wasWaiting = !mPurchasedQueue.empty();
    while (!mTransactionInfo && !mPurchasedQueue.empty() && !mBlockReceipt) {
        mTransactionInfo = paid(mPurchasedQueue.first());
        mPurchasedQueue.removeAt(0);
    }
    if (mTransactionInfo) return Complete();

    if (wasWaiting)
        PurchaseAbortedCallback(nullptr, mBlockReceipt ? PURCHASE_START_RESULT::BLOCKED : PURCHASE_START_RESULT::DEFERRED);
    FinishSetUp(kCanBuy);  // the set-up lasts until the purchases of earlier runs are credited
}

// Does the same as Request::Create(), but takes the values from the fields of another request.
template <class Request>
static Ref<Http::Request> create(const wire::Record& fields) {
    auto request = New<Request>();
    copySameFields(fields, *request);
    Http::Queue(request);
    return request;
}

// The first index says whether there is a developer payload, the second whether the product is a promotion.
static constexpr Ref<Http::Request> (*kCompletions[2][2])(const wire::Record& fields) = {
    {create<CompleteIapPurchaseGooglePBLRequest>, create<CompleteIapPurchaseGooglePromoPBLRequest>},
    {create<CompleteIapPurchaseGoogleRequest>, create<CompleteIapPurchaseGooglePromoRequest>},
};

void Manager::Complete() {
    const TransactionInfo& info = *mTransactionInfo;
    PurchaseConfig c = PurchaseConfigInfo();
    bool hasPayload = !info.developerPayload.empty();  // then the server knows the purchase by this text, not by the store's id
    bool isPromo = mProductBaseList.find([&](auto& p) { return p->product_id == info.product_id && p->google_promo_flg == 1; });
    String id = hasPayload ? info.developerPayload : info.transaction_id;
    bool isOlder = mIsPresentBoxSequence || mLeftTransactionList.contains(info.transaction_id);
    CompleteIapPurchaseGoogleRequest fields(
        c.language, c.platform_id, c.store_id, c.bundle_id, id, digest::toBase64(info.receipt), isOlder);
    Send(kCompletions[hasPayload][isPromo](fields), &Manager::OnCompleted);
}

void Manager::OnCompleted(const Reply& any, int code, const String& msg) {
    auto info = std::exchange(mTransactionInfo, nullptr);
    mLeftTransactionList.remove(info->transaction_id);
    mIsPresentBoxSequence = true;
    mIsStopped = code != 0;  // then no other purchase is credited until Restart() or the next SelectProduct()

    // The store forgets what has been credited, and also what the server doesn't accept as paid: it would be refused again and again.
    if (code == 0 || code == CommonResCode::IAP_VERIFY_FAILURE) store().consume(info->transaction_id);
    if (auto reply = any.as<CompleteIapPurchaseResponse>()) PurchaseSuccessDelegate(info, reply->cp, reply->cp_destination);
    else PurchaseErrorDelegate(info, code, {Error::ERRCODE_IAP_FAILEDMESSAGE, msg});
    if (mIsStopped) FinishSetUp(kCanBuy);  // or it would wait for purchases that aren't credited now
    else CreditNext();
}

}  // namespace RORUR::InAppPurchase
