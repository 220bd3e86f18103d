/*
 * Grows a career from the master data and moves it on with nextWeek, then compares records that
 * are kept apart from each other. The table, the calendar and the history of past seasons must
 * tell the same story, both after the last round and after the year has changed.
 */
#include "api/TeamInfo.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"

#include <gtest/gtest.h>

#include <set>

using namespace Palvo::HttpRequest;

TEST(World, beginsWithASquadThatCanPlay) {
    sandbox::Master master;
    auto career = sandbox::grownCareer(master, 0);
    std::set<String> names;
    for (auto& player : career->players) names.insert(player->name);
    EXPECT_EQ(names.size(), 40u);
    for (auto& deck : career->decks) {
        // A set drops duplicates, so 20 means that nobody fills two places of a deck.
        std::set<int64_t> members(deck->player_uid_list.begin(), deck->player_uid_list.end());
        EXPECT_EQ(members.size(), 20u);
        for (auto& player : career->players)
            if (player->uniq_id == deck->player_uid_list[0]) EXPECT_EQ(player->pd_id, GameDef::POS_DETAIL_GK);
    }
}

TEST(World, playsASeasonWhoseTableAndCalendarAgree) {
    sandbox::Master master;
    auto career = sandbox::grownCareer(master, 0);
    while (career->week < 30) sandbox::nextWeek(*career, master);
    int scored = 0, lost = 0;
    std::set<int> ranks;
    for (auto& club : career->league) {
        EXPECT_EQ(club->standing->match_num, 30);
        scored += club->standing->goal_score;
        lost += club->standing->lost_score;
        ranks.insert(club->standing->rank);
    }
    // A goal for one club is a goal against another, so the sums differ if a match reaches only
    // one side's standing.
    EXPECT_EQ(scored, lost);
    EXPECT_EQ(ranks.size(), 16u);

    std::map<String, int> met;  // at home 1, away 100
    int wins = 0;
    for (auto& month : career->club->calendar_list)
        for (auto& week : month->week_list) {
            if (week->cell_type != GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT) continue;
            // One match at home and one away add up to 101; two at home would give 2 and two away
            // 200. With 15 opponents that makes the 30 matches of the table.
            met[week->npc_team_name] += week->is_own_home ? 1 : 100;
            wins += week->result == GameDef::MATCH_RESULT_SINGLE_WIN;
        }
    EXPECT_EQ(wins, career->league[0]->standing->win_num);
    EXPECT_EQ(met.size(), 15u);
    for (auto& [name, times] : met) EXPECT_EQ(times, 101) << name.c_str();

    // The year is kept before moving on, because the new season empties the table and the old one
    // can then be found only in seasons.
    int year = career->club->year;
    while (career->club->year == year) sandbox::nextWeek(*career, master);
    EXPECT_EQ(career->league[0]->standing->match_num, 0);
    EXPECT_EQ(career->seasons.last()->year, year);
    EXPECT_EQ(career->seasons.last()->league_result->win_num, wins);
    EXPECT_EQ(career->last_season_stats.size(), career->players.size()) << "also those who are in no deck now";
}
