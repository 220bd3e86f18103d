/*
 * Plays the weekly cup, the group ranking and the league ranking through requests to a world of
 * its own, and compares the replies with what the world keeps. A cup match is a chain: the top
 * page says whether an opponent is to be chosen, then the match is played, then its result is
 * fetched. Where the outcome has to be exact, a test goes past the requests and settles a match
 * whose goals it has written itself. Time passes only by world.advance, and a new week is entered
 * when a top page is asked for, so the order of advancing and asking is part of what is tested.
 */
#include "sandbox/server/rules/CupEvent.h"

#include "api/Replay.h"
#include "api/Team.h"
#include "engine/Files.h"
#include "matchcore/Check.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace sandbox;
using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Event;
using namespace Palvo::HttpRequest::EventPvpCup;

namespace {

struct WeeklyEvents : testing::Test {
    WeeklyEvents() { world.create(); }

    // Sends the choice and leaves it with the world; the match itself is played by a later
    // request.
    void chooseOpponent() {
        ask(world, EventPvpCupMatchOpponentMenuRequest());
        EventPvpCupMatchOpponentSetRequest choice;
        choice.idx = 2;
        ask(world, choice);
    }
    // Can be called again and again: the top page decides whether a choice is due, so a match
    // whose opponent is already settled doesn't ask for one. A Refusal on the way, such as for
    // want of TP, goes through to the caller.
    Ref<EventPvpCupMatchResultResponse> playInCup() {
        if (ask(world, EventPvpCupTopRequest())->can_select_opponent) chooseOpponent();
        ask(world, EventPvpCupMatchExecRequest());
        return ask(world, EventPvpCupMatchResultRequest());
    }
    int presents() { return waitingPresents(world).size(); }

    World world{files::dataFolder() + "/worlds"};
};

TEST_F(WeeklyEvents, cardsTellTheirBonusOnlyBeforeTheEventsMatches) {
    // The ids of the players who carry a bonus when the team page is opened on the way to the
    // given scene.
    auto marked = [&](int preScene) {
        Team::TeamTopRequest request;
        request.pre_scene = preScene;
        auto players = ask(world, request)->all_player_detail_list.where([](auto& player) { return !player->bonus.empty(); });
        return players.map([](auto& player) { return player->d_id; });
    };
    auto wanted = bonusPlayers(cupEventOf(world));
    auto inCup = marked(GameDef::PRE_SCENE_TYPE_EVENT_PVP_CUP);
    EXPECT_FALSE(inCup.empty());
    // Checked in one direction only: a bonus player whom the club doesn't have is no failure.
    for (int id : inCup) EXPECT_TRUE(wanted.contains(id)) << id;
    EXPECT_FALSE(marked(GameDef::PRE_SCENE_TYPE_NPC_ARENA_EVENT).empty());
    EXPECT_TRUE(marked(GameDef::PRE_SCENE_TYPE_NORMAL).empty());

    // A deck that is loaded from a preset has to show as many marks as the team page did for the
    // same scene.
    ask(world, Team::UserPresetDeckSaveRequest(1));
    auto loaded = ask(world, Team::UserPresetDeckLoadRequest(1, GameDef::PRE_SCENE_TYPE_EVENT_PVP_CUP));
    EXPECT_EQ(loaded->all_player_detail_list.where([](auto& player) { return !player->bonus.empty(); }).size(), inCup.size());
}

TEST_F(WeeklyEvents, tiesGoByTotalThenAwayGoalsThenPenalties) {
    // Goals are own first, then the opponent's. Rounds count down to 1, the final, and 7 is where
    // a run starts again, after a defeat as after a final that was won. The first leg is away: 1:2
    // and 1:0 make 2:2, and the one away goal against none wins, so round 4 becomes 3. With 0:1
    // and 2:1 it is 2:2 again, but the away goal is the opponent's. 2:1 and 1:2 are level in both,
    // so the 4:3 on penalties decides.
    const struct {
        int round, first[2], second[2], shootOut[2];
        int nextRound, isAwayGoal, isFinalWin;
    } kTies[] = {
        {6, {0, 2}, {1, 0}, {}, 7, 0, 0},
        {6, {3, 0}, {0, 1}, {}, 5, 0, 0},
        {4, {1, 2}, {1, 0}, {}, 3, 1, 0},
        {4, {0, 1}, {2, 1}, {}, 7, 1, 0},
        {2, {2, 1}, {1, 2}, {4, 3}, 1, 0, 0},
        {1, {-1, -1}, {1, 1}, {5, 4}, 7, 0, 1},
        {1, {-1, -1}, {0, 1}, {}, 7, 0, 0},
    };

    // Leaves a match in world.played and a gain in the cup, both of which the loop below works on.
    playInCup();
    Played& played = *world.played;
    // Makes index 0 of the goals and of the shoot-out the user's, as in the table.
    played.own = 0;

    for (auto& tie : kTies) {
        // The distance from the start of the table is the row's number, which a failure then
        // names.
        SCOPED_TRACE(&tie - kTies);
        auto& cup = cupEventOf(world);
        cup.round = tie.round;
        cup.chosen = 1;
        // A negative number in the table means that there was no first leg, as in the final, and
        // that is told by a null pointer.
        cup.first_leg = tie.first[0] < 0 ? nullptr : New<SSvEventPvpCupGoal1stLeg>();
        if (cup.first_leg) std::tie(cup.first_leg->own, cup.first_leg->opponent) = std::pair(tie.first[0], tie.first[1]);
        std::ranges::copy(tie.second, played.match.goals);
        std::ranges::copy(tie.shootOut, played.match.shootOut);
        settleCupMatch(world, played);
        EXPECT_EQ(cup.round, tie.nextRound);
        EXPECT_EQ(cup.gain->match_result_detail->is_away_goal, tie.isAwayGoal);
        EXPECT_EQ(cup.gain->match_result_detail->is_final_win, tie.isFinalWin);
        // The score goes back to zero exactly when the run is over. A round that is won must leave
        // some score, even right after a row that has cleared it.
        EXPECT_EQ(cup.score == 0, tie.nextRound == 7);
    }
}

TEST_F(WeeklyEvents, aSecondLegGoesOnOnlyWhileTheTieIsLevel) {
    chooseOpponent();
    Fixture fixture = cupFixture(world);
    fixture.isOwnHome = true;
    fixture.kind = matches::Kind::Cup;
    fixture.firstLeg[0] = 0;
    fixture.firstLeg[1] = 1;

    int shootOuts = 0;
    for (int i = 0; i < 200 && !shootOuts; ++i) {
        EventPvpCupMatchExecResponse filed;
        auto& match = play(world, fixture, 0, filed).match;
        // After 0:1 away, only 1:0 at home is level. 2:1 would make 2:2 as well, but there the
        // opponent has an away goal and the user none.
        bool isLevel = match.goals[0] == 1 && match.goals[1] == 0;
        // Without a shoot-out both counts are equal, and with one they can't be, as somebody has
        // won it.
        ASSERT_EQ(match.shootOut[0] != match.shootOut[1], isLevel);
        shootOuts += isLevel;
        EXPECT_FALSE(CheckReplay(match.header.get(), match.work.get()));
    }

    // Fails too if none of the 200 matches ended 1:0, since then nothing was shown about
    // penalties.
    EXPECT_EQ(shootOuts, 1);
}

TEST_F(WeeklyEvents, cupMatchesCostTpAndEarnPointsThatPayAtTheEnd) {
    int64_t points = 0;
    for (int i = 0; i < kFullTp; ++i) {
        auto result = playInCup();
        // The sum is brought up to date inside the expectation, which evaluates its arguments
        // once.
        EXPECT_EQ(result->rank_point->total->point, points += result->match_point);
        EXPECT_EQ(result->event_pvp_cup_resource->sche_en, kFullTp - i - 1);
    }
    EXPECT_THROW(playInCup(), Refusal);
    EXPECT_GE(world.amount(GameDef::PRIZE_TYPE_ITEM, kTpDrink), 3);

    auto total = [&] { return ask(world, EventPvpCupTopRequest())->rank_point->total; };
    auto then = cupEventOf(world).gain->rank_point->total;
    EXPECT_EQ(total()->fluctuation_type, then->fluctuation_type);
    // A smaller rank is a better one, so with the kept rank lowered by one the unchanged present
    // rank reads as a fall.
    --then->rank;
    EXPECT_EQ(total()->fluctuation_type, GameDef::PVP_CUP_MATCH_RESULT_RANK_FLUCTUATION_TYPE_DOWN) << "the others caught up";
    world.advance(2.5 * kTpSeconds);  // perhaps past midnight
    // The TP were used up, and two and a half periods bring back two; the half period counts for
    // nothing yet.
    EXPECT_EQ(cupEventOf(world).tp, 2);

    int before = presents();
    world.advance(kEventDays * kDay);
    EXPECT_THROW(ask(world, EventPvpCupMatchExecRequest()), Refusal);
    EXPECT_EQ(ask(world, EventPvpCupTopRequest())->rank_point->total->point, 0);
    int after = presents();
    EXPECT_GE(after, before + 3);
    // Going back into the week that was paid, and out of it once more, must not pay it a second
    // time.
    world.advance(-kEventDays * kDay);
    ask(world, EventPvpCupTopRequest());
    world.advance(kEventDays * kDay);
    ask(world, EventPvpCupTopRequest());
    EXPECT_EQ(presents(), after);
}

TEST_F(WeeklyEvents, whoseCupEndsDuringAMatchIsToldSoBeforeTheNext) {
    playInCup();
    world.advance(kEventDays * kDay);
    // The menu stays refused until the top page has been asked for, which is where the user learns
    // that his cup is over.
    EXPECT_THROW(ask(world, EventPvpCupMatchOpponentMenuRequest()), Refusal);
    ask(world, EventPvpCupTopRequest());

    auto teams = ask(world, EventPvpCupMatchOpponentMenuRequest())->team_info_list;
    for (int i = 0; i < teams.size(); ++i)
        for (int other = 0; other < i; ++other)
            EXPECT_FALSE(haveSamePlayers(teams[i]->team_info->emblem_country_id, teams[other]->team_info->emblem_country_id));
}

TEST_F(WeeklyEvents, pointPrizesComeOnceAndThenRepeat) {
    static constexpr EventPrize kSteps[] = {{100, GameDef::PRIZE_TYPE_COIN, 0, 1}, {300, GameDef::PRIZE_TYPE_COIN, 0, 2}};
    // After the last step, a prize comes with every further 50 points. From 299 to 400 that makes
    // three: at 300, 350 and 400. The lower bound is left out and the upper one counts, so 100 to
    // 349 gives only the prize at 300.
    constexpr PointPrizes kPrizes = {kSteps, {50, GameDef::PRIZE_TYPE_COIN, 0, 3}};
    for (auto [before, after, count] : {std::tuple{0, 99, 0}, {0, 100, 1}, {100, 349, 1}, {299, 400, 3}, {400, 449, 0}})
        EXPECT_EQ(kPrizes.between(before, after).size(), count) << before << " to " << after;
}

TEST_F(WeeklyEvents, matchesCountForTheUserAndHisGroup) {
    // The group's points are sent as text, so they are turned into a number here to be reckoned
    // with.
    auto groupPoints = [this] {
        auto top = ask(world, EventGroupRankingTopRequest());
        auto own = *top->rank_info_list.find([&](auto& group) { return group->group_info->group_id == top->own_group_id; });
        return std::stoi(std::string(own->point));
    };
    int before = groupPoints();
    int waiting = presents();
    EXPECT_FALSE(ask(world, EventGroupRankingTopRequest())->flag_participate);
    auto tabs = ask(world, EventGroupRankingViewRequest())->tab_info;
    // Tab 1 ranks users and tab 2 groups. Without points the user has no row of his own, while his
    // group has one from the start.
    EXPECT_FALSE(tabs[1]->tab_info_ranking->own_rank_info);
    EXPECT_TRUE(tabs[2]->tab_info_ranking->own_rank_info) << "the tab opens at it";
    for (int tab : {1, 2})
        for (auto& row : tabs[tab]->tab_info_ranking->rank_info_list_near_own) EXPECT_GT(row->rank, 0) << "he has no points yet";

    world.did(Deed::WonMatch, 5);
    EXPECT_TRUE(ask(world, EventGroupRankingTopRequest())->flag_participate);
    // The deed brings 100 points, which count for the group here and for the user himself further
    // down.
    EXPECT_EQ(groupPoints(), before + 100);
    EXPECT_EQ(presents(), waiting + 1);
    EXPECT_GT(ask(world, EventGroupRankingTopRequest())->group_rank, 0);

    // The page that is open goes on showing how the week has ended.
    world.advance(kEventDays * kDay);
    EXPECT_EQ(ask(world, EventGroupRankingPrizeInfoRequest())->point, 100);
    // Asking for the top page enters the new week, and only from then on does the prize page show
    // 0 as well.
    EXPECT_EQ(ask(world, EventGroupRankingTopRequest())->point, "0");
    EXPECT_EQ(ask(world, EventGroupRankingPrizeInfoRequest())->point, 0);
    EXPECT_GE(presents(), waiting + 4);
}

TEST_F(WeeklyEvents, allLeagueMatchesAreRankedAndToldOfOnceTheUserHasLooked) {
    ask(world, Match::MatchLeagueMatchExecRequest());
    // Nothing is told before the ranking's menu has been opened for the first time.
    EXPECT_FALSE(ask(world, Match::MatchLeagueMatchResultRequest())->event_league_ranking_result);
    auto menu = ask(world, EventLeagueRankingMenuRequest());
    ask(world, Match::MatchLeagueMatchExecRequest(1, 0, 1));
    auto gain = ask(world, Match::MatchLeagueMatchResultRequest())->event_league_ranking_result;
    auto leagues = ask(world, EventLeagueRankingMenuRequest())->league_category_list[0]->league_list;
    auto own = *leagues.find([&](auto& league) { return league->league_id == menu->league_id_in_participate; });
    EXPECT_EQ(own->score, gain->total_score);
    // The total is more than this match gave, so the match before the first look was counted too.
    EXPECT_GT(own->score, gain->gain_score_total);
    EventResultViewRequest view;
    view.event_id = own->event_id;
    EXPECT_EQ(ask(world, view)->tab_info[1]->tab_info_ranking->own_rank_info->rank, gain->ranking_rank);
}

}  // namespace
