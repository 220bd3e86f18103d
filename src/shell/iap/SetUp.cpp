// What is for sale, and who may buy it.
#include "api/FwInAppPurchase.h"
#include "api/http/Connection.h"
#include "common/AppSettings.h"
#include "common/JsonData.h"
#include "engine/Log.h"
#include "engine/device/Services.h"
#include "framework/Localize.h"
#include "shell/connection/Http.h"
#include "shell/iap/Manager.h"

namespace RORUR::InAppPurchase {

using namespace HttpRequest::InAppPurchase;
using engine::Device;

constexpr double kStoreTimeout = 15;  // seconds
constexpr bool kCanBuyNothing = false;

PurchaseConfig Manager::PurchaseConfigInfo() {
    return {.language = Palvo::Base::Localize::Manager::Language(), .bundle_id = BundleVersion::GetBundleIdentifier()};
}

// Binds the member handler to this manager, so the reply comes back as a call such as
// OnProductList(reply, code, msg).
void Manager::Send(const Ref<Http::Request>& request, Handler finished, bool retryRefused) {
    Palvo::Connection::Http::Request(request, Callback<const Reply&, int, const String&>(bind(this, finished)), retryRefused);
}

void Manager::StartInitialize(const Callback<bool>& finished) {
    // Callbacks are added up, not replaced: a second caller during a running set-up joins it, and
    // one FinishSetUp() answers both.
    mFinished += finished;
    Restart();
}

void Manager::Restart() {
    mIsPresentBoxSequence = true;  // what is credited first was paid for earlier, and goes to the present box
    // Must be cleared before CreditNext(), which returns at once while mIsStopped is true.
    mIsBuying = mIsStopped = false;
    if (mIsPrepared) CreditNext();
    else SetUp();
}

void Manager::SetUp() {
    // Tests and sets the flag in one step, so a repeated Restart() sends no second request.
    // FinishSetUp() clears it, which lets a failed set-up be tried again.
    if (std::exchange(mIsSettingUp, true)) return;
    if (!Device::get().store()) return FinishSetUp(kCanBuyNothing);
    PurchaseConfig c = PurchaseConfigInfo();
    Send(CpProductListRequest::Create({.lang = c.language, .platform = c.platform_id, .store = c.store_id}),
        &Manager::OnProductList, Palvo::Connection::Http::kRetryAfterRefusal);
}

void Manager::OnProductList(const Reply& any, int, const String&) {
    auto reply = any.as<CpProductListResponse>();
    if (!reply) return FinishSetUp(kCanBuyNothing);
    // Empty entries are dropped here because the code that uses this list follows each pointer
    // without a check.
    mProductBaseList = reply->product_list.where([](auto& product) { return bool(product); });
    Device::get().store()->start(node().name(), QueryPurchaseOnResume);  // it answers with a message to this node
    StartRoutine("set-up", GiveUpOnSilentStore());
}

// Covers the time from start() until the product list arrives. A list that comes later still sets
// mIsPrepared, though the callers have already been told false.
Routine Manager::GiveUpOnSilentStore() {
    co_await unscaledSeconds(kStoreTimeout);
    SetupFailedMessage("no answer");
}

// ---- Messages from the store

void Manager::SetupFinishedMessage(const String&) {
    Device::get().store()->askForProducts(
        mProductBaseList.map([](auto& product) { return product->product_id; }), mSubscriptions);
}

void Manager::SetupFailedMessage(const String& message) {
    logWarning("the store can't be used: ", message);
    FinishSetUp(kCanBuyNothing);
}

void Manager::UpdateProductListMessage(const String& products) {
    auto list = Common::Json::ToObject<NativePlugin::ProductList>(Http::decodeField(products));
    mProductInfo = list ? list->detail : nullptr;
    // Has to be set before CreditNext(), which does nothing until then. An unreadable product list
    // doesn't prevent it, so earlier purchases can still be credited.
    mIsPrepared = true;
    StopRoutine("set-up");  // the store has answered; left-over purchases may take longer
    // Complete() looks ids up in this list and reports them as older purchases, even if
    // SelectProduct() has cleared mIsPresentBoxSequence in the meantime.
    mLeftTransactionList = Device::get().store()->transactions();
    for (auto& id : mLeftTransactionList) Queue(id);
    CreditNext();  // and finishes the set-up after the last of them
}

// ---- The end of the set-up

void Manager::FinishSetUp(bool canBuy) {
    mIsSettingUp = false;
    StopRoutine("set-up");
    // The callbacks are taken out before they run, so each is called once, and one that calls
    // StartInitialize() again adds to a fresh list. Later calls from CreditNext() find it empty.
    auto finished = std::exchange(mFinished, {});
    finished(canBuy);
}

// ---- For the shop

Ref<NativePlugin::ProductInfo> Manager::StoreProduct(const String& productId) const {
    auto* found = mProductInfo.find([&](auto& product) { return product->product_id == productId; });
    return found ? *found : nullptr;
}

// Joins both lists in the server's order: if the server has A, B and C but the store only C and A,
// the result is A and C. Price and currency code come from the store, the amounts of game currency
// from the server.
Array<ProductInfo> Manager::GetProductInfo() const {
    Array<ProductInfo> all(0);
    for (auto& base : mProductBaseList) {
        auto store = StoreProduct(base->product_id);
        if (!store) continue;
        all.add({base->product_type_id, base->product_id, base->item_name, store->price, base->add_cp_buy, base->add_cp_free,
            store->amount, store->currency_code, base->google_promo_flg});
    }
    return all;
}

Array<ProductInfo> Manager::GetProductInfoByType(int productTypeID) const {
    return GetProductInfo().where([productTypeID](auto& product) { return product.product_type_id == productTypeID; });
}

bool Manager::SelectProductByIndex(int index) {
    // Counts in the store's own order, which may differ from GetProductInfo(): with C and A in the
    // store, index 0 buys C.
    return mProductInfo.get(index) && SelectProduct(mProductInfo[index]->product_id);
}

bool Manager::CanMakePayments() { return Device::get().store(); }

int Manager::GetTransactionNum() const {
    // The parentheses are needed: without them the pending purchases would be added only when
    // there is no store. Two transactions in the store and one pending product give 3.
    return (CanMakePayments() ? Device::get().store()->transactions().size() : 0) + GetPendingTransactionNum();
}

void Manager::CheckAgeRestriction(const String& productId, const Callback<bool, int, String>& finished) {
    PurchaseConfig c = PurchaseConfigInfo();
    auto request = CpBuyCheckRequest::Create({.platform = c.platform_id, .store = c.store_id, .product_id = productId});
    Palvo::Connection::Http::Request(
        request,
        [finished](auto& any, int, const String&) {
            auto reply = any.template as<CpBuyCheckResponse>();
            bool hasAnswered = bool(reply);
            // Without an answer the status is 0, which would otherwise mean allowed, so the
            // receiver must look at hasAnswered first.
            int status = hasAnswered ? reply->is_cpbuy_error : 0;
            finished(hasAnswered, status, hasAnswered ? reply->message : String(""));
        },
        Palvo::Connection::Http::kRetryAfterRefusal);
}

void Manager::SetAgeRestriction(int year, int month, int day, const Callback<bool, int, int>& finished) {
    auto request = UserAgeChangeExecRequest::Create({.year = year, .month = month, .day = day});
    Palvo::Connection::Http::Request(request, [finished](auto& any, int code, const String&) {
        auto reply = any.template as<UserAgeChangeExecResponse>();
        // Without a reply the limit is 0, not a negative number, so a failure can't be taken for
        // permission to spend any amount.
        finished(bool(reply), code, reply ? reply->limit : 0);
    });
}

}  // namespace RORUR::InAppPurchase
