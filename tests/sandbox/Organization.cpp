/*
 * Arranges teams in a sandbox world and checks the rules a deck must keep: who may play, in which
 * place, and how strong the result is. A test prepares the world directly, usually inside
 * world.transact, then either sends a request through ask or calls a rule such as setMembers or
 * takeOut itself. What comes back, or what is left in the career's deck, is compared with a state
 * noted beforehand. A request that isn't allowed shows up as a thrown Refusal.
 */
#include "api/MatchSpNational.h"
#include "api/Team.h"
#include "engine/Files.h"
#include "evaluation/RaderUtil.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strength.h"
#include "sandbox/server/rules/Teams.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <numeric>
#include <set>

using namespace sandbox;
using namespace Palvo::HttpRequest::MatchSpNational;
using namespace Palvo::HttpRequest::Team;

namespace {

// The world is built by its member initializer before the constructor's body runs, so create() has
// a world to fill.
struct ServerDecks : testing::Test {
    ServerDecks() { world.create(); }
    World world{files::dataFolder() + "/worlds"};
};

// Returns a reference into what the world keeps for the career. The test relies on later requests
// finding the squad as it was last arranged, not a new copy from the club.
SideSquad& copiedSquad(World& world) {
    return world.ofCareer<SideSquad>([](World& world, SideSquad& squad) { squad = *squadFromClub(world, 2); });
}

// The deck handed in is ignored. The rule reads deck 0 of the squad itself, so the new pos_type
// must already be in place when it is called.
void refusePlanB(World&, const Career& squad, const Palvo::HttpRequest::SSvTeamDeckData&) {
    if (deckOf(squad, 0)->pos_type == 2) refuse("TEAM_PLAYER_ERROR", "この編成はできません。");
}

}  // namespace

TEST_F(ServerDecks, aSideSquadIsArrangedApartFromTheClub) {
    // Has to come before the first MatchSpNational request, which gets its squad and its extra
    // rule from this entry.
    SquadCalls::add({"MatchSpNational", copiedSquad, refusePlanB});
    world.transact(Mode::Main, [&] { takeNationalPost(world, 1, 1); });
    // Kept as text, so that the last check compares the club's whole deck and not a reference to
    // something that may change.
    std::string club = wire::toJson(*ask(world, TeamTopRequest())->deck_list[1]);
    auto members = ask(world, MatchSpNationalTeamTopRequest())->deck_data->player_uid_list;
    std::swap(members[1], members[15]);
    EXPECT_EQ(ask(world, MatchSpNationalTeamOrderSetRequest(members, 0))->deck->player_uid_list[1], members[1]);
    EXPECT_THROW(ask(world, MatchSpNationalTeamOrderSetRequest(members, 2)), Refusal);

    // Read again after the refusal: the accepted swap is still there, and pos_type is 1, not the 2
    // of the refused request.
    auto deck = ask(world, MatchSpNationalTeamTopRequest())->deck_data;
    EXPECT_EQ(deck->player_detail_list[1]->uniq_id, members[1]);
    EXPECT_EQ(deck->pos_type, 1);
    EXPECT_EQ(wire::toJson(*ask(world, TeamTopRequest())->deck_list[1]), club);
}

TEST_F(ServerDecks, theAutomaticLineUpTakesWhoCanPlayOnceAndSetsOffTheCombo) {
    int64_t keeper = deckOf(world.career(), 1)->player_uid_list[0];
    int64_t forward = deckOf(world.career(), 1)->player_uid_list[10];
    // Sets two traps: a goalkeeper who is hurt, and a second card of the forward, which has its
    // own uniq_id but is the same person.
    world.transact(Mode::Main, [&] {
        world.player(keeper)->inj_week = 1;
        sign(world, playerOf(world.master(), world.player(forward)->d_id, 99));
    });
    // Without this the combo found later could have been there from the start.
    ASSERT_EQ(deckOf(world.career(), 1)->formation_combo_id, 0);

    auto deck = ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 2, .target = 1}))->deck;
    // The set drops repeated people, so a deck with both cards of the forward would give 19 and
    // not 20.
    std::set<int> people;
    for (auto& player : deck->player_detail_list) people.insert(player->g_id);
    EXPECT_EQ(people.size(), 20u);
    EXPECT_FALSE(deck->player_uid_list.contains(keeper));
    EXPECT_NE(deck->formation_combo_id, 0);

    // Each card is rated at its own pd_id, not at its place in the formation, so two calls differ
    // by the combo alone. The sum so far is the start value of accumulate and runs on from player
    // to player.
    auto radarsOfStarters = [&](const Palvo::RaderUtil::Combo& combo) {
        int sum = 0;
        for (int i = 0; i < kStarters; ++i) {
            auto& card = deck->player_detail_list[i];
            auto axes = Palvo::RaderUtil::CulcPlayerEvaluate(tablesOf(world.master()), {card, card->pd_id}, combo).ToArray();
            sum = std::accumulate(axes.begin(), axes.end(), sum);
        }
        return sum;
    };
    auto& combos = world.master().c2->FormationCombo;
    auto* combo = combos.find([&](auto& row) { return row->combo_id == deck->formation_combo_id; });
    EXPECT_GT(radarsOfStarters(*combo), radarsOfStarters(nullptr));

    // Order type 3 turns the choice round, yet a goalkeeper must still stand in place 0.
    auto weakest = ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 3, .target = 1}))->deck;
    EXPECT_EQ(weakest->player_detail_list[0]->pd_id, GameDef::POS_DETAIL_GK);
    EXPECT_LT(weakest->team_grade_score, deck->team_grade_score);
    EXPECT_THROW(ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1, .rarity = 1})), Refusal);
}

TEST_F(ServerDecks, theAutomaticLineUpForAClubLeavesOutPlayersWhoseClubIsNotInTheFilter) {
    constexpr int kFirstClub = 1001, kClubAbroad = 3301;
    // The copy is cut down to the later starters while the deck's own list stays whole. They are
    // men the line-up would otherwise want.
    Array<int64_t> best = deckOf(world.career(), 1)->player_uid_list.copy();
    best.resize(kStarters);
    best.removeAt(0, kStarters / 2);
    world.transact(Mode::Main, [&] {
        for (auto& player : world.career().players) player->club = best.contains(player->uniq_id) ? kClubAbroad : kFirstClub;
    });

    // The filter value is not a club's id: 1 lets 1001 through and keeps 3301 out.
    auto deck = ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1, .club = {1}}))->deck;
    for (int64_t abroad : best) EXPECT_FALSE(deck->player_uid_list.contains(abroad));
}

TEST_F(ServerDecks, eachManagerWithAComboHasPupilsAsAnAssistant) {
    const sandbox::Master& master = world.master();
    auto everybody = sandbox::catalogue().map([&](int id) { return sandbox::playerOf(master, id); });
    for (auto& row : sandbox::coachesForHire(master)) {
        if (row->formation_combo_list.empty()) continue;
        auto coach = sandbox::headcoachOf(master, row->headcoach_id);
        // Fills in coach->assistant, so it must run before the list is looked at.
        sandbox::describeAssistant(*coach, master, everybody);
        EXPECT_FALSE(coach->assistant->belong_list.empty()) << row->headcoach_id;
    }
}

TEST_F(ServerDecks, aKeyManWhoReplacesTheOtherKeepsOnlyHisOwnPost) {
    auto deck = deckOf(world.career(), 1);
    int64_t leaves = deck->key_mans[0];
    int64_t stays = deck->key_mans[1];

    auto members = deck->player_uid_list.copy();
    auto* reserve = world.career().players.find([&](auto& one) { return !members.contains(one->uniq_id); });
    // Looked up before the next line writes him a second time. After that indexOf could find his
    // new place, and the reserve would overwrite him there.
    int oldPlace = members.indexOf(stays);
    members[members.indexOf(leaves)] = stays;
    members[oldPlace] = (*reserve)->uniq_id;

    // The post of the man who left becomes 0 instead of passing to the one who took his place, as
    // that one already holds post 1.
    setMembers(*deck, members);
    EXPECT_EQ(deck->key_mans[0], 0);
    EXPECT_EQ(deck->key_mans[1], stays);
}

// Tries each fit player of the club in each starting place and keeps the best score, so it checks
// the line-up against all single exchanges but not against double ones.
TEST_F(ServerDecks, noExchangeMakesTheAutomaticLineUpStronger) {
    constexpr int kNobody = -1, kCentreBack = 2;
    for (int hurt : {kNobody, kCentreBack}) {
        SCOPED_TRACE(hurt);
        if (hurt != kNobody) world.player(deckOf(world.career(), 1)->player_uid_list[hurt])->inj_week = 1;
        auto deck = ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1}))->deck;
        int strongest = 0;
        for (auto& player : world.career().players.where([](auto& one) { return canPlay(*one); }))
            for (int place = 0; place < kStarters; ++place) {
                // The list gets its own copy so that the exchange stays within this trial and the
                // deck remains the measure for the next.
                auto other = New<Palvo::HttpRequest::SSvTeamDeckData>(*deck);
                auto& members = other->player_uid_list = deck->player_uid_list.copy();
                // Negative for a player outside the deck, who simply replaces the starter. One who
                // is already in it must swap, or he would stand there twice.
                int from = members.indexOf(player->uniq_id);
                if (from >= 0) std::swap(members[from], members[place]);
                else members[place] = player->uniq_id;
                // Until this runs, the trial still carries the score of the deck it was copied
                // from.
                evaluate(*other, world.career(), world.master());
                strongest = std::max(strongest, other->team_grade_score);
            }

        constexpr float kCooperation = 1.001f;  // what players gain from each other is left out
        // Swapping a starter with himself gives the same line-up, so a strict comparison needs the
        // margin. For a deck of 10,000 a trial of 10,009 passes and one of 10,011 fails.
        EXPECT_LT(strongest, deck->team_grade_score * kCooperation);
    }
}

TEST_F(ServerDecks, theAutomaticLineUpMakesNoWingerOfACentreBack) {
    for (int type : {1, 4, 7, 10}) {
        auto& formation = world.master().formation(type);
        // The formation must be set first, as the automatic line-up fills the one the deck has.
        world.transact(Mode::Main, [&] { setFormation(*deckOf(world.career(), 1), formation); });
        auto deck = ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1}))->deck;
        // The formation lists no goalkeeper, so its entry 0 belongs to player 1. Only the line is
        // compared, and a different detailed position within it is accepted.
        for (int i = 0; i < formation.pos_xy_list.size(); ++i) {
            int line = positionOf(formation.pos_xy_list[i]->pos_detail_id);
            EXPECT_EQ(deck->player_detail_list[i + 1]->pos_id, line) << type << " " << i;
        }
    }
}

TEST_F(ServerDecks, theAutomaticBenchHasSomebodyForEachPlace) {
    auto deck = ask(world, TeamOrderAutoSetRequest({.deck_idx = 1, .order_type = 1, .target = 1}))->deck;
    auto players = sideOf(world.master(), world.career(), *deck).players;
    // Starters come first in the list, so the search begins behind them. One substitute may cover
    // several places.
    for (size_t place = 0; place < kStarters; ++place) {
        auto suitsHim = [&](auto& player) { return player.suits[place] >= .9f; };
        EXPECT_TRUE(std::any_of(players.begin() + kStarters, players.end(), suitsHim)) << place;
    }
}

TEST_F(ServerDecks, whoLeavesIsReplacedInHisPlaceByNobodyWhoPlaysAlready) {
    int64_t keeper = deckOf(world.career(), 1)->player_uid_list[0];
    int64_t forward = deckOf(world.career(), 1)->player_uid_list[10];
    // The forward is hurt and has a fit double in reserve. Taking out the keeper must neither
    // bring in that double nor touch the forward's place.
    world.transact(Mode::Main, [&] {
        world.player(forward)->inj_week = 1;
        sign(world, playerOf(world.master(), world.player(forward)->d_id, 99));
        takeOut(world.career(), world.master(), keeper);
    });
    std::set<int> people;
    auto members = deckOf(world.career(), 1)->player_uid_list;
    for (int64_t member : members) people.insert(world.player(member)->g_id);
    EXPECT_EQ(people.size(), 20u);
    EXPECT_EQ(members[10], forward);
    EXPECT_EQ(world.player(members[0])->pd_id, GameDef::POS_DETAIL_GK);
}

TEST_F(ServerDecks, theBenchStepsInForWhoLeavesWhenNoReserveCan) {
    auto before = deckOf(world.career(), 1)->player_uid_list.copy();
    world.transact(Mode::Main, [&] {
        auto& players = world.career().players;
        // Leaves nobody outside the deck, so the double signed next is the only reserve and the
        // new keeper has to come from the bench.
        players = players.where([&](auto& player) { return before.contains(player->uniq_id); });
        sign(world, playerOf(world.master(), world.player(before[10])->d_id, 99));  // can't play beside himself
        takeOut(world.career(), world.master(), before[0]);
    });
    auto members = deckOf(world.career(), 1)->player_uid_list;
    EXPECT_EQ(world.player(members[0])->pd_id, GameDef::POS_DETAIL_GK);
    for (int place = 1; place < kStarters; ++place) EXPECT_EQ(members[place], before[place]) << place;
}
