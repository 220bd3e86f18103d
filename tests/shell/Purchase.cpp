/*
 * Runs purchases against a pretended store and a sandbox server and checks that what was paid for
 * is credited once, wherever the flow is interrupted. The manager reports through delegates, which
 * write into a shared text. A fresh manager stands for a new start of the game and picks up what
 * the store still holds. A purchase is over when the server has answered for its receipt and the
 * store has no transaction left.
 */
#include "api/GameDef.h"
#include "common/Digest.h"
#include "engine/Files.h"
#include "engine/Loop.h"
#include "engine/device/Services.h"
#include "sandbox/server/World.h"
#include "shell/iap/Manager.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/PretendedStore.h"

#include <gtest/gtest.h>

using namespace RORUR::InAppPurchase;

namespace {

constexpr const char *kComplete = "iap/CompleteIapPurchaseGooglePBL", *kPay = "支払う", *kLater = "あとで支払う",
                     *kCancel = "キャンセル";

std::string gHeard;
std::string heard() { return std::exchange(gHeard, ""); }

// Starts the manager as a start of the game does, and hears what it tells.
void start(bool asksOnResume = false) {
    // The node is taken before the old manager is destroyed, since the new one goes onto the same
    // node.
    Node& node = Manager::Instance()->node();
    Manager::Instance()->DestroyNow();
    auto* shop = node.AddComponent<Manager>();

    shop->PurchaseSuccessDelegate = [](Ref<TransactionInfo>, int cp, int where) {
        // where is 0 for a purchase credited directly; another value means that it went into the
        // present box.
        gHeard += "bought " + std::to_string(cp) + (where ? " as a present. " : ". ");
    };
    shop->PurchaseErrorDelegate = [](Ref<TransactionInfo>, int code, InAppPurchaseException e) {
        gHeard += "failed " + std::to_string(e.ErrorCode) + " for " + std::to_string(code) + ". ";
    };
    shop->PurchaseAbortedCallback = [](Ref<TransactionInfo>, PURCHASE_START_RESULT result) {
        gHeard += "ended " + std::to_string(int(result)) + ". ";
    };
    shop->PurchaseDetectedCallback = [](String product) { gHeard += "found " + std::string(product) + ". "; };

    shop->QueryPurchaseOnResume = asksOnResume;
    // The delegates are set first, because a left-over purchase is reported before "open. ".
    shop->StartInitialize([](bool canBuy) { gHeard += canBuy ? "open. " : "closed. "; });
    settle();
}

void begin() {
    usePretendedStore();
    boot();
    logIn();
    start();
    EXPECT_EQ(heard(), "open. ");
    server().visit([](sandbox::World& world) { world->birth_year = 1990; });
}

// Starts a purchase and checks that a second one is refused while the first runs. With a null
// button, whatever has come up is left unanswered.
std::string buy(const char* button, const char* product = "palvo.cp.160") {
    EXPECT_TRUE(Manager::Instance()->SelectProduct(product));
    EXPECT_FALSE(Manager::Instance()->SelectProduct(product)) << "one at a time";
    settle();
    if (button) press(button);
    return heard();
}

// Transactions that the store still holds; 0 means that the purchase has been finished there as
// well.
int paid() { return engine::Device::get().store()->transactions().size(); }

struct Owned {
    int cp, presents;
};
Owned owned() {
    Owned owned;
    server().visit([&](sandbox::World& world) { owned = {world.amount(GameDef::PRIZE_TYPE_CP), world->presents.size()}; });
    return owned;
}

TEST(Purchase, endsWithTheCurrencyHoweverItIsBroken) {
    begin();
    // Each case is bought once and then followed by a new start. With "dead" the first run ends in
    // code -5 and credits nothing; the store keeps the transaction, and the next start puts 30
    // into the presents. Code 301 is final: nothing is credited, and nothing is left in the store.
    struct {
        const char *what, *reply, *button, *heard, *heardNext;
        int cp, presents;
    } cases[] = {
        {"paid", "", kPay, "bought 30. ", "open. ", 30, 0},
        {"cancelled", "", kCancel, "ended 2. ", "open. ", 0, 0},
        {"to be paid later", "", kLater, "ended 3. ", "bought 30 as a present. open. ", 0, 1},
        {"another account's", R"({"res_code":302,"msg":"No."})", kPay, "failed 3 for 302. ", "bought 30 as a present. open. ", 0,
            1},
        {"the store is away", R"({"res_code":303,"msg":"No."})", kPay, "failed 3 for 303. ", "bought 30 as a present. open. ", 0,
            1},
        {"connection lost", "dead", kPay, "failed 3 for -5. ", "bought 30 as a present. open. ", 0, 1},
        {"not valid", R"({"res_code":301,"msg":"No."})", kPay, "failed 3 for 301. ", "open. ", 0, 0},
    };

    for (auto& c : cases) {
        Owned before = owned();
        // An empty reply leaves the server to its ordinary answer, and then there is no message to
        // close.
        if (*c.reply) answer(kComplete, c.reply);
        std::string first = buy(c.button);
        if (*c.reply) press(c.reply == std::string("dead") ? kCancel : "OK");
        EXPECT_EQ(first + heard(), c.heard) << c.what;

        start();
        EXPECT_EQ(heard(), c.heardNext) << c.what;
        EXPECT_EQ(owned().cp - before.cp, c.cp) << c.what;
        EXPECT_EQ(owned().presents - before.presents, c.presents) << c.what;
        EXPECT_EQ(paid(), 0) << c.what;
    }
}

TEST(Purchase, closedInTheMiddleIsCreditedOnce) {
    begin();
    Owned before = owned();
    // Holds the receipt back, so the purchase stays in the store as if the game had been closed
    // after paying.
    Manager::Instance()->SetBlockReceipt(true);
    EXPECT_EQ(buy(kPay), "ended 4. ");
    ASSERT_EQ(paid(), 1);
    std::string id(engine::Device::get().store()->transactions()[0]);
    std::string file = files::dataFolder() + "/store/" + id;
    std::string text = *files::read(file);
    start();
    EXPECT_EQ(heard(), "bought 30 as a present. open. ");

    files::write(file, text);  // as if the reply had never come
    start();
    EXPECT_EQ(heard(), "bought 30 as a present. open. ");
    // The transaction was reported as bought twice, yet it may add a single present.
    EXPECT_EQ(owned().presents, before.presents + 1);
    EXPECT_EQ(paid(), 0);

    files::write(file, text);  // outside the game
    Manager::Instance()->OnMessage(
        "PurchaseDetectedMessage", R"({"product_id":"palvo.cp.160","transaction_id":")" + String(id) + "\"}");
    settle();
    EXPECT_EQ(heard(), "found palvo.cp.160. bought 30 as a present. ");
}

TEST(Purchase, paidForMeanwhileIsCreditedWhenTheGameComesBack) {
    begin();
    // Replaces the manager from begin() by one that asks the store when the game returns.
    start(true);
    EXPECT_EQ(heard() + buy(kLater), "open. ended 3. ");
    engine::Loop::pause(false);
    settle();
    EXPECT_EQ(heard(), "found palvo.cp.160. bought 30. ");
    EXPECT_EQ(paid(), 0);
}

TEST(Purchase, setUpWaitsForALeftOverPurchaseHoweverLongItTakes) {
    begin();
    Manager::Instance()->SetBlockReceipt(true);
    buy(kPay);
    answer(kComplete, "dead");
    start();
    // The same 16 ends the wait for a silent store; with a purchase left over, setup must go on
    // waiting until the dialog is answered.
    pass(16);
    settle();
    EXPECT_EQ(heard(), "");
    press("OK");
    EXPECT_EQ(heard(), "bought 30 as a present. open. ");
}

TEST(Purchase, whatWasPaidForBeforeIsCreditedInsteadOfPaidAgain) {
    begin();
    answer(kComplete, "dead");
    buy(kPay);
    press(kCancel);
    heard();
    String id = engine::Device::get().store()->transactions()[0];
    buy(nullptr);
    // The store reports a failure but names the transaction that it already holds, so that one is
    // credited directly instead of a new payment.
    engine::Loop::message("Managers", "FailedMessage", R"({"product_id":"palvo.cp.160","transaction_id":")" + id + "\"}");
    settle();
    EXPECT_EQ(heard(), "bought 30. ");
    EXPECT_EQ(paid(), 0);
}

TEST(Purchase, isAllowedByTheServerFirst) {
    begin();

    auto check = [](const char* product) {
        Manager::Instance()->CheckAgeRestriction(
            product, [](bool isDone, int status, String) { gHeard += std::to_string(isDone) + std::to_string(status) + " "; });
        settle();
    };
    auto bornIn = [](int year) {
        Manager::Instance()->SetAgeRestriction(year, 1, 1, [](bool, int, int limit) { gHeard += std::to_string(limit) + " "; });
        settle();
    };

    server().visit([](sandbox::World& world) { world->birth_year = 0; });
    check("palvo.cp.160");
    bornIn(1990);
    bornIn(2999);
    check("palvo.cp.10000");
    check("palvo.cp.160");
    // Each entry comes from one call: "12" is done with status 2 while no birth year is known;
    // 1990 gives limit -1 and 2999 gives 5000; then palvo.cp.10000 gets status 1 and palvo.cp.160
    // gets 0.
    EXPECT_EQ(heard(), "12 -1 5000 11 10 ");

    EXPECT_EQ(buy("OK", "palvo.cp.10000"), "failed 7 for 203. ");
    EXPECT_EQ(buy(nullptr), "ended 1. ") << "nobody asks a minor's parents";
    Manager::Instance()->PurchaseConfirmDelegate = [](Ref<NativePlugin::ProductInfo> product, String id,
                                                       Callback<String> accept) {
        EXPECT_EQ(product->price, "¥160");
        // Accepting hands the id back and lets the purchase go on to the store; without a delegate
        // it ends with 1.
        accept(id);
    };
    EXPECT_EQ(buy(kPay), "bought 30. ");
    answer("iap/ConfirmIapUnderAge", "dead");
    buy(nullptr);
    press(kCancel);
    EXPECT_EQ(heard(), "failed 2 for -5. ");
    EXPECT_FALSE(Manager::Instance()->IsWaitingForPurchase());
}

TEST(Purchase, receiptsGoWhereTheirKindBelongs) {
    begin();
    // A payload picks the calls without PBL and is itself sent as the transaction id; the promo
    // flag picks the Promo calls, which send none. So "old" with "1" goes to GooglePromo.
    struct {
        const char *payload, *promo, *call, *id;
    } cases[] = {
        {"", "0", "GooglePBL", " transaction_id=t1"},
        {"", "1", "GooglePromoPBL", ""},
        {"old", "0", "Google", " transaction_id=old"},
        {"old", "1", "GooglePromo", ""},
    };
    for (auto& c : cases) {
        std::string text = std::string(R"({"product_id":"ボール","developerPayload":")") + c.payload + "\"}";
        std::string call = std::string("iap/CompleteIapPurchase") + c.call;
        files::write(files::dataFolder() + "/store/t1", text);
        // The list starts with a null entry, which has to be skipped.
        answer("iap/CpProductList",
            std::string(R"({"product_list":[null,{"product_id":"ボール","google_promo_flg":)") + c.promo + "}]}");

        answer(call, R"({"cp":5})");
        start();
        EXPECT_EQ(heard(), "bought 5. open. ");
        EXPECT_EQ(lastSent(), call + ".do lang=0 platform=2 store=2 bundle_id=palvo.client" + c.id +
                                  " receipt_data=" + digest::toBase64(text) + " presentbox=1");
    }
}

TEST(Purchase, shopListsWhatServerAndStoreKnow) {
    begin();
    auto products = Manager::Instance()->GetProductInfo();
    ASSERT_EQ(products.size(), 9);
    EXPECT_EQ(products[2].product_id, "palvo.cp.3200");
    EXPECT_EQ(products[2].store_view_price, "¥3,200");
    EXPECT_EQ(products[2].add_cp_buy + products[2].add_cp_free, 700);
}

// A store that never answers.
struct Silent : engine::Device, engine::Store {
    Store* store() override { return this; }
    void start(const String&, bool) override {}
    void askForProducts(const Array<String>&, const Array<String>&) override {}
    bool buy(const String&, const String&) override { return false; }
    Array<String> transactions() override { return {}; }
    String transaction(const String&) override { return {}; }
    void consume(const String&) override {}
};

// Setup has to answer whether there is no store, the store keeps silent, or the product list
// cannot be fetched. The silent store is given up within 16; after the failed list, Restart gets
// the manager ready.
TEST(Purchase, setUpAnswersInAnyCase) {
    boot();
    logIn();
    start();
    EXPECT_EQ(heard(), "closed. ") << "this computer has no store";
    EXPECT_EQ(buy(nullptr), "failed 5 for 0. ");

    Silent silent;
    engine::Device::replace(&silent);
    start();
    EXPECT_EQ(heard(), "");
    pass(16);
    settle();
    EXPECT_EQ(heard(), "closed. ");

    usePretendedStore();
    answer("iap/CpProductList", "dead");
    start();
    press(kCancel);
    EXPECT_EQ(heard(), "closed. ");
    Manager::Instance()->Restart();
    settle();
    EXPECT_TRUE(Manager::Instance()->IsPrepared());
}

}  // namespace
