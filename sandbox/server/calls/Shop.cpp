// What is sold for real money: the lists of the shop, and buying.
#include "api/Shop.h"
#include "api/Common.h"
#include "api/FwInAppPurchase.h"
#include "api/Store.h"
#include "common/Digest.h"
#include "common/JsonData.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Shop.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Shop;
using namespace RORUR::HttpRequest::InAppPurchase;

namespace sandbox {

constexpr int kAdult = 18;            // years
constexpr int kLimitOfMinors = 5000;  // yen in 30 days
constexpr int kNoLimit = -1;

// Refuses with this code when there is no such product.
static const Product& productOf(const String& id, const char* code) {
    for (auto& product : products())
        if (id == product.id) return product;
    refuse(code, "この商品は販売していません。");
}

// ---- The lists

static Ref<SSvShopCpPossession> possession(World& world) {
    auto owned = New<SSvShopCpPossession>();
    owned->charge_cp = shopOf(world).charged_cp;
    owned->free_cp = world->cp - owned->charge_cp;
    return owned;
}

template <class Item>
static Ref<Item> describe(World& world, const Product& product, const Ref<SSvPrize>& icon) {
    auto item = New<Item>();
    item->product_id = product.id;
    item->item = icon;
    item->detail_text = product.text;
    // Not every kind of item has a picture or a limit.
    if constexpr (requires { item->icon_image; }) item->icon_image = product.picture;
    if constexpr (requires { item->purchase_max; })
        if (product.most) {
            item->purchase_max = product.most;
            item->purchase_cur = std::min(soldOf(world, product.id, kWeek).count, product.most);
            item->end_tm = endOfPeriod(world, kWeek);
        }
    return item;
}

static void answer(World& world, const ShopTopRequest&, ShopTopResponse& reply) {
    reply.sale_cp_shop = cpSale(world);
    reply.limited_offer = limitedOffer(world);
    reply.guide_shop = shopGuide(world);
}

// What as much of this item costs in another market of the exchange shop. If no other has it: twice the price of this good.
static int usualPriceOf(const GoodRow& good) {
    auto sellsTheSame = [&](auto& other) {
        return other->market_id != good.market_id && other->item->type == good.item->type && other->item->id == good.item->id &&
               other->cost->type == good.cost->type;
    };
    auto* usual = marketTables().goods.find(sellsTheSame);
    return usual ? (*usual)->cost->num * good.item->num / (*usual)->item->num : 2 * good.cost->num;
}

// Each VIP level opens a good of the exchange shop that can be had only once.
static void showVip(World& world, ShopCpResponse& reply) {
    constexpr int kNeverRestocked = 0;  // the `days` of a market whose goods are sold once
    constexpr int kHighest = int(std::size(kVipLevels)) - 1;

    // The gauge shows what has been bought; its "max" is what is missing for the next level.
    reply.level = vipLevel(world);
    reply.next_level_cp = kVipLevels[std::min(reply.level + 1, kHighest)];
    reply.level_up_gauge_now = std::min(shopOf(world).bought_cp, reply.next_level_cp);
    reply.level_up_gauge_max = reply.next_level_cp - reply.level_up_gauge_now;

    for (auto& good : marketTables().goods) {
        if (rowOf(marketTables().markets, &MarketRow::id, good->market_id).days != kNeverRestocked) continue;

        auto page = New<SSvShopCpVipPrivilege>();
        page->level = good->vip;
        page->detail_text = "交換所に特別な商品が並びます。";
        page->items = {clone(good->item)};
        page->sale_value = good->cost->num;
        page->original_value = usualPriceOf(*good);
        page->can_buy = isOffered(world, *good) && soldOf(world, *good).count < good->stock;

        reply.privileges.add(page);
    }
}

static void addBadges(World& world, Badges& all) {
    ShopCpResponse shop;
    showVip(world, shop);
    // Level 0 is everybody's from the beginning, and no news.
    int open = shop.privileges.where([](auto& page) { return page->level > 0 && page->can_buy; }).size();
    all.add(badge(GameDef::MENU_BADGE_TYPE_SHOP_VIP_DETAIL, open));
}

static void answer(World& world, const ShopCpRequest&, ShopCpResponse& reply) {
    for (auto kind : {Product::SalePack, Product::Pack})
        for (auto& product : products()) {
            if (product.kind != kind || !canBuy(world, product)) continue;
            reply.items.add(
                describe<SSvShopCpItem>(world, product, prizeOf(GameDef::PRIZE_TYPE_CP, 0, product.bought + product.free)));
            reply.items.last()->is_pickup = kind == Product::SalePack;
        }
    showVip(world, reply);
    reply.possession_cp = possession(world);
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const ShopLimitedOfferRequest&, ShopLimitedOfferResponse& reply) {
    for (auto& product : products()) {
        if (product.kind != Product::Offer) continue;
        bool isEven = reply.items.size() % 2 == 0;  // the offers have gold and rainbow colours by turns
        int color = isEven ? GameDef::PRIZE_TYPE_LIMITED_OFFER_ICON_GOLD : GameDef::PRIZE_TYPE_LIMITED_OFFER_ICON_RAINBOW;
        auto icon = prizeOf(color, 0, 1);
        auto offer = describe<SSvShopLimitedOfferItem>(world, product, icon);
        offer->can_buy = canBuy(world, product);
        offer->privilege = New<SSvShopLimitedOfferPrivilege>();
        offer->privilege->detail_text = product.text;
        offer->privilege->items = {prizeOf(GameDef::PRIZE_TYPE_CP, 0, product.bought + product.free)};
        offer->privilege->items.addAll(itemsOf(product));
        reply.items.add(offer);
    }
    reply.possession_cp = possession(world);

    // At home, the secretary's story leads the user to these offers until he has seen them.
    auto& seen = world.career().guides_seen;
    if (!seen.contains(kOfferStory)) seen.add(kOfferStory);
}

static Ref<SSvShopPremiumPassItem> describePass(World& world, const Product& product) {
    auto& kind = passKind(product.pass);
    Pass* running = runningPass(world, kind.type);
    auto pass = describe<SSvShopPremiumPassItem>(world, product, prizeOf(GameDef::PRIZE_TYPE_PREMIUM_PASS_ICON, kind.type, 1));

    pass->banner_img = Format::text("banner_pass_{0}.png", kind.type);
    pass->period_text = Format::text("{0}日間", kind.days);
    pass->can_buy = canBuy(world, product);
    pass->can_extend = running != nullptr;  // what buying it would do; can_buy tells whether that is possible now

    pass->continue_text = !running ? "未購入" : running->extensions ? "継続回数" : "利用中";
    if (running) pass->continue_count = running->extensions;
    pass->term_text = running ? termText(world, *running) : String("-");

    pass->privilege = New<SSvShopPremiumPassPrivilege>();
    pass->privilege->detail_text = product.text;
    pass->privilege->items = {prizeOf(kind.daily.type, kind.daily.id, kind.daily.num)};
    pass->privilege->info_url = world.pages + "notices/passes";
    pass->privilege->warning_text = "毎日の特典は、ログインした日にプレゼントボックスへ届きます。";
    return pass;
}

static void answer(World& world, const ShopPremiumPassRequest&, ShopPremiumPassResponse& reply) {
    for (auto& product : products())
        if (product.kind == Product::TimedPass) reply.items.add(describePass(world, product));

    // A badge marks a pass that ends soon, and so can be extended. Once this page is open, the badge has done its work.
    for (auto& pass : shopOf(world).passes) pass->is_end_seen = canExtend(world, *pass);

    reply.banner = New<SSvBanner>();
    reply.banner->image = "banner_passes";
    reply.banner->action_type = GameDef::BANNER_ACTION_TYPE_WEBVIEW;
    reply.banner->action_param = "passes";
    reply.warning_text = "パスは最後の5日間に延長できます。自動では更新されません。";
    reply.trade_law_text = "ゲーム内での購入に、実際のお金はかかりません。";
    reply.possession_cp = possession(world);
    reply.menu_badge_list = badges(world);
    reply.premium_pass_list = passesOf(world);
}

// ---- Who may buy what

// With dates as numbers like 20240131, the difference without its last four digits is the age in years.
static int ageOf(World& world) {
    int64_t today = Format::toWhole(dateText(world.now(), "yyyyMMdd")).value_or(0);
    return int(today - (world->birth_year * 10000 + world->birth_month * 100 + world->birth_day)) / 10000;
}

static int limitOf(World& world) { return ageOf(world) >= kAdult ? kNoLimit : kLimitOfMinors; }

// What the user has spent in these 30 days. It is counted like a product of which so many were sold.
static int& spentYen(World& world) {
    constexpr int kMonth = 30;  // days
    return soldOf(world, "yen", kMonth).count;
}

static bool isTooMuch(World& world, const Product& product) {
    return limitOf(world) != kNoLimit && spentYen(world) + product.price > limitOf(world);
}

static void answer(World&, const CpProductListRequest&, CpProductListResponse& reply) {
    for (auto& product : products()) {
        auto row = New<IapProductData>();
        row->product_id = product.id;
        row->product_type_id = product.kind;
        row->google_promo_flg = product.kind == Product::Offer;
        row->item_name = product.name;
        row->price = product.price;
        row->add_cp_buy = product.bought;
        row->add_cp_free = product.free;
        reply.product_list.add(row);
    }
}

static void answer(World& world, const CpBuyCheckRequest& request, CpBuyCheckResponse& reply) {
    enum Error { Refused = 1, NeedsBirthday };
    const Product& product = productOf(request.product_id, "CP_ERROR");
    if (!world->birth_year) {
        reply.is_cpbuy_error = NeedsBirthday;  // the window that asks for it says why
    } else if (isTooMuch(world, product)) {
        reply.is_cpbuy_error = Refused;
        reply.message = "購入限度額を超えています。";
    } else if (!canBuy(world, product)) {
        reply.is_cpbuy_error = Refused;
        reply.message = "この商品はもう購入できません。";
    }
}

static void answer(World& world, const UserAgeChangeExecRequest& request, UserAgeChangeExecResponse& reply) {
    world->birth_year = request.year;
    world->birth_month = request.month;
    world->birth_day = request.day;
    reply.limit = limitOf(world);
}

// ---- Buying: allowed here, paid in the store, credited here

static void answer(World& world, const StartIapPurchaseGoogleRequest& request, StartIapPurchaseResponse& reply) {
    const Product& product = productOf(request.product_id, "CP_ERROR");
    if (!world->birth_year) refuse("CP_ADD_NEED_AGE", "購入の前に生年月日を登録してください。");
    if (isTooMuch(world, product)) refuse("CP_ADD_OVER_LIMIT", "購入限度額を超えています。");
    if (!canBuy(world, product)) refuse("SHOP_BUY_LIMIT_NUM", "この商品はもう購入できません。");
    reply.need_parental_confirm = limitOf(world) != kNoLimit;
    reply.item_id = reply.uniq_id = product.id;
}

static void answer(World& world, const StartIapPurchaseAppleRequest& request, StartIapPurchaseResponse& reply) {
    answerAs<StartIapPurchaseGoogleRequest>(world, request, reply);
}

static void answer(World&, const ConfirmIapUnderAgeRequest& request, ConfirmIapUnderAgeResponse& reply) {
    // The client sends back the uniq_id of the purchase, which is the id of the product.
    reply.item_id = reply.uniq_id = productOf(request.uuid, "CP_ERROR").id;
}

// Hands over what has been paid for, so no limit counts any more. What the second club can't use waits for the main one.
static void credit(World& world, const Product& product, bool toPresents) {
    auto prizes = itemsOf(product);
    prizes.add(prizeOf(GameDef::PRIZE_TYPE_CP, 0, product.bought + product.free));
    for (auto& prize : prizes) {
        if (toPresents || !isOfUse(world, *prize)) present(world, prize, nameOf(world, *prize), "購入した商品です。");
        else world.give(*prize);
    }
    if (product.pass) grantPass(world, product.pass);
    if (product.most) ++soldOf(world, product.id, kWeek).count;
    spentYen(world) += product.price;
    shopOf(world).bought_cp += product.bought;   // ever
    shopOf(world).charged_cp += product.bought;  // what is left of it
}

// The client sends a receipt again until it hears that it was taken, so each is credited once.
static void complete(World& world, const String& receipt, int presentbox, CompleteIapPurchaseResponse& reply) {
    using RORUR::InAppPurchase::NativePlugin::TransactionInfo;
    auto paid = RORUR::Common::Json::ToObject<TransactionInfo>(digest::fromBase64(receipt));
    if (!paid || paid->transaction_id.empty()) refuse("IAP_VERIFY_FAILURE", "購入を確認できませんでした。");
    const Product& product = productOf(paid->product_id, "IAP_VERIFY_FAILURE");
    if (!world->receipts.contains(paid->transaction_id)) {
        credit(world, product, presentbox);
        world->receipts.add(paid->transaction_id);
    }
    reply.cp = product.bought + product.free;
    reply.cp_destination = presentbox;
}

// The client chooses one of these calls by the form of the receipt; FwInAppPurchase.api says how.
static void answer(World& world, const CompleteIapPurchaseGoogleRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

static void answer(World& world, const CompleteIapPurchaseAppleRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

static void answer(World& world, const CompleteIapPurchaseGooglePBLRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

static void answer(World& world, const CompleteIapPurchaseGooglePromoRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

static void answer(World& world, const CompleteIapPurchaseGooglePromoPBLRequest& request, CompleteIapPurchaseResponse& reply) {
    complete(world, request.receipt_data, request.presentbox, reply);
}

FEATURE(.addBadges = addBadges)
ANSWERS(FwInAppPurchaseCalls, ShopCalls)

}  // namespace sandbox
