/*
 * Whole seasons are run on a bare career, without a world or requests, to check who goes up, who
 * goes down and what is remembered. A season starts with beginSeason() and nextWeek() plays its
 * rounds until roundsOf() is reached. More calls of nextWeek() bring the week back to 0, and by
 * then the leagues are filled anew. The final table must therefore be read between these two
 * loops. The later tests set player numbers by hand and check awards, ratings, bans and players
 * who have left.
 */
#include "sandbox/server/rules/Leagues.h"

#include "api/TeamInfo.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Standings.h"

#include <gtest/gtest.h>

#include <set>

using namespace sandbox;

namespace {

// Leagues count from 1 to this number while their lists are indexed from 0, so league n is at n -
// 1.
constexpr int kHighest = 5;

// Keeps the order of the league's list, so two results are equal only if the same clubs stand in
// the same order.
Array<int> opponentsOf(const Career& career) {
    return career.league.map([](auto& club) { return club->standing->npc_team_id; });
}

// Each league is full, nobody is in two of them, and all but one at home play at home.
void expectOrder(const Leagues& leagues, const Master& master) {
    std::set<int> all;
    for (int league = 1; league <= kHighest; ++league) {
        auto& clubs = leagues[league - 1];
        // One less than a full league, because the own club is not in these lists.
        EXPECT_EQ(clubs.size(), kLeagueClubs - 1) << league;
        auto isAtHome = [](int club) { return countryOfClub(club) == kJapan; };
        EXPECT_EQ(std::ranges::count_if(clubs, isAtHome), league < kHighest ? kLeagueClubs - 1 : 1) << league;
        for (int club : clubs) {
            // The set is shared by all leagues, so a club fails here whether it is twice in one
            // league or in two of them.
            EXPECT_TRUE(all.insert(club).second) << club;
            EXPECT_FALSE(master.club(club).name.empty());
        }
    }
}

}  // namespace

// The own club stays in each league for some seasons, at the top, in the middle and at the bottom of the table.
TEST(Leagues, clubsGoUpAndDownWithTheTableHoweverManySeasonsPass) {
    Master master;
    auto career = newCareer(master, 0);
    expectOrder(leaguesOf(*career, master), master);

    for (int season = 0; season < 30; ++season) {
        // Three seasons in each league: seasons 0 to 2 in league 1, 3 to 5 in league 2, and season
        // 15 starts again with league 1.
        int league = 1 + season / 3 % kHighest;
        SCOPED_TRACE(testing::Message() << "season " << season << " in league " << league);
        // Set before the season begins, wherever the last table has sent the own club.
        career->club->league_id = league;
        beginSeason(*career, master);
        auto opponents = opponentsOf(*career);

        while (career->week < roundsOf(*career) - 1) nextWeek(*career, master);
        // One round is left. The own club gets 100 wins less, none or 100 more, for the seasons
        // with remainder 0, 1 and 2, which puts it at the bottom, in the middle or at the top of
        // the table.
        career->league[0]->standing->win_num += 100 * (season % 3 - 1);
        nextWeek(*career, master);
        auto table = tableOf(*career).map([](auto& row) { return row->npc_team_id; });
        // Has to be asked before the season is closed, as it is a forecast. The last club it names
        // for this league must be the last one in the league's new list.
        auto toEnter = leaguesToEnter(*career, master);
        while (career->week) nextWeek(*career, master);

        auto& after = career->leagues;
        expectOrder(after, master);
        EXPECT_EQ(toEnter[league - 1]->join_npc_team_list.last()->npc_emblem_id, after[league - 1].last())
            << "is told in advance";

        for (int rank = 1; rank <= table.size(); ++rank) {
            int club = table[rank - 1];
            if (!club) continue;  // the own one
            // Nobody goes up from the highest league, one club from the league below it and three
            // from the others. The last three go down, except from league 1. In league 4, rank 1
            // moves to league 5 and rank 2 stays.
            int places = league == kHighest ? 0 : league == kHighest - 1 ? 1 : 3;
            int next = rank <= places ? league + 1 : rank > kLeagueClubs - 3 && league > 1 ? league - 1 : league;
            bool isFromAbroad = countryOfClub(club) != kJapan;
            // A club from abroad that goes down has to leave its league, but it is not expected in
            // the one below, where only clubs from home play. Clubs that stay or go up must be
            // found in their next league.
            if (next < league && isFromAbroad) EXPECT_FALSE(after[league - 1].contains(club)) << rank;
            else if (next >= league) EXPECT_TRUE(after[next - 1].contains(club)) << rank;
        }

        // The end of the season may have moved the own club. Opponents can only be compared within
        // the same league.
        career->club->league_id = league;
        beginSeason(*career, master);
        EXPECT_FALSE(std::ranges::equal(opponentsOf(*career), opponents)) << "the same matches again";
    }
}

// The rules of that version had put together clubs that begin in different leagues now.
TEST(Leagues, theTableOfAnOlderGameCounts) {
    Master master;
    constexpr int kLeague = 2;
    auto career = newCareer(master, 0);
    career->club->league_id = kLeague;
    // Fifteen opponents from two ranges of ids, mixed. They are handed to beginSeason() directly,
    // in place of the clubs it would take from the leagues.
    Array<int> met = {2001, 1008, 2002, 1009, 2003, 1010, 2004, 1011, 2005, 1012, 2006, 1013, 2007, 1014, 2008};
    beginSeason(*career, entrantsOf(master, met, 5), GameDef::MATCH_CATEGORY_SCHE_LEAGUE, kSeasonWeeks);

    while (career->week < roundsOf(*career)) nextWeek(*career, master);
    auto rivals = tableOf(*career).map([](auto& row) { return row->npc_team_id; });
    // The own club has id 0. Its place must be read before it is removed, because the clubs behind
    // it then move up by one.
    bool isPromoted = rivals.indexOf(0) < 3;
    rivals.remove(0);
    while (career->week) nextWeek(*career, master);

    expectOrder(career->leagues, master);
    EXPECT_TRUE(career->leagues[kLeague].contains(rivals[0]));
    // Looks for the best rival who stays. If the own club took one of the three places, only
    // rivals 0 and 1 go up and rival 2 stays; otherwise it is rival 3.
    EXPECT_TRUE(career->leagues[kLeague - 1].contains(rivals[isPromoted ? 2 : 3]));
    EXPECT_TRUE(career->leagues[kLeague - 2].contains(rivals.last()));
}

// In a league from which nobody goes up, and in one between two others.
TEST(Leagues, rememberWhoWasGood) {
    constexpr int kYears = 40, kMiddle = 3;
    struct Average {
        int sum = 0, count = 0;
        void add(int value) {
            sum += value;
            ++count;
        }
        // Needs at least one value. Without any, 0 / 0 gives NaN, and the comparisons below fail.
        float value() const { return float(sum) / float(count); }
    };
    Master master;
    auto career = newCareer(master, 0);

    for (int league : {kHighest, kMiddle}) {
        Average champions, fromAbove, fromBelow;
        Array<int> before(0), above(0);
        for (int year = 0; year < kYears; ++year) {
            career->club->league_id = league;
            beginSeason(*career, master);
            while (career->week < roundsOf(*career)) nextWeek(*career, master);

            auto table = tableOf(*career).map([](auto& row) { return row->npc_team_id; });
            table.remove(0);  // the own club
            // The first year is skipped, as there is no table before it to compare with.
            for (int place = 0; year && place < table.size(); ++place) {
                int club = table[place];
                // Last year's best rival counts as champion. A club that was not in last year's
                // table is new, and it came from above if it stood in the upper league then,
                // otherwise from below. In the highest league the list above stays empty, so all
                // newcomers count as from below.
                if (club == before[0]) champions.add(place);
                else if (!before.contains(club)) (above.contains(club) ? fromAbove : fromBelow).add(place);
            }
            before = table;
            // The index is that of the next higher league. The copy is taken before the season
            // closes, since the leagues change then.
            if (league == kMiddle) above = leaguesOf(*career, master)[league].copy();
            while (career->week) nextWeek(*career, master);
        }

        // Places count from 0. Old champions, or clubs from above, must average better than 5, and
        // newcomers from below worse than 9.
        constexpr int kCentre = 7;
        if (league == kHighest) EXPECT_LT(champions.value(), kCentre - 2);
        else EXPECT_LT(fromAbove.value(), kCentre - 2);
        EXPECT_GT(fromBelow.value(), kCentre + 2);
    }
}

TEST(Leagues, nameOnlyScorersWhoPlay) {
    Master master;
    std::set<std::string> all;
    for (auto& clubs : leaguesOf(*newCareer(master, 0), master))
        for (int id : clubs) {
            int emblem = master.club(id).emblem;
            auto rival = newRival(master, master.club(id).name, emblem, 10);
            std::set<std::string> starters;
            for (int place = 0; place < kStarters; ++place) {
                // The deck holds only uids, so the name is looked up among the rival's players.
                int64_t uid = rival->decks[0]->player_uid_list[place];
                starters.emplace(rowOf(rival->players, &SSvPlayerDetail::uniq_id, uid).name.view());
            }
            for (auto& name : scorersOf(emblem)) {
                EXPECT_TRUE(starters.contains(std::string(name.view()))) << name.view() << " of " << id;
                // This set runs across all clubs, so no two scorers anywhere may share a name.
                EXPECT_TRUE(all.emplace(name.view()).second) << name.view() << " of " << id << " has a namesake";
            }
        }
}

TEST(Leagues, oneGoodDayMakesNobodyTheirBestPlayer) {
    Master master;
    auto career = newCareer(master, 0);
    beginSeason(*career, master);
    auto& players = career->players;
    // The numbers are matches, rating and goals, then a fourth that plays no part here. Player 0
    // has the best rating, 98, but from a single match, so the award goes to player 1 with 77 from
    // 15 matches. For goals one match is enough, and 3 beat 2.
    for (auto& player : players) player->stats->seasons = {30, 65, 1, 0};
    players[0]->stats->seasons = {1, 98, 3, 0};
    players[1]->stats->seasons = {15, 77, 2, 0};

    auto awards = recordOf(*career, master)->player_award_list;
    EXPECT_EQ(awards[0]->stats->player_name, players[1]->name) << "by rating";
    EXPECT_EQ(awards[1]->stats->player_name, players[0]->name) << "by goals";
    EXPECT_EQ(bestPlayersOf(*career, Rating)[0]->player_name, players[1]->name);
}

TEST(Leagues, countLateRatingsAsMuchAsEarlyOnes) {
    Array<int> season = {0, 0, 0, 0};
    // Fifteen matches at 60 and fifteen at 70 make 1950 / 30 = 65. A mean that favours late
    // matches would end nearer to 70.
    for (int rating : {60, 70})
        for (int i = 0; i < 15; ++i) countMatch(season, rating);
    EXPECT_EQ(season[Rating], 65);

    // The count goes from 30 to 60 while nothing else changes. The stored rating must then still
    // hold for all 60, so another 65 leaves it at 65.
    season[Matches] *= 2;  // an older game has gone on, which knows only the first four numbers
    countMatch(season, 65);
    EXPECT_EQ(season[Rating], 65);
}

TEST(Leagues, beginWithoutCardsButWithTheBansThatAreDue) {
    Master master;
    auto career = newCareer(master, 0);
    beginSeason(*career, master);
    auto warned = career->players[0];
    auto banned = career->players[1];
    warned->y_card = 4;
    banned->y_card = 5;
    banned->sus_match = 1;

    // Cards are wiped, but a ban not yet served goes over into the next season.
    closeSeason(*career, master);
    EXPECT_EQ(warned->y_card, 0);
    EXPECT_EQ(banned->sus_match, 1);
}

TEST(Leagues, tellOfThoseWhoHaveLeftUntilTheNextSeasonIsOver) {
    Master master;
    auto career = newCareer(master, 0);
    beginSeason(*career, master);
    auto scorer = career->players.last();
    auto stored = career->players[0];
    for (auto& player : {scorer, stored}) player->stats->seasons = player->stats->totals = {30, 65, 99, 0};

    // The two go different ways, one out of the club and one into storage, and both must still
    // count among the season's scorers.
    takeOut(*career, master, scorer->uniq_id);
    career->players.remove(stored);
    career->storages[0]->players.add(stored);
    auto best = bestPlayersOf(*career, Goals);
    // The list is led by the highest value, so 99 in second place means that both players are in
    // it.
    EXPECT_EQ(best[1]->val, 99) << "both lead";

    closeSeason(*career, master);
    // Entry 1 is the award for goals. The record keeps the 99 although closing the season sets the
    // players' own numbers back to zero.
    EXPECT_EQ(career->seasons.last()->player_award_list[1]->stats->goal_num, 99);
    EXPECT_EQ(stored->stats->seasons[Goals], 0);
    auto isHe = [&](auto& player) { return player->uniq_id == scorer->uniq_id; };
    EXPECT_TRUE(everybodyOf(*career).find(isHe)) << "the story of the season's end shows him";

    join(*career, scorer);
    EXPECT_EQ(scorer->stats->seasons[Goals], 0) << "he brings no goals of last year";
    career->players.remove(scorer);
    // The second close ends the season after his departure, and from then on he is no longer
    // listed.
    closeSeason(*career, master);
    EXPECT_FALSE(everybodyOf(*career).find(isHe));
}
