/*
 * Turns a played match into experience, gear, prizes and ticket income, and into statistics.
 * reward() is the main path: it trains the players, fills the match_prize of the result, and then
 * pays out what it has written there. countSeason() stands apart and only updates the players'
 * counts and nickname points. Both find the players through the deck stored in the result, whose
 * manager also raises experience, crowd and income.
 */
#include "sandbox/server/rules/Rewards.h"

#include "api/Replay.h"
#include "sandbox/master/Economy.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Nicknames.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rentals.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Town.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

// A value with what the manager of this match adds to it.
static int raised(World& world, const Played& played, CoachEffect effect, int value) {
    // A gain of 15 makes 230 of 200. Fractions are cut off, so 5 with a gain of 10 stays 5. The
    // product is taken in 64 bits, since a large value times a percentage could overflow an int.
    return int(int64_t(value) * (100 + gainFromManager(world.master(), *played.result->deck, effect)) / 100);
}

// `place` counts from 0 in the deck's list of players. The pos_idx of a score counts from 1, hence
// the - 1 at the callers, while scorers and assists are used as they are.
static SSvPlayerDetail& playerIn(World& world, const Played& played, int place) {
    return *world.player(played.result->deck->player_uid_list[place]);
}

static void count(SSvPlayerDetail& player, Statistic what) {
    ++player.stats->seasons[what];
    ++player.stats->totals[what];
}

void countSeason(World& world, const Played& played) {
    for (auto& score : played.match.scores[played.own]) {
        SSvPlayerDetail& player = playerIn(world, played, score->pos_idx - 1);
        countMatch(player.stats->seasons, score->score);
        countMatch(player.stats->totals, score->score);
        earnNicknamePoints(player, NicknameDeed::Match);
    }

    for (auto& goal : played.match.scorers) {
        if (goal.team != played.own) continue;
        count(playerIn(world, played, goal.scorer), Goals);
        earnNicknamePoints(playerIn(world, played, goal.scorer), NicknameDeed::Goal);
        // A negative assist means that nobody gave the pass.
        if (goal.assist >= 0) count(playerIn(world, played, goal.assist), Assists);
    }
}

Prizes wearsToFind(World& world) {
    // These are the weeks 3, 8, 13 and so on.
    bool isWeekOfWear = world.career().week % 5 == 3;  // every fifth week
    if (world.mode() != Mode::Main || !isWeekOfWear) return Prizes(0);
    return world.master().c3->Wear.map([](auto& kind) { return prizeOf(GameDef::PRIZE_TYPE_WEAR, kind->id, 1); });
}

// A match brings a piece of gear. It waits in the present box when there is no room for it.
static void findWear(World& world, SSvMatchResultPrize& prize) {
    auto& kinds = world.master().c3->Wear;
    int64_t uniqId = world.newUid();
    auto& kind = *kinds[int(uniqId % kinds.size())];  // each id is new, and so serves as the dice
    Piece piece = newPiece(world.master(), uniqId, kind);
    prize.wear_prize_list = {{piece}};  // a single group, with this piece
    auto found = prizeOf(GameDef::PRIZE_TYPE_WEAR, kind.id, 1);
    // Asked before the piece is added, as it might take the last place itself. The present holds
    // only the kind of gear, not the piece with its id that the result shows.
    prize.is_exist_present = !hasRoomFor(world, *found);
    if (prize.is_exist_present) present(world, found, kind.name, "装備がいっぱいでした");
    else world.career().wears.add(piece);
}

// Adds one entry for each player to the result's player_exp_list, so it must run only once for a
// match.
void trainPlayers(World& world, Played& played, int plainExp) {
    constexpr int kExpUpRole = 4;  // whoever has this role gains half as much again
    int exp = raised(world, played, CoachEffect::Experience, withCampaignBonus(world, plainExp));
    played.result->is_campaign_bonus = campaignEnd(world) > 0;

    auto rented = world.mode() == Mode::Second ? rentedPlayers(world) : Array<int64_t>(0);
    for (auto& score : played.match.scores[played.own]) {
        SSvPlayerDetail& player = playerIn(world, played, score->pos_idx - 1);
        bool hasRole = player.uniq_id == played.result->deck->rolls.get(kExpUpRole);
        // Both extras are shares of the same exp and don't multiply. With 100, the role adds 50
        // and a rental 50 more, so a rented player with the role gets 200.
        int extra = hasRole ? exp / 2 : 0;
        if (rented.contains(player.uniq_id)) extra += exp * kRentalExpUp / 100;
        played.result->player_exp_list.add(train(world.master(), player, exp + extra));
    }

    for (auto& gain : played.result->player_exp_list) {
        // The level is reported even if it hasn't risen, but a player's worth is worked out anew
        // only after a rise.
        world.did(Deed::ReachedPlayerLevel, gain->new_level);
        if (gain->new_level > gain->cur_level) updateWorth(world, *world.player(gain->player_uid));
    }
}

// What is offered is for a win. A draw brings a third of it, a defeat nothing.
static Prizes earned(const Played& played, const Prizes& offered) {
    constexpr int kShareOfDraw = 3;
    int result = played.result->match_result;
    if (result == GameDef::MATCH_RESULT_SINGLE_WIN) return offered;
    if (result != GameDef::MATCH_RESULT_SINGLE_DRAW) return Prizes(0);
    // Of 10 a draw leaves 3. Of 2 it would leave nothing, so each prize is kept at 1 or more.
    return offered.map([](auto& prize) { return prizeOf(prize->type, prize->id, std::max(1, prize->num / kShareOfDraw)); });
}

void reward(World& world, Played& played, const Terms& terms) {
    if (terms.exp) trainPlayers(world, played, terms.exp);

    auto prize = played.result->match_prize = New<SSvMatchResultPrize>();

    // A national team's match is not the club's, and a final is on neutral ground.
    constexpr int kHome = 0;
    // Without experience in the terms the club's players haven't played, so the match also brings
    // no home crowd and no takings.
    bool isOfClub = terms.exp > 0;
    bool isHost = played.own == kHome && isOfClub && !played.match.header->is_trophy_scene;
    prize->is_gain_audience_price = isHost && played.kind == matches::Kind::League;  // a cup keeps its takings

    int crowd = isHost ? supportersOf(world, terms.supporters) : terms.supporters;
    // Away from home the limit is the usual crowd itself, so the manager can't raise it: 1000 with
    // a gain of 10 would be 1100, and is cut to 1000. At home the seats are the limit.
    prize->audience_max = isHost ? seats(world) : crowd;
    prize->audience_num = std::min(raised(world, played, CoachEffect::Crowd, crowd), prize->audience_max);
    // In ten-thousandths, so that a gain of a few percent isn't lost in rounding. The takings
    // below are reckoned from the plain price instead.
    prize->ticket_price_x10000 = raised(world, played, CoachEffect::Income, kTicket * 10000);

    if (prize->is_gain_audience_price) {
        int tickets = raised(world, played, CoachEffect::Income, prize->audience_num * kTicket);
        prize->audience_price = withCampaignBonus(world, tickets);
        // Reckoned from the tickets before their campaign bonus, or the tenants' income would get
        // that bonus twice.
        prize->tenant_price = withCampaignBonus(world, incomeOfTenants(world, tickets));
    }

    prize->prize_list = earned(played, terms.prizes);
    prize->win_prize_list = Array<Ref<SSvPrize>>(0);
    prize->wear_prize_list = Array<Array<Array<int64_t>>>(0);
    // Has to follow the line that empties wear_prize_list, since findWear() fills it. Gear doesn't
    // depend on the result, so even a defeat brings it.
    if (!wearsToFind(world).empty()) findWear(world, *prize);

    // The gear isn't given here, because findWear() has already stored it or sent it to the
    // present box.
    world.give(prize->prize_list);
    world.give(*prizeOf(GameDef::PRIZE_TYPE_COIN, 0, prize->audience_price + prize->tenant_price));
}

}  // namespace sandbox
