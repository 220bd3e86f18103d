#include "sandbox/server/rules/Shop.h"

#include "api/Common.h"
#include "engine/Format.h"
#include "sandbox/master/Items.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Skits.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kCampaignDays = 2;  // the last days of each week
constexpr int kNoPass = 0;
constexpr int kNoLimit = 0;           // any number of the product can be bought
constexpr int kExtendWithinDays = 5;  // a pass can be extended when it ends within so many days

// clang-format off
constexpr PassKind kPasses[] = {
    {kPremiumPass,  "プレミアムパス", 30, {GameDef::PRIZE_TYPE_CP, 0, 10}},
    {kTrainingPass, "育成パス",       14, {GameDef::PRIZE_TYPE_ITEM, kNoteR, 3}},
};
constexpr Product kProducts[] = {
    // kind, id, name, what stands below it, picture, yen, CP bought, CP as a present, how many a week, the pass, and items
    {Product::Pack,      "palvo.cp.160",     "CP 30個",   "まずは少しだけ。", "item_ic_pack_1", 160,   30,   0},
    {Product::Pack,      "palvo.cp.650",     "CP 130個",  "おまけ5個つき。", "item_ic_pack_2", 650,   125,  5},
    {Product::Pack,      "palvo.cp.3200",    "CP 700個",  "おまけ60個つき。", "item_ic_pack_3", 3200,  640,  60},
    {Product::Pack,      "palvo.cp.10000",   "CP 2,400個", "おまけ400個つき。", "item_ic_pack_4", 10000, 2000, 400},
    {Product::SalePack,  "palvo.sale.1000",  "CP 300個",  "おまけ100個つき。", "item_ic_pack_2", 1000,  200,  100, 3},
    {Product::TimedPass, "palvo.pass.980",   "プレミアムパス", "すぐにCP 100個、毎日CP 10個。プリセットの枠が増えます。", "", 980, 100, 0, kNoLimit, kPremiumPass},
    {Product::TimedPass, "palvo.pass.480",   "育成パス", "すぐにCP 50個、毎日覚醒ノートR 3個。", "", 480, 50, 0, kNoLimit, kTrainingPass},
    {Product::Offer,     "palvo.offer.500",  "今週の育成セット", "CP 100個と育成アイテム。", "item_ic_set_1", 500, 100, 0, 1, kNoPass,
        {{kNoteSR, 3}, {kProofSilver, 5}, {kStrongDrink, 3}}},
    {Product::Offer,     "palvo.offer.2000", "今週のスカウトセット", "CP 400個とスカウトチケット。", "item_ic_set_2", 2000, 400, 0, 2, kNoPass,
        {{kGachaTicket, 3}, {kManagerTicket, 1}}},
};
// clang-format on

SavedShop& shopOf(World& world) { return world.ofAccount<SavedShop>(); }

static const std::string kMarkets = tablePath("server/rules/markets.rows");

const MarketTables& marketTables() {
    static const Ref<MarketTables> tables = [] {
        auto read = New<MarketTables>();
        readRows(kMarkets, {read.get()});
        return read;
    }();
    return *tables;
}

// ---- The calendar

int periodOf(World& world, int days) { return eventTermOf(world, days).number; }
double endOfPeriod(World& world, int days) { return double(eventTermOf(world, days).end); }

Sold& soldOf(World& world, const String& id, int days) {
    auto& all = shopOf(world).sold;
    auto* found = all.find([&](auto& one) { return one->id == id; });
    auto sold = found ? *found : New<Sold>();
    if (!found) all.add(sold);
    sold->id = id;

    int period = days ? periodOf(world, days) : 0;
    if (sold->period != period) sold->count = 0;
    sold->period = period;
    return *sold;
}

Sold& soldOf(World& world, const GoodRow& good) {
    int days = rowOf(marketTables().markets, &MarketRow::id, good.market_id).days;
    return soldOf(world, Format::text(world.mode() == Mode::Main ? "{0}" : "second {0}", good.id), days);
}

// Tenants and equipment cost Rings in the main club, and money in the second, which earns no Rings.
bool isOffered(World& world, const GoodRow& good) {
    if (good.vip > vipLevel(world)) return false;
    bool isForTown = good.item->type == GameDef::PRIZE_TYPE_TENANT || good.item->type == GameDef::PRIZE_TYPE_EQUIPMENT;
    bool isForMoney = good.cost->type == GameDef::PRIZE_TYPE_COIN;
    if (isForTown) return isForMoney == (world.mode() == Mode::Second);

    // A career can neither use nor pay with what only the other one has.
    return isOfUse(world, *good.item) && isOfUse(world, *good.cost);
}

int vipLevel(World& world) {
    auto reached = std::ranges::count_if(kVipLevels, [&](int cp) { return cp <= shopOf(world).bought_cp; });
    return int(reached) - 1;  // everybody has reached the first, which is level 0
}

double campaignEnd(World& world) {
    return eventTermOf(world, kWeek).day >= kWeek - kCampaignDays ? endOfPeriod(world, kWeek) : 0;
}

void markCampaignRead(World& world, int campaign) { shopOf(world).campaign = campaign; }

static void announceCampaign(World& world, Common::HomeResponse& home) {
    int campaign = periodOf(world, kWeek) + 1;  // counts from 1, since 0 means that the user has read of none
    if (!campaignEnd(world) || shopOf(world).campaign == campaign) return;
    auto notice = New<Common::SSvEventNoticeDialog>();
    notice->notice_type = GameDef::EVENT_NOTICE_TYPE_CAMPAIGN;
    notice->notice_val = campaign;
    notice->img_name = "banner_campaign.png";
    notice->view_phase = GameDef::EVENT_NOTICE_DIALOG_PHASE_GACHA_DIALOG_BEFORE;
    notice->event_end_ts = campaignEnd(world);
    home.campaign_notice_dialog_list.add(notice);
}

int withCampaignBonus(World& world, int amount) { return campaignEnd(world) ? amount + amount * kCampaignPercent / 100 : amount; }

Ref<Common::SSvLimitedOffer> limitedOffer(World& world) {
    if (std::ranges::none_of(kProducts, [&](auto& one) { return one.kind == Product::Offer && canBuy(world, one); }))
        return nullptr;
    auto offer = New<Common::SSvLimitedOffer>();
    offer->end_tm = endOfPeriod(world, kWeek);
    return offer;
}

Ref<Common::SSvSaleCpShop> cpSale(World& world) {
    if (std::ranges::none_of(kProducts, [&](auto& one) { return one.kind == Product::SalePack && canBuy(world, one); }))
        return nullptr;
    auto sale = New<Common::SSvSaleCpShop>();
    sale->end_tm = campaignEnd(world);
    return sale;
}

// ---- Passes

const PassKind& passKind(int type) { return *std::ranges::find(kPasses, type, &PassKind::type); }

Pass* runningPass(World& world, int type) {
    auto* pass = shopOf(world).passes.find([&](auto& one) { return one->type == type && one->until > world.now(); });
    return pass ? pass->get() : nullptr;
}

bool canExtend(World& world, const Pass& pass) { return pass.until - world.now() < kExtendWithinDays * kDay; }

// As the top bar counts: whole days, and hours on the last one.
String termText(World& world, const Pass& pass) {
    int hours = int((pass.until - world.now()) / kHour);
    constexpr int kHoursOfDay = 24;
    if (hours >= kHoursOfDay) return Format::text("あと{0}日", hours / kHoursOfDay);
    return Format::text("あと{0}時間", std::max(1, hours));
}

static void sendPassPresent(World& world, const PassKind& kind) {
    auto prize = prizeOf(kind.daily.type, kind.daily.id, kind.daily.num);
    present(world, prize, nameOf(world, *prize), kind.name);
}

static void sendDailyPresents(World& world) {
    for (auto& kind : kPasses)
        if (runningPass(world, kind.type)) sendPassPresent(world, kind);
}

// A pass ends as a day begins, so that it brings a present for each of its days, at whatever time the user comes.
void grantPass(World& world, int type) {
    const PassKind& kind = passKind(type);
    double length = double(kind.days) * kDay;
    if (Pass* running = runningPass(world, type)) {
        running->until += length;
        running->is_end_seen = 0;
        ++running->extensions;
        return;
    }
    auto& passes = shopOf(world).passes;
    passes = passes.where([&](auto& old) { return old->type != type; });
    passes.add(New<Pass>());
    passes.last()->type = type;
    passes.last()->until = double(beginOfDay(world.today())) + length;
    sendPassPresent(world, kind);
}

Array<Ref<SSvHeaderPremiumPass>> passesOf(World& world) {
    return shopOf(world).passes.where([&](auto& pass) { return pass->until > world.now(); }).map([](auto& pass) {
        auto shown = New<SSvHeaderPremiumPass>();
        shown->product_name = passKind(pass->type).name;
        shown->limit_ts = pass->until;
        shown->premium_type = pass->type;
        return shown;
    });
}

// A pass that began while the clock was behind lasts longer by the days that the clock has skipped since.
static void clockWasBehind(World& world, const DaysBehind& behind) {
    for (auto& pass : shopOf(world).passes) {
        // Only its end is stored. The pass has run since it was first bought: an extension begins when the time before it is over.
        int terms = 1 + pass->extensions;
        double begin = pass->until - terms * passKind(pass->type).days * kDay;
        behind.prolong(begin, pass->until);
    }
}

// ---- Products

std::span<const Product> products() { return kProducts; }

Array<Ref<SSvPrize>> itemsOf(const Product& product) {
    Array<Ref<SSvPrize>> items(0);
    for (auto [id, num] : product.items)
        if (num) items.add(prizeOf(GameDef::PRIZE_TYPE_ITEM, id, num));
    return items;
}

bool isOnSale(World& world, const Product& product) { return product.kind != Product::SalePack || campaignEnd(world); }

bool canBuy(World& world, const Product& product) {
    // Whoever has a pass can only extend it. For a product that is no pass, none is found here.
    if (Pass* running = runningPass(world, product.pass)) return canExtend(world, *running);
    return isOnSale(world, product) && (!product.most || soldOf(world, product.id, kWeek).count < product.most);
}

static void catchUp(World& world) {
    // charged_cp tells how many of his CP the user has paid for. The free ones are spent first: once he has fewer CP than it says,
    // he has paid for all that are left.
    auto& shop = shopOf(world);
    shop.charged_cp = std::min(shop.charged_cp, world->cp);  // `world->` leads to the account

    // The premium pass opens the last preset. Who has never had a pass finds it locked from the beginning.
    auto& presets = world.career().presets;
    if (!shop.passes.empty() && !presets.empty()) presets.last()->is_lock = !runningPass(world, kPremiumPass);
}

static void addBadges(World& world, Badges& all) {
    auto endsSoon = [&](auto& pass) { return pass->until > world.now() && canExtend(world, *pass) && !pass->is_end_seen; };
    all.add(badge(GameDef::MENU_BADGE_TYPE_SHOP_TAB_PREMIER_PASS, shopOf(world).passes.where(endsSoon).size()));
}

static void showAtHome(World& world, Common::HomeResponse& home) {
    // The calls of a purchase don't tell for which career it is. It is for the one whose home was shown last.
    shopOf(world).is_second = world.mode() == Mode::Second;
    if (isOpen(world, GameDef::MENU_LOCK_TYPE_CP_SHOP)) {
        home.limited_offer = limitedOffer(world);
        home.sale_cp_shop = cpSale(world);
    }
    home.guide_shop = shopGuide(world);
    home.premium_pass_list = passesOf(world);
    home.campaign_bonus_end_tm = campaignEnd(world);
    if (world.mode() != Mode::Main) return;
    announceCampaign(world, home);

    // The story ends in the shop. Whoever has energy left is on his way to a match, and isn't led away from it, and neither is
    // a new account.
    bool isNewAccount = periodOf(world, kWeek) < 1;
    if (!home.limited_offer || isNewAccount || canPayForWeek(world)) return;
    if (auto story = guideOf(world, kOfferStory, "shop_offer")) home.limited_offer->skit = story->skit;
}

Ref<SSvGameGuide> shopGuide(World& world) { return guideOf(world, kShopGuide, "guide_shop"); }

FEATURE(.newDay = sendDailyPresents, .clockWasBehind = clockWasBehind, .catchUp = catchUp, .addBadges = addBadges,
    .showAtHome = showAtHome)

}  // namespace sandbox
