#include "sandbox/server/rules/Leagues.h"

#include "sandbox/master/Rows.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Standings.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;

constexpr int kRivalsInLeague = kLeagueClubs - 1;
constexpr int kGoingDown = 3;  // how many clubs leave a league, from the end of its table
constexpr int kOwnClub = 0;    // the id of the own club in a table
static const std::string kLeagues = tablePath("server/rules/leagues.rows");

// Called while the master data is read: adds the clubs that are only met in leagues.
void addLeagueClubs(Master& master) {
    SSvBaseDataCategory1 read;
    readRows(kLeagues, {&read});
    master.leagueClubs = read.ClubTeam;
}

static bool isJapanese(int club) { return countryOfClub(club) == kJapan; }

static void move(int club, Array<int>& from, Array<int>& to) {
    from.remove(club);
    to.add(club);
}

// When a career begins, all Japanese clubs stand in one row, from the lowest league. The last of them plays among those from
// abroad, as the weakest.
static Leagues firstLeagues(const Master& master) {
    Array<int> home(0), abroad(0);
    for (auto& clubs : {master.c1->ClubTeam, master.leagueClubs})
        for (auto& club : clubs)
            if (int id = club->club_team) {  // 0 stands for no club
                auto& others = isJapanese(id) ? home : abroad;
                others.add(id);
            }

    int highest = master.c4->MatchLeague.size();
    Leagues leagues(highest + 1);
    for (int i = 0; i < home.size(); ++i) leagues[i / kRivalsInLeague].add(home[i]);
    auto& top = leagues[highest - 1];
    auto& waiting = leagues[highest];
    for (int club : abroad) {
        auto& clubs = top.size() < kRivalsInLeague ? top : waiting;
        clubs.add(club);
    }
    move(home.last(), top, top);  // from its place in the list to the end
    return leagues;
}

Leagues leaguesOf(const Career& career, const Master& master) {
    return career.leagues.empty() ? firstLeagues(master) : career.leagues;
}

// The first clubs of a league's list are two grades above its average, the last ones two below it.
static int gradeAt(int place, int clubs, int average) {
    constexpr int kAbove = 2, kGrades = 5;
    return std::max(1, average + kAbove - place * kGrades / clubs);
}

// ---- Up and down

// The leagues as they were in the season that has been played. A game that an older version has saved may have met clubs which the
// lists have in another league. Each of them changes places with a club of the own league that it hasn't met.
static Leagues leaguesAsPlayed(const Career& career, const Master& master) {
    Leagues leagues = leaguesOf(career, master).map([](auto& clubs) { return clubs.copy(); });
    auto& own = leagues[career.club->league_id - 1];
    auto played = tableOf(career).map([](auto& row) { return row->npc_team_id; });

    for (int club : played) {
        if (club == kOwnClub || own.contains(club)) continue;
        int& unmet = *own.find([&](int one) { return !played.contains(one); });  // a place in the own league's list
        for (auto& clubs : leagues) std::ranges::replace(clubs, club, unmet);
        unmet = club;
    }
    return leagues;
}

// The clubs of a league as they have finished, the best first. Only the own league has been played; of the others, the stronger
// clubs tend to finish higher. A Japanese club has no chance against those from abroad.
static Array<int> finalTable(const Career& career, const Leagues& leagues, int league) {
    if (career.club->league_id == league) return tableOf(career).map([](auto& row) { return row->npc_team_id; });

    auto& clubs = leagues[league - 1];
    constexpr int kAverageGrade = 3, kPointsOfGrade = 3, kMostLuck = 20;
    bool isHighest = league == leagues.size() - 1;
    matches::Dice dice(uint64_t(career.club->year * 10 + league));
    std::vector<std::pair<int, int>> points;
    for (int i = 0; i < clubs.size(); ++i) {
        int luck = dice.below(kMostLuck);
        int strength = gradeAt(i, clubs.size(), kAverageGrade) * kPointsOfGrade;
        bool hasNoChance = isHighest && isJapanese(clubs[i]);
        points.emplace_back(hasNoChance ? 0 : strength + luck, clubs[i]);
    }
    std::ranges::stable_sort(points, std::greater(), &std::pair<int, int>::first);

    Array<int> table(0);
    for (auto& [_, club] : points) table.add(club);
    return table;
}

// How many places of a league lead to the next one, for the own club as for all others.
static int placesUp(const Master& master, int league) {
    // `val1` is a league that one can come from, and `val2` the last place there that is good enough.
    auto& ways = master.league(league + 1).unlock_list;
    return rowOf(ways, &SSvLeagueUnlock::val1, league).val2;
}

Array<int> afterSummer(const Array<int>& clubs, uint64_t seed) {
    constexpr int kLuck = 15;
    matches::Dice dice(seed);
    std::vector<std::pair<int, int>> order;
    for (int i = 0; i < clubs.size(); ++i) {
        int place = i * kLuck / clubs.size();  // in the table, on the scale of the dice
        order.emplace_back(place + dice.below(kLuck), clubs[i]);
    }
    std::ranges::stable_sort(order, {}, &std::pair<int, int>::first);

    Array<int> after(0);
    for (auto& [place, club] : order) after.add(club);
    return after;
}

// As many clubs go up as come down, so that each league keeps its size. The own club isn't in the lists, and doesn't count. Who
// comes down stands first in the new list, and who goes up last.
Leagues leaguesAfterSeason(const Career& career, const Master& master) {
    Leagues before = leaguesAsPlayed(career, master);
    int highest = before.size() - 1;

    // League 1 has index 0.
    Array<Array<int>> tables(0);
    for (int league = 1; league <= highest; ++league) tables.add(finalTable(career, before, league));

    Leagues after = tables.map([](auto& table) { return table.where([](int club) { return club != kOwnClub; }); });
    after.add(before.last().copy());

    for (int league = 1; league < highest; ++league) {
        Array<int> best = tables[league - 1].copy();
        best.resize(placesUp(master, league));
        best.remove(kOwnClub);

        // The worst comes first. A club from abroad doesn't go down to a Japanese league.
        Array<int> worst = tables[league].copy();
        std::ranges::reverse(worst);
        worst.resize(kGoingDown);
        worst = worst.where([](int club) { return club != kOwnClub && isJapanese(club); });

        for (int i = 0; i < std::min(best.size(), worst.size()); ++i) {
            move(best[i], after[league - 1], after[league]);
            after[league].remove(worst[i]);
            after[league - 1].insert(0, worst[i]);
        }
    }

    // Clubs from abroad make room for those that have waited longest.
    Array<int> last = tables[highest - 1].copy();
    last.removeAt(0, last.size() - kGoingDown);
    for (int club : last) {
        if (club == kOwnClub || isJapanese(club)) continue;
        move(after[highest].first(), after[highest], after[highest - 1]);
        move(club, after[highest - 1], after[highest]);
    }

    for (int league = 1; league <= highest; ++league) {
        auto seed = uint64_t(career.club->year * 1000 + league);  // for other dice than those of finalTable()
        after[league - 1] = afterSummer(after[league - 1], seed);
    }
    return after;
}

// ---- Who meets whom

Array<Ref<LeagueClub>> entrantsOf(const Master& master, const Array<int>& clubs, int grade) {
    Array<Ref<LeagueClub>> entrants(0);
    for (int i = 0; i < clubs.size(); ++i) entrants.add(entrantOf(master.club(clubs[i]), gradeAt(i, clubs.size(), grade)));
    return entrants;
}

Array<Ref<LeagueClub>> rivalsInLeague(const Career& career, const Master& master, int league, int grade) {
    return entrantsOf(master, leaguesOf(career, master)[league - 1], grade);
}

Array<Ref<SSvMatchLeagueBase>> leaguesToEnter(const Career& career, const Master& master) {
    bool isOver = career.week >= roundsOf(career);
    Leagues clubs = isOver ? leaguesAfterSeason(career, master) : leaguesOf(career, master);
    return master.c4->MatchLeague.map([&](auto& row) {
        auto league = shallowCopy(row);
        league->join_npc_team_list = joinNpcTeamsOf(entrantsOf(master, clubs[row->league_id - 1], row->ave_grade));
        return league;
    });
}

}  // namespace sandbox
