// Buying the paid currency.
#include "api/FwInAppPurchase.h"
#include "api/Store.h"
#include "common/Digest.h"
#include "common/JsonData.h"
#include "engine/DateTime.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Presents.h"

using namespace Palvo::HttpRequest;
using namespace RORUR::HttpRequest::InAppPurchase;

namespace sandbox {

namespace {
// The pretended store takes the price from the end of the id.
constexpr struct Product {
    const char *id, *name;
    int price, bought, free;
} kProducts[] = {
    {"palvo.cp.160", "CP 30個", 160, 30, 0},
    {"palvo.cp.650", "CP 130個", 650, 125, 5},
    {"palvo.cp.3200", "CP 700個", 3200, 640, 60},
    {"palvo.cp.10000", "CP 2400個", 10000, 2000, 400},
};
}  // namespace
constexpr int kAdult = 18, kLimitOfMinors = 5000, kNoLimit = -1;

static const Product& find(const String& id, const char* code) {
    for (auto& product : kProducts)
        if (id == product.id) return product;
    refuse(code, "この商品は販売していません。");
}

// ---- Who may buy what

static int limitOf(World& world) {
    return DateTime(int64_t(world.now() * 1000)).year() - world->birth_year >= kAdult ? kNoLimit : kLimitOfMinors;
}

static bool isTooMuch(World& world, const Product& product) {
    return limitOf(world) != kNoLimit && product.price > limitOf(world);
}

static void answer(World&, const CpProductListRequest&, CpProductListResponse& reply) {
    for (auto& product : kProducts) {
        auto row = New<IapProductData>();
        row->product_id = product.id;
        row->item_name = product.name;
        row->price = product.price;
        row->add_cp_buy = product.bought;
        row->add_cp_free = product.free;
        reply.product_list.add(row);
    }
}

static void answer(World& world, const CpBuyCheckRequest& request, CpBuyCheckResponse& reply) {
    const Product& product = find(request.product_id, "CP_ERROR");
    if (!world->birth_year) {
        reply.is_cpbuy_error = 2;
        reply.message = "購入の前に生年月日を登録してください。";
    } else if (isTooMuch(world, product)) {
        reply.is_cpbuy_error = 1;
        reply.message = "購入限度額を超えています。";
    }
}

static void answer(World& world, const UserAgeChangeExecRequest& request, UserAgeChangeExecResponse& reply) {
    world->birth_year = request.year;
    reply.limit = limitOf(world);
}

// ---- Buying: allowed here, paid in the store, credited here

static void answer(World& world, const StartIapPurchaseGoogleRequest& request, StartIapPurchaseResponse& reply) {
    const Product& product = find(request.product_id, "CP_ERROR");
    if (!world->birth_year) refuse("CP_ADD_NEED_AGE", "購入の前に生年月日を登録してください。");
    if (isTooMuch(world, product)) refuse("CP_ADD_OVER_LIMIT", "購入限度額を超えています。");
    reply.need_parental_confirm = limitOf(world) != kNoLimit;
    reply.item_id = reply.uniq_id = product.id;
}

static void answer(World&, const ConfirmIapUnderAgeRequest& request, ConfirmIapUnderAgeResponse& reply) {
    reply.item_id = reply.uniq_id = find(request.uuid, "CP_ERROR").id;
}

static void credit(World& world, const Product& product, bool toPresents) {
    int cp = product.bought + product.free;
    if (!toPresents) return world.give(*prizeOf(GameDef::PRIZE_TYPE_CP, 0, cp));
    present(world, prizeOf(GameDef::PRIZE_TYPE_CP, 0, cp), product.name, "購入した商品です。");
}

// The client sends a receipt again until it hears that it was taken, so each is credited once.
static void complete(World& world, const String& receipt, int presentbox, CompleteIapPurchaseResponse& reply) {
    using RORUR::InAppPurchase::NativePlugin::TransactionInfo;
    auto paid = RORUR::Common::Json::ToObject<TransactionInfo>(digest::fromBase64(receipt));
    if (!paid || paid->transaction_id.empty()) refuse("IAP_VERIFY_FAILURE", "購入を確認できませんでした。");
    const Product& product = find(paid->product_id, "IAP_VERIFY_FAILURE");
    if (!world->receipts.contains(paid->transaction_id)) {
        credit(world, product, presentbox);
        world->receipts.add(paid->transaction_id);
    }
    reply.cp = product.bought + product.free;
    reply.cp_destination = presentbox;
}

static void answer(World& world, const CompleteIapPurchaseGoogleRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

static void answer(World& world, const CompleteIapPurchaseGooglePBLRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

ANSWERS(FwInAppPurchaseCalls)

}  // namespace sandbox
