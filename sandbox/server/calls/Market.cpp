// The exchange shop, and that of the championship.
#include "api/PvPChampionship.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "api/TeamEdit.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Wear.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::PvPChampionship;
using namespace Palvo::HttpRequest::Shop;

namespace sandbox {

constexpr int kMostHeld = 9999, kChampionshipMode = 0;
constexpr int kNoNumber = 0;  // of a badge that says "new" instead
constexpr int kTokens[] = {ItemDef::COIN_SP_BRONZE, ItemDef::COIN_SP_SILVER, ItemDef::COIN_SP_GOLD, ItemDef::TROPHY_BRONZE,
    ItemDef::TROPHY_SILVER, ItemDef::TROPHY_GOLD, ItemDef::TROPHY_PLATINUM};

// The shop in which a market is seen: that of photo players (RORIZIRODI), that of the championship, or the usual one.
static int modeOf(const MarketRow& market) {
    switch (market.category) {
        // The name says the paid currency, but only the shop of photo players has this category.
        case GameDef::MARKET_CATEGORY_CP: return GameDef::MARKET_VIEW_MODE_RORIZIRODI;
        case GameDef::MARKET_CATEGORY_CS_TROPHY_EXCHANGE:
        case GameDef::MARKET_CATEGORY_CS_TROPHY_ITEM:
        case GameDef::MARKET_CATEGORY_CS_TROPHY_PLAYER:
        case GameDef::MARKET_CATEGORY_CS_TROPHY_RECOMMEND: return kChampionshipMode;
        default: return GameDef::MARKET_VIEW_MODE_NORMAL;
    }
}

static int heldOf(World& world, const SSvPrize& prize) {
    constexpr int kWearId = GameDef::WEAR_VALUE_TYPE_WEAR_ID;
    auto& career = world.career();
    switch (prize.type) {
        case GameDef::PRIZE_TYPE_PLAYER: return career.players.where([&](auto& one) { return one->d_id == prize.id; }).size();
        case GameDef::PRIZE_TYPE_HEADCOACH:
            return career.headcoaches.where([&](auto& one) { return one->id == prize.id; }).size();
        case GameDef::PRIZE_TYPE_WEAR: return career.wears.where([&](auto& piece) { return piece[kWearId] == prize.id; }).size();
        case GameDef::PRIZE_TYPE_EMBLEM: return career.edit->unlock_emblem_id_list.contains(prize.id);
        case GameDef::PRIZE_TYPE_UNIFORM_SET: return career.edit->unlock_uniform_set_id_list.contains(prize.id);
        default: return world.amount(prize.type, prize.id);
    }
}

static bool isLook(const SSvPrize& prize) {
    return prize.type == GameDef::PRIZE_TYPE_EMBLEM || prize.type == GameDef::PRIZE_TYPE_UNIFORM_SET;
}

// What has been sold of a good, brought up to this moment: some goods come back one by one, each after so many hours.
static Sold& updatedSold(World& world, const GoodRow& good) {
    Sold& sold = soldOf(world, good);
    if (isLook(*good.item)) sold.count = heldOf(world, *good.item);  // whoever has it can't buy another
    if (!good.hours || !sold.count) return sold;

    double wait = good.hours * kHour;
    int restocked = int(std::clamp<double>(world.since(sold.since) / wait, 0, sold.count));
    sold.count -= restocked;
    sold.since += restocked * wait;
    return sold;
}

static Ref<SSvMarketItem> describe(World& world, const GoodRow& good) {
    auto& prize = *good.item;
    Sold& sold = updatedSold(world, good);
    auto shown = New<SSvMarketItem>();
    shown->lineup_uniq_id = good.id;
    shown->item = clone(good.item);
    shown->cost = clone(good.cost);
    shown->name = nameOf(world, prize);
    shown->info = infoOf(world, prize);
    if (prize.type == GameDef::PRIZE_TYPE_PLAYER) shown->player = displayOf(world, prize.id);
    if (prize.type == GameDef::PRIZE_TYPE_HEADCOACH) shown->headcoach = headcoachOf(world.master(), prize.id);

    shown->max_num = good.stock;
    shown->rest_num = good.stock - sold.count;
    shown->now_item_count = heldOf(world, prize);
    shown->item_recovery_sec = good.hours * kHour;

    double waited = sold.count ? world.now() - sold.since : 0;
    if (good.hours) shown->item_surplus_sec = int(std::ceil(shown->item_recovery_sec - waited));  // until the next is in stock
    return shown;
}

template <class Reply>
static void showMarkets(World& world, int mode, Reply& reply) {
    for (auto& row : marketTables().markets) {
        if (modeOf(*row) != mode) continue;

        auto market = New<SSvMarket>();
        market->market_id = row->id;
        market->category = row->category;
        market->only_once = !row->days;  // a market without a period is never filled anew
        if (row->days) market->reset_tm = market->end_tm = endOfPeriod(world, row->days);

        for (auto& good : marketTables().goods)
            if (good->market_id == row->id && isOffered(world, *good)) market->item_list.add(describe(world, *good));
        if (!market->item_list.empty()) reply.market_list.add(market);
    }

    for (int id : kTokens)
        reply.hold_coin_list.add(prizeOf(GameDef::PRIZE_TYPE_ITEM, id, world.amount(GameDef::PRIZE_TYPE_ITEM, id)));
    reply.resource = world.resource();
    reply.uniform = world.career().uniform;

    // The replies of the championship's shop lack these fields.
    if constexpr (requires { reply.hold_item_list; }) {
        reply.hold_pvp_ring_num = world.amount(GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA);
        reply.hold_item_list = world.career().items.where([](auto& held) { return held->type == GameDef::PRIZE_TYPE_ITEM; });
        reply.flg_item_limit = kMostHeld;  // a number, whatever its name says
    }
}

template <class Request>
static void buy(World& world, int mode, const Request& request) {
    auto& market = rowOf(marketTables().markets, &MarketRow::id, request.market_id);
    auto& good = rowOf(marketTables().goods, &GoodRow::id, request.uniq_id);
    if (good.market_id != market.id || modeOf(market) != mode || !isOffered(world, good))
        refuse("MARKET_LINEUP_NOT_SELL", "この商品は販売していません。");

    Sold& sold = updatedSold(world, good);
    int num = request.num;
    int most = good.stock ? good.stock - sold.count : kMostHeld;  // with stock 0 there is no limit
    if (num < 1 || num > most) refuse("MARKET_BUY_LIMIT_NUM", "在庫が足りません。");
    if (heldOf(world, *good.item) + good.item->num * num > kMostHeld)
        refuse("MARKET_BUY_HOLD_ITEM_NUM_LIMIT_OVER", "これ以上は持てません。");

    auto bought = prizeOf(good.item->type, good.item->id, good.item->num * num);
    needRoomFor(world, *bought);

    if (!sold.count) sold.since = world.now();  // the wait for new stock begins with the first one sold
    if (good.stock) sold.count += num;

    world.pay(good.cost->type, good.cost->id, good.cost->num * num);
    world.give(*bought);
    world.did(Deed::Exchanged);
}

// Each week's new goods are announced in the main career only, which can use all of them.
static bool hasNewStock(World& world) { return world.mode() == Mode::Main && shopOf(world).seen_week != periodOf(world, kWeek); }

static void addBadges(World& world, Badges& all) {
    all.add(badge(GameDef::MENU_BADGE_TYPE_HOME_MARKET, kNoNumber));
    all.last()->info->is_pickup = hasNewStock(world);
}

static void answer(World& world, const MarketListRequest& request, MarketListResponse& reply) {
    showMarkets(world, request.mode, reply);
    if (hasNewStock(world) && request.mode == GameDef::MARKET_VIEW_MODE_NORMAL) {
        for (int tab : {GameDef::MENU_BADGE_TYPE_MARKET_TAB_MEDAL, GameDef::MENU_BADGE_TYPE_MARKET_TAB_ITEM}) {
            reply.menu_square_badge_list.add(badge(tab, kNoNumber));
            reply.menu_square_badge_list.last()->info->is_pickup = 1;
        }
        shopOf(world).seen_week = periodOf(world, kWeek);
    }

    reply.guide_item_exchange_top = guideOf(world, kExchangeGuide, "guide_exchange");
    reply.guide_item_exchange_how_to = guideOf(world, kHowToExchangeGuide, "guide_exchange_ways");
    reply.guide_item_exchange_quantity = guideOf(world, kQuantityGuide, "guide_exchange_quantity");

    // The client tells that the user has seen these two only if it is asked to. It always does so for the third.
    for (auto& guide : {reply.guide_item_exchange_top, reply.guide_item_exchange_how_to})
        if (guide) guide->is_need_request = 1;
}

static void answer(World& world, const MarketBuyExecRequest& request, MarketBuyExecResponse& reply) {
    buy(world, request.mode, request);
    showMarkets(world, request.mode, reply);
}

static void answer(World& world, const PvPCSMarketListRequest&, PvPCSMarketListResponse& reply) {
    showMarkets(world, kChampionshipMode, reply);
}

static void answer(World& world, const PvPCSMarketBuyExecRequest& request, PvPCSMarketBuyExecResponse& reply) {
    buy(world, kChampionshipMode, request);
    showMarkets(world, kChampionshipMode, reply);
}

FEATURE(.addBadges = addBadges)
ANSWERS(PvPChampionshipCalls, ShopCalls)

}  // namespace sandbox
