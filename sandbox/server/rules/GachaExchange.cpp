/*
 * Trades tickets for a prize that the user picks, from a table of exchanges that each have their
 * own ticket and a function that builds their entries. Showing an exchange and paying in it both
 * find its row by id and build the entries afresh, so a choice is checked against what is on offer
 * at that moment. No list is kept between calls: the players on offer follow from the catalogue
 * and the number of the current event term, and the amounts held are read from the world.
 */
#include "sandbox/server/rules/GachaExchange.h"

#include "api/User.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;
using Entries = Array<Ref<SSvGachaExchangeLineup>>;

constexpr int kItem = GameDef::PRIZE_TYPE_ITEM;

// The players change when a term of events ends, once a week.
int weekOf(World& world) { return eventTermOf(world).number; }
// The end of the current term, since that is when weekOf() moves on and other players come.
int renewalOf(World& world) { return int(eventTermOf(world).end); }

// The price is a prize as well, of the ticket's item, so exchangeFor() can hand it to pay() as it
// stands.
Ref<SSvGachaExchangeLineup> entryOf(const Ref<SSvPrize>& prize, const String& name, int ticket, int price) {
    auto entry = New<SSvGachaExchangeLineup>();
    entry->lineup_uniq_id = prize->id;  // unique, since no player has the id of an item
    entry->item = prize;
    entry->name = name;
    entry->cost = prizeOf(kItem, ticket, price);
    return entry;
}

Entries playersAndItems(World& world) {
    constexpr int kPlayers = 6;  // on offer in a week
    constexpr int kPrice = 1;    // of each player or item, in tickets
    constexpr int kLimitBreakBook = 10030001;
    // The id of an item and how many of it one exchange gives: a single ticket buys ten of
    // kGachaTicket.
    constexpr std::pair<int, int> kItems[] = {{kLimitBreakBook, 1}, {kGachaTicket, 10}};

    Entries all(0);
    Array<int> best = catalogue(GameDef::RARITY_SSR);
    // A full team changes only the text of the entry; the player stays on offer.
    bool isFull = world.career().players.size() >= kMostPlayers;

    // Each week has the next six, and after the last one the first comes again.
    for (int i = 0; i < kPlayers; ++i) {
        // With 20 players, week 3 starts at 18 and shows 18, 19, 0, 1, 2 and 3. The catalogue must
        // not be empty, since its size is the divisor.
        auto card = displayOf(world, best[(weekOf(world) * kPlayers + i) % best.size()]);
        all.add(entryOf(prizeOf(GameDef::PRIZE_TYPE_PLAYER, card->d_id, 1), card->name, kPlayerExchangeTicket, kPrice));
        all.last()->player = card;
        all.last()->info = isFull ? String("チームがいっぱいなので、プレゼントボックスに届きます。") : card->pl_comment;
        // Counts every copy in the team, so it can exceed 1.
        all.last()->now_item_count = world.career().players.where([&](auto& own) { return own->d_id == card->d_id; }).size();
    }

    for (auto [id, num] : kItems) {
        all.add(entryOf(prizeOf(kItem, id, num), world.master().item(id).name, kPlayerExchangeTicket, kPrice));
        all.last()->info = world.master().item(id).info;
        all.last()->now_item_count = world.amount(kItem, id);
    }
    return all;
}

Entries managers(World& world) {
    constexpr int kLeastRarity = GameDef::RARITY_SR;
    // The least rarity costs 10 and the next one 30. A rarity more than two above kLeastRarity
    // needs a further price here.
    constexpr int kPrices[] = {10, 30, 100};  // by rarity, from the least one on
    Entries all(0);
    for (auto& row : coachesForHire(world.master())) {
        // Also keeps the index into kPrices from going below zero.
        if (row->rarity < kLeastRarity) continue;
        auto prize = prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, row->headcoach_id, 1);
        auto held = heldHeadcoach(world, row->headcoach_id);
        all.add(entryOf(prize, row->name, kManagerExchangeTicket, kPrices[row->rarity - kLeastRarity]));
        // A manager already held is shown as the user has him, any other as the master data
        // describes him.
        all.last()->headcoach = held ? held : headcoachOf(world.master(), row->headcoach_id);
        all.last()->now_item_count = held ? 1 : 0;
    }
    return all;
}

// An exchange of tickets. Its id is its type as well.
struct Exchange {
    int id, ticket;
    const char *name, *term;
    // Builds the whole list on each call, with the amounts held at that time.
    Entries (*entries)(World&);

    Ref<SSvPrize> held(World& world) const { return prizeOf(kItem, ticket, world.amount(kItem, ticket)); }
    Ref<SSvBanner> banner() const { return gachaBanner(Format::text("gacha_banner_50{0}", id)); }  // gacha_banner_501 and 502
};
constexpr Exchange kExchanges[] = {
    {kPlayerExchange, kPlayerExchangeTicket, "選手交換所", "毎週更新", playersAndItems},
    {kManagerExchange, kManagerExchangeTicket, "監督交換所", "常時開催", managers},
};

// Relies on refuse() not returning, as the end of the table must not be dereferenced.
const Exchange& exchangeOf(int id) {
    auto* found = std::ranges::find(kExchanges, id, &Exchange::id);
    if (found == std::end(kExchanges)) refuse("GACHA_INVALID_ID", "申し訳ありません。見つかりませんでした。");
    return *found;
}

}  // namespace

Array<Ref<SSvGachaExchange>> exchangesOnOffer(World& world) {
    Array<Ref<SSvGachaExchange>> all(0);
    for (auto& exchange : kExchanges) {
        auto shown = New<SSvGachaExchange>();
        shown->exchange_id = shown->type = exchange.id;
        shown->name = exchange.name;
        shown->term_message = exchange.term;
        shown->ticket = exchange.held(world);
        shown->banner = exchange.banner();
        shown->gacha_band_type = GameDef::GACHA_BAND_TYPE_EXCHANGE;
        shown->gacha_band_text = "選んで交換";
        all.add(shown);
    }
    return all;
}

Array<Ref<User::SSvExchangeTicket>> exchangeTickets(World& world) {
    auto ticket = New<User::SSvExchangeTicket>();
    ticket->item_id = kPlayerExchangeTicket;
    ticket->exchange_id = kPlayerExchange;
    ticket->term_end_ts = renewalOf(world);
    return {ticket};
}

void showExchange(World& world, int id, GachaExchangeListResponse& reply) {
    const Exchange& exchange = exchangeOf(id);
    // Only the players change with the term, so for managers the reset time is left untouched.
    if (id == kPlayerExchange) reply.reset_tm = renewalOf(world);
    reply.hold_ticket = exchange.held(world);
    reply.exchange_lineup_list = exchange.entries(world);
    reply.uniform = world.career().uniform;
    reply.small_banner = exchange.banner();
}

Ref<SSvGachaPrizeResultHeadcoach> exchangeFor(World& world, int id, int entryId, int num) {
    // An id from an earlier week is refused unless that player is on offer again.
    Entries all = exchangeOf(id).entries(world);
    auto* chosen = all.find([&](auto& one) { return one->lineup_uniq_id == entryId; });
    // Checked before the loop, so a bad entry or number costs nothing.
    if (!chosen || num < 1) refuse("GACHA_INVALID_LINEUP", "申し訳ありません。見つかりませんでした。");

    // A reference into `all`, which has to live until the loop is done.
    const SSvPrize& prize = *(*chosen)->item;
    Ref<SSvGachaPrizeResultHeadcoach> manager;
    // Each round pays the full cost and gives the prize once: two rounds of the entry with ten
    // gacha tickets take 2 tickets and give 20.
    for (int i = 0; i < num; ++i) {
        world.pay({(*chosen)->cost});
        // A later round replaces the result of the one before, so only the last is returned.
        if (prize.type == GameDef::PRIZE_TYPE_HEADCOACH) manager = receiveHeadcoach(world, prize.id);
        else if (prize.type == GameDef::PRIZE_TYPE_PLAYER) receivePlayer(world, prize.id);
        else world.give(prize);
    }
    return manager;
}

}  // namespace sandbox
