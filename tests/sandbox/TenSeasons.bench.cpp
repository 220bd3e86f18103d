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
    try {
        world.transact(Mode::Main, act);
        return true;
    } catch (const Refusal&) {
        return false;
    }
}

// All that the exchange shop has for money.
void buyMaterials(World& world) {
    constexpr int kReserve = 50'000;
    auto shop = ask(world, Shop::MarketListRequest(GameDef::MARKET_VIEW_MODE_NORMAL));
    for (auto& market : shop->market_list)
        for (auto& good : market->item_list) {
            int price = good->cost->num * good->rest_num;
            bool isForMoney = good->cost->type == GameDef::PRIZE_TYPE_COIN && good->rest_num > 0;
            if (!isForMoney || world.career().resource->coin < price + kReserve) continue;
            ask(world, Shop::MarketBuyExecRequest(
                           GameDef::MARKET_VIEW_MODE_NORMAL, market->market_id, good->lineup_uniq_id, good->rest_num));
        }
}

void spend(World& world) {
    buyMaterials(world);
    Array<int64_t> members = deckOf(world.career(), 1)->player_uid_list.copy();
    for (int64_t uniqId : members) {
        while (attempt(world, [&] { enhance(world, *world.player(uniqId), 0, false); })) {
        }
        attempt(world, [&] { buyAwakening(world, *world.player(uniqId)); });
    }
    attempt(world, [&] { build(world, savedTown(world).tiles[0]->uniq_id, 0); });
    attempt(world, [&] { build(world, savedTown(world).tiles[0]->uniq_id, savedTown(world).tiles[0]->cur_tile_id + 1); });

    constexpr int kMostPlayers = 60, kReserve = 100'000;
    while (world.career().resource->coin > kReserve && world.career().players.size() < kMostPlayers)
        ask(world, HumanRsrc::GachaExecRequest({.id = kCoinGacha}));
}

void playSeason(World& world, bool isCareful) {
    constexpr int kWeeksOfADay = 10;
    auto& career = world.career();
    ask(world, Match::MatchLeagueEntryRequest(career.club->league_id, 1));
    int league = career.club->league_id;
    int coins = career.resource->coin;
    while (!roundOf(world.career()).empty()) {
        if (world.career().week % kWeeksOfADay == 0) world.advance(kDay);
        if (isCareful && world.career().week % 5 == 0) {
            spend(world);
            ask(world, Team::TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1}));
        }
        ask(world, Match::MatchLeagueMatchExecRequest(1, 1, 1));
    }
    int rank = world.career().club->league_rank;
    int levels = 0;
    for (int i = 0; i < kStarters; ++i) levels += world.player(deckOf(world.career(), 1)->player_uid_list[i])->lv;
    std::printf("league %d rank %2d  strength %6d  level %2d  stadium %2d  money %9d (%+d)\n", league, rank,
        deckOf(world.career(), 1)->team_grade_score, levels / kStarters, stadiumLevel(world), world.career().resource->coin,
        world.career().resource->coin - coins);
    world.transact(Mode::Main, [&] {
        for (int year = world.career().club->year; world.career().club->year == year;) passWeek(world);
    });
}

}  // namespace

// Of an owner who only lets his new club play, and of one who spends what it earns.
static void TenSeasons(benchmark::State& state) try {
    bool isCareful = state.range(0);
    for (auto _ : state) {
        unsetenv("PALVO_NEW_CLUB");
        World world{files::dataFolder() + "/worlds"};
        world.create();
        std::printf(isCareful ? "A careful owner\n" : "A careless owner\n");
        for (int season = 0; season < 10; ++season) playSeason(world, isCareful);
        std::fflush(stdout);
    }
} catch (const Refusal& refusal) {
    state.SkipWithError(std::string(refusal.message).c_str());
}
BENCHMARK(TenSeasons)->Arg(false)->Arg(true)->Iterations(1)->Unit(benchmark::kSecond);
