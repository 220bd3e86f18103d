/*
 * Answers the engine's store calls without a real shop, by sending messages to the node named in
 * start(). Products are made up from their ids alone, and buy() opens a dialog whose button
 * reaches answer(). What is paid or deferred lies in a file named after its transaction, which
 * transactions() lists and transaction() reads until consume() removes it. start() must come
 * first, since tell() needs the node's name.
 */
#include "tools/PretendedStore.h"

#include "api/Store.h"
#include "api/http/Connection.h"
#include "common/RecordJson.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "engine/T.h"
#include "engine/device/Services.h"
#include "framework/ConstUrl.h"
#include "model/open/Dialog.h"
#include "shell/iap/Manager.h"
#include "shell/scene/Base.h"

namespace {

using namespace RORUR::InAppPurchase::NativePlugin;

// The price is the end of the id.
Ref<ProductInfo> product(const String& id) {
    auto made = New<ProductInfo>();
    made->product_id = made->name = id;
    // An id that ends in ".480" gives an amount of 480. An ending that is no number gives 0, so
    // the product is still listed.
    made->amount = Format::toReal(id.substr(id.lastIndexOf(".") + 1)).value_or(0);
    made->price = Format::text("¥{0:N0}", made->amount);
    made->currency_code = "JPY";
    return made;
}

struct ResumeWatch : Component {
    Callback<> onResume;  // called when the game comes back to the front
    void OnPause(bool paused) override {
        if (!paused) onResume();
    }
};

struct PretendedStore : engine::Device, engine::Store {
    Store* store() override { return this; }

    void askForReview(const String& title, const String& message, const String& yes, const String& no, const String&) override {
        auto toStore = [] { engine::openUrl(Palvo::Base::ConstUrl::s_APP_UPDATE_URL); };
        Palvo::Scene::Base::QuickDialog2Btn(title + "\n" + message, yes, no, unbound(toStore), {});
    }

    void start(const String& name, bool asksOnResume) override {
        node = name;
        // The watch is made once, however often start() is called; a second one would announce
        // each stored purchase twice.
        if (asksOnResume && !watch) {
            watch = Node::Create("Store")->AddComponent<ResumeWatch>();
            watch->onResume = bind(watch.get(), [this] {
                // Each return to the game announces all that is stored, so a purchase is told
                // again until it is consumed.
                for (auto& id : transactions()) tell("PurchaseDetectedMessage", files::read(pathOf(id)).value_or(""));
            });
        }
        tell("SetupFinishedMessage", "");
    }

    void askForProducts(const Array<String>& ids, const Array<String>& subscriptions) override {
        auto list = New<ProductList>();
        list->detail = ids.map(product);
        list->detail.addAll(subscriptions.map(product));
        // This list is encoded as a field after it became JSON, whereas the purchase messages
        // carry their JSON as it is.
        tell("UpdateProductListMessage", RORUR::Http::encodeField(wire::toJson(*list)));
    }

    // The name that the shop gives this product.
    static String nameOf(const String& id) {
        auto products = RORUR::InAppPurchase::Manager::Instance()->GetProductInfo();
        auto* found = products.find([&](auto& one) { return one.product_id == id; });
        return found ? found->name : id;
    }

    bool buy(const String& id, const String&) override {
        // The call returns true as soon as the dialog is up. The outcome comes later, as a message
        // from answer().
        auto ask = Palvo::Scenes::Dialog::ArgumentType10(T("iap_pretended_msg", nameOf(id), product(id)->price),
            unbound([this, id](auto index) { answer(id, int(index)); }),
            {T("iap_pretended_pay"), T("iap_pretended_later"), T("common_cancel")});
        ask->AddScene();
        return true;
    }

    // Called with the button that was pressed. Whoever chooses to pay later has paid when the game next starts or comes back.
    void answer(const String& id, int button) {
        enum { Pay, PayLater, Cancel };  // the buttons in their order
        auto purchase = New<TransactionInfo>();
        purchase->product_id = id;
        // A cancelled purchase has no transaction id and leaves no file, so there is nothing to
        // consume.
        if (button == Cancel) return tell("FailedMessage", wire::toJson(*purchase));
        purchase->transaction_id = Format::number(Clock::wallMilliseconds());
        std::string text = wire::toJson(*purchase);
        // The file is written before the message goes out, so whoever handles the message can
        // already read or consume the transaction.
        files::write(pathOf(purchase->transaction_id), text);
        tell(button == Pay ? "PurchasedMessage" : "DeferredMessage", text);
    }

    Array<String> transactions() override { return files::list(pathOf("")); }
    String transaction(const String& id) override {
        auto text = files::read(pathOf(id));
        if (text && text->empty()) text = "{}";  // damaged: the server says so, and it is gone
        return text ? String(RORUR::Http::encodeField(*text)) : String();
    }
    void consume(const String& id) override { files::remove(pathOf(id)); }

    std::string pathOf(const String& id) { return files::dataFolder() + "/store/" + std::string(id); }
    void tell(const char* method, const std::string& text) { engine::Loop::message(node, method, text); }

    String node;  // the name of the node that gets the messages
    Handle<ResumeWatch> watch;
};

}  // namespace

void usePretendedStore() {
    // The engine gets only a pointer, so the store is static and outlives this call.
    static PretendedStore store;
    engine::Device::replace(&store);
}
