/*
 * Plays ten league seasons in a fresh world and prints one line of results for each, once for an
 * owner who only plays and once for one who also spends. playSeason enters the league, asks for
 * matches until no round is left, reports, then passes weeks until the year changes. For the
 * careful owner it calls spend along the way, which goes from seats and scouting to the line-up,
 * training and materials. The helpers all work on the same World, so coins used by an earlier step
 * are gone for the later ones.
 */
#include "api/Club.h"
#include "api/HumanRsrc.h"
#include "api/Match.h"
#include "api/Player.h"
#include "api/SavedTown.h"
#include "api/Scout.h"
#include "api/Shop.h"
#include "api/Team.h"
#include "api/Town.h"
#include "engine/Files.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Gacha.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Town.h"
#include "tests/sandbox/Ask.h"

#include <benchmark/benchmark.h>

#include <cstdio>

using namespace Palvo::HttpRequest;
using namespace sandbox;

namespace {

// Does it if the club can pay, and can do it now.
template <class Act>
bool attempt(World& world, const Act& act) {
    // Only a Refusal becomes false; any other exception goes on to the caller.
    try {
        world.transact(Mode::Main, act);
        return true;
    } catch (const Refusal&) {
        return false;
    }
}

// Sponsors, gates and prizes are spent in the order of what they bring: seats that fill, better players, and their training.
constexpr int kReserve = 50'000;

// The reserve has to remain after the price is paid: a scout for 20'000 needs a balance of at
// least 70'000.
bool hasMoneyFor(World& world, int price) { return world.career().resource->coin >= price + kReserve; }

void buildSeats(World& world) {
    auto& ground = *savedTown(world).tiles[0];
    // Seats beyond the number of supporters are not built. Below it, the call with 0 is tried
    // first, and only when that is refused the one with the id after the current tile.
    if (seats(world) >= supportersOf(world)) return;
    bool isBuilding = attempt(world, [&] { build(world, ground.uniq_id, 0); });
    if (!isBuilding) attempt(world, [&] { build(world, ground.uniq_id, ground.cur_tile_id + 1); });
}

// Whoever is in no team makes room for somebody better.
void scoutPlayers(World& world) {
    constexpr int kPriceOfScout = 20'000, kMostPlayers = 60, kDraws = 10;
    auto isWeaker = [](auto& a, auto& b) { return a->pl_gr_sc < b->pl_gr_sc; };
    // The weakest go first, until 50 players remain, which leaves room for one from each of the
    // ten draws. A player whose useUp is refused stays, and the next weakest is tried.
    for (auto& player : world.career().players.sorted(isWeaker)) {
        if (world.career().players.size() <= kMostPlayers - kDraws) break;
        attempt(world, [&] { useUp(world, player->uniq_id); });
    }
    // Money is looked at again before each draw, as the one before may have used it up.
    for (int i = 0; i < kDraws && hasMoneyFor(world, kPriceOfScout); ++i)
        attempt(world, [&] { ask(world, HumanRsrc::GachaExecRequest({.id = kCoinGacha})); });
}

// What awakenings, skills and stadiums are paid with, as far as the exchange shop has it for money.
void buyMaterials(World& world) {
    constexpr int kFirst = 10010001, kLast = 10010034, kForStadiums = 10010049;
    auto shop = ask(world, Shop::MarketListRequest(GameDef::MARKET_VIEW_MODE_NORMAL));
    for (auto& market : shop->market_list)
        for (auto& good : market->item_list) {
            // Goods that are not items get id 0, so another kind of prize whose id happens to lie
            // in the range is not taken for a material.
            int id = good->item->type == GameDef::PRIZE_TYPE_ITEM ? good->item->id : 0;
            bool isMaterial = (id >= kFirst && id <= kLast) || id == kForStadiums;
            if (!isMaterial || good->cost->type != GameDef::PRIZE_TYPE_COIN) continue;

            // With 200'000 coins and a cost of 30'000 this allows (200'000 - 50'000) / 30'000 = 5,
            // or fewer if less is in stock. Below the reserve the quotient is zero or negative,
            // which the next check skips.
            int number = std::min(good->rest_num, (world.career().resource->coin - kReserve) / good->cost->num);
            if (number < 1) continue;
            ask(world,
                Shop::MarketBuyExecRequest(GameDef::MARKET_VIEW_MODE_NORMAL, market->market_id, good->lineup_uniq_id, number));
        }
}

// The exchange shop takes five of a lower grade for one of the next.
void tradeUp(World& world) {
    // The division rounds down: 13 of the lower grade give 2 trades and leave 3, and fewer than
    // five give 0, so nothing is asked.
    constexpr int kMarket = 5, kOfLowerGrade = 5;
    constexpr std::pair<int, int> kTrades[] = {{501, 10010001}, {504, 10010032}};  // the good, and what it costs
    for (auto [good, material] : kTrades)
        if (int number = world.amount(GameDef::PRIZE_TYPE_ITEM, material) / kOfLowerGrade)
            ask(world, Shop::MarketBuyExecRequest(GameDef::MARKET_VIEW_MODE_NORMAL, kMarket, good, number));
}

void trainStarters(World& world) {
    for (int i = 0; i < kStarters; ++i) {
        int64_t uniqId = deckOf(world.career(), 1)->player_uid_list[i];
        // A refusal is the only way out of this loop, so enhance must refuse at some point.
        while (attempt(world, [&] { enhance(world, *world.player(uniqId), 0, false); })) {
        }
        attempt(world, [&] { buyAwakening(world, *world.player(uniqId)); });
    }
}

// The line-up is set before training because trainStarters reads its players from deck 1. Training
// is repeated after buying and after trading, since each may bring materials that an earlier pass
// lacked.
void spend(World& world) {
    buildSeats(world);
    scoutPlayers(world);
    ask(world, Team::TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1}));
    trainStarters(world);
    buyMaterials(world);
    trainStarters(world);
    tradeUp(world);
    trainStarters(world);
}

void playSeason(World& world, bool isCareful) {
    constexpr int kWeeksOfADay = 10;
    auto& career = world.career();

    ask(world, Match::MatchLeagueEntryRequest(career.club->league_id, 1));
    int league = career.club->league_id;
    // Taken after the entry and compared before the weeks up to the new year, so the printed
    // difference covers the rounds alone.
    int coins = career.resource->coin;
    while (!roundOf(world.career()).empty()) {
        // In weeks 10 and 20 a day passes first and the careful owner spends afterwards; in weeks
        // 5 and 15 he spends without a new day.
        if (world.career().week % kWeeksOfADay == 0) world.advance(kDay);
        if (isCareful && world.career().week % 5 == 0) spend(world);
        ask(world, Match::MatchLeagueMatchExecRequest(1, 1, 1));
    }

    int rank = world.career().club->league_rank;
    int levels = 0;
    for (int i = 0; i < kStarters; ++i) levels += world.player(deckOf(world.career(), 1)->player_uid_list[i])->lv;
    int awakenings = 0, stars = 0;
    for (int i = 0; i < kStarters; ++i) awakenings += world.player(deckOf(world.career(), 1)->player_uid_list[i])->aw_lv;
    for (int i = 0; i < kStarters; ++i) stars += world.player(deckOf(world.career(), 1)->player_uid_list[i])->rarity;

    std::printf("league %d rank %2d  strength %6d  stars %2d  level %2d  awakenings %2d  stadium %2d  money %9d (%+d)\n", league,
        rank, deckOf(world.career(), 1)->team_grade_score, stars, levels / kStarters, awakenings, stadiumLevel(world),
        world.career().resource->coin, world.career().resource->coin - coins);

    // Passes what is left of the year, so that the next season's entry is made in a new one.
    world.transact(Mode::Main, [&] {
        for (int year = world.career().club->year; world.career().club->year == year;) passWeek(world);
    });
}

}  // namespace

// Ten seasons of an owner who only lets his new club play, and of one who spends what it earns.
static void TenSeasons(benchmark::State& state) try {
    bool isCareful = state.range(0);
    for (auto _ : state) {
        unsetenv("PALVO_NEW_CLUB");
        World world{files::dataFolder() + "/worlds"};
        world.create();
        world->tutorial_seq = 0;  // until it is over, each day counts as the first
        std::printf(isCareful ? "A careful owner\n" : "A careless owner\n");
        for (int season = 0; season < 10; ++season) playSeason(world, isCareful);
        std::fflush(stdout);
    }
} catch (const Refusal& refusal) {
    state.SkipWithError(std::string(refusal.message).c_str());
}
// One iteration is fixed, as the library would otherwise repeat the ten seasons until it had
// measured long enough.
BENCHMARK(TenSeasons)->Arg(false)->Arg(true)->Iterations(1)->Unit(benchmark::kSecond);
