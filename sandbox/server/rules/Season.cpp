#include "sandbox/server/rules/Season.h"

#include "sandbox/matches/Dice.h"
#include "sandbox/matches/Match.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Leagues.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Standings.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;

int resultOf(int scored, int lost) {
    if (scored == lost) return GameDef::MATCH_RESULT_SINGLE_DRAW;
    return scored > lost ? GameDef::MATCH_RESULT_SINGLE_WIN : GameDef::MATCH_RESULT_SINGLE_LOSE;
}

namespace {

constexpr int kWeeksInMonth = 4;
constexpr int kFirstMonth = 4;  // a season begins in April
constexpr int kFullTime = 2;    // the last phase of a match without extra time
constexpr int kOwnMatch = 0;    // the own club's match is the first of each round
constexpr int kOwnPlace = 0;    // the own club's place in its league

struct Pair {
    int home, away;  // the places of the two clubs
    bool isOwnHome() const { return home == kOwnPlace; }
    int rival() const { return isOwnHome() ? away : home; }  // in a match of the own club
};

// The rival whom the own club meets in this round: first the last one, and then the others in their order.
int rivalOfRound(int round, int rivals) { return (rivals - 1 + round) % rivals; }

// The clubs sit at a long table, and each plays against the one opposite. The own club keeps its seat, 0, and with each round all
// others move by one.
Pair pairOf(const Career& career, int round, int match) {
    int clubs = career.league.size();
    int rivals = clubs - 1;
    auto clubOn = [&](int seat) { return seat == 0 ? kOwnPlace : 1 + (seat - 1 + round) % rivals; };
    int a = clubOn(match);
    int b = clubOn(clubs - 1 - match);

    // The same two meet again `rivals` rounds later. Since that number is odd, the other club is at home then.
    bool isOdd = (round + match) % 2;
    return isOdd ? Pair{b, a} : Pair{a, b};
}

int monthOf(int week) { return (kFirstMonth - 1 + week / kWeeksInMonth) % 12 + 1; }

void count(SSvLeagueTeamRanking& club, int scored, int lost) {
    ++club.match_num;
    if (scored > lost) ++club.win_num;
    else if (scored == lost) ++club.draw_num;
    else ++club.lose_num;
    club.point = club.win_num * 3 + club.draw_num;
    club.goal_score += scored;
    club.lost_score += lost;
    club.diff_score = club.goal_score - club.lost_score;
}

// A match that nobody has seen counts for the players, too. The further in front somebody plays, the more often he scores.
void countPlayers(Career& career, int goals) {
    // Any dice will do, but not those with which playRound() decides the goals of the same week.
    matches::Dice dice(uint64_t(career.club->year * 1000 + career.week));
    auto eleven = career.players.where([](auto& player) { return player->pos_idx >= 1 && player->pos_idx <= kStarters; })
                      .sorted([](auto& a, auto& b) { return a->pos_id < b->pos_id; });

    std::vector<float> weights;
    for (int i = 0; i < eleven.size(); ++i) weights.push_back(float(i * i));

    auto credit = [&](int place, Statistic what) {
        if (place < 0) return;  // nobody could score, as the team has no field players
        ++eleven[place]->stats->seasons[what];
        ++eleven[place]->stats->totals[what];
    };

    for (auto& player : eleven) {
        int rating = int(dice.between(52, 74));  // 5.2 to 7.4
        countMatch(player->stats->seasons, rating);
        countMatch(player->stats->totals, rating);
    }

    for (int i = 0; i < goals; ++i) {
        int scorer = dice.pick(weights.data(), int(weights.size()));
        int helper = dice.pick(weights.data(), int(weights.size()));
        credit(scorer, Goals);
        if (helper != scorer) credit(helper, Assists);
    }
}

// Brings the club information up to the coming week.
void showComingWeek(Career& career) {
    auto& club = *career.club;
    club.month = monthOf(career.week);
    club.week = career.week % kWeeksInMonth + 1;

    // The club with which tests and developers begin has a higher level than its weeks have brought, and keeps it.
    int weeksSoFar = (club.year - 1) * kSeasonWeeks + career.week;
    club.club_level = std::max(club.club_level, 1 + weeksSoFar / kWeeksOfALevel);

    club.next_league = nullptr;
    club.sche_action_type = GameDef::SCHEDULE_ACTION_TYPE_NONE;
    if (career.week >= roundsOf(career)) return;

    Pair pair = pairOf(career, career.week, kOwnMatch);
    club.sche_action_type = GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_MATCH;
    club.next_league = New<SSvNextLeague>();
    club.next_league->league_id = club.league_id;
    club.next_league->npc_team_id = career.league[pair.rival()]->standing->npc_team_id;
    club.next_league->is_own_home = pair.isOwnHome();
}

void fillCalendar(Career& career, int category, int weeks) {
    career.club->calendar_list = Array<Ref<SSvCalendarMonth>>(0);
    for (int index = 0; index < weeks; ++index) {
        if (index % kWeeksInMonth == 0) {
            career.club->calendar_list.add(New<SSvCalendarMonth>());
            career.club->calendar_list.last()->month = monthOf(index);
        }

        auto week = New<SSvCalendarWeek>();
        career.club->calendar_list.last()->week_list.add(week);
        week->week = index % kWeeksInMonth + 1;
        week->cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_EMPTY;
        if (index >= roundsOf(career)) continue;

        Pair pair = pairOf(career, index, kOwnMatch);
        auto& other = *career.league[pair.rival()]->standing;

        week->cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH;
        week->compe_category = category;
        week->compe_id = career.club->league_id;
        week->compe_match_idx = index + 1;  // counts from 1
        showOpponent(*week, other, pair.isOwnHome());
    }
}

// Who has done well enough goes on to the next league. From then on `club->league_id` is that of the season to come; the
// league that has ended stands in the last entry of `career.seasons`.
void promote(Career& career, const Master& master) {
    // Each way up names the league that it leads from, and the lowest rank there that may take it.
    auto* next = master.c4->MatchLeague.find([&](auto& league) {
        return league->unlock_list.find(
            [&](auto& way) { return way->val1 == career.club->league_id && career.club->league_rank <= way->val2; });
    });
    if (next) career.club->league_id = (*next)->league_id;
}

void playRound(Career& career, const Round& round) {
    matches::Dice dice(uint64_t(career.club->year * 100 + career.week));
    auto& own = *round[kOwnMatch];
    bool isSeen = own.result;
    bool isHome = own.team_idx_h == kOwnPlace;
    for (auto& match : round) playUnseen(career.league, *match, dice);
    if (!isSeen) countPlayers(career, isHome ? own.goal_h : own.goal_a);
    showResult(weekOf(career), own, isHome);
    rank(career.league);
    career.club->league_rank = career.league[kOwnPlace]->standing->rank;
}

}  // namespace

// ---- Teams

Ref<LeagueClub> entrantOf(const Common::SSvClubTeamBase& row, int grade) {
    auto club = New<LeagueClub>();
    auto standing = club->standing = New<SSvLeagueTeamRanking>();
    standing->is_npc = 1;
    standing->npc_team_id = row.club_team;
    standing->team_name = row.name;
    standing->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
    standing->emblem_country_id = row.emblem;
    club->grade = grade;
    return club;
}

Ref<LeagueClub> ownEntrant(const Career& career) {
    Common::SSvClubTeamBase row;
    row.name = career.club->club_name;
    row.emblem = career.club->emblem_id;
    auto club = entrantOf(row, career.club->team_grade);
    club->standing->is_npc = 0;
    return club;
}

Ref<Career> rivalOf(const Master& master, const LeagueClub& entrant) {
    auto rival = newRival(master, entrant.standing->team_name, entrant.standing->emblem_country_id, entrant.grade);
    rival->club->league_rank = entrant.standing->rank;
    return rival;
}

void rank(const Array<Ref<LeagueClub>>& teams) {
    auto order = teams.sorted([](auto& a, auto& b) {
        auto& x = *a->standing;
        auto& y = *b->standing;
        return std::tie(x.point, x.diff_score, x.goal_score) > std::tie(y.point, y.diff_score, y.goal_score);
    });
    for (int i = 0; i < order.size(); ++i) {
        order[i]->rank_old = order[i]->standing->rank;
        order[i]->standing->rank = i + 1;
    }
}

// ---- The calendar

int roundsOf(const Career& career) { return 2 * (career.league.size() - 1); }
int weeksOf(const Career& career) { return career.club->calendar_list.size() * kWeeksInMonth; }

SSvCalendarWeek& weekOf(const Career& career) { return weekOf(career, career.week); }
SSvCalendarWeek& weekOf(const Career& career, int week) {
    return *career.club->calendar_list[week / kWeeksInMonth]->week_list[week % kWeeksInMonth];
}

void showOpponent(SSvCalendarWeek& week, const SSvLeagueTeamRanking& other, bool isHome) {
    week.npc_emblem_country_type = other.emblem_country_type;
    week.npc_emblem_country_id = other.emblem_country_id;
    week.npc_is_emblem_outline = other.is_emblem_outline;
    week.npc_team_name = other.team_name;
    week.is_own_home = isHome;
}

void showResult(SSvCalendarWeek& week, const SSvMatchTeamMatching& match, bool isHome) {
    int home = match.goal_h + match.goal_pk_h;
    int away = match.goal_a + match.goal_pk_a;
    week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT;
    week.goal_home = match.goal_h;
    week.goal_away = match.goal_a;
    week.goal_pk_home = match.goal_pk_h;
    week.goal_pk_away = match.goal_pk_a;
    week.last_phase = match.last_phase;
    week.result = isHome ? resultOf(home, away) : resultOf(away, home);
}

// ---- Seasons

// The neighbour is the Japanese club with the lowest number, so that it is the same one each year.
static void setDerby(Array<Ref<LeagueClub>>& order, bool isFirstYear) {
    if (order.size() < kDerbyMatch) return;  // the second career has no derby
    auto neighbours = std::ranges::min_element(order, {}, [](auto& rival) {
        int number = rival->standing->emblem_country_id;
        return std::pair(countryOfClub(number) != kJapan, number);
    });

    // A new club begins against the weakest, also when that is the neighbour.
    bool comeFirst = isFirstYear && *neighbours == order.last();
    int round = kDerbyMatch - 1;  // matches count from 1, and rounds from 0
    if (!comeFirst) std::swap(*neighbours, order[rivalOfRound(round, order.size())]);
}

// The order of the rivals is that in which the own club meets them, but for the last one, which comes first: see rivalOfRound(). Each
// year brings another order. A new club begins against the two weakest.
static Array<Ref<LeagueClub>> inOrderOfYear(const Array<Ref<LeagueClub>>& rivals, int year) {
    auto order = rivals.copy();
    matches::Dice(static_cast<uint64_t>(year)).shuffle(order);

    bool isFirstYear = year == 1;
    if (isFirstYear) {
        std::ranges::partial_sort(order, order.begin() + 2, {}, [](auto& rival) { return rival->grade; });
        std::ranges::rotate(order, order.begin() + 1);  // the weakest goes to the end, and so is met first
    }

    setDerby(order, isFirstYear);
    return order;
}

void beginSeason(Career& career, const Array<Ref<LeagueClub>>& rivals, int category, int weeks) {
    career.league = {ownEntrant(career)};
    career.league.addAll(inOrderOfYear(rivals, career.club->year));
    career.week = 0;
    career.club->league_rank = 0;
    fillCalendar(career, category, weeks);
    showComingWeek(career);
}

void beginSeason(Career& career, const Master& master) {
    auto rivals = rivalsInLeague(career, master, career.club->league_id, career.club->team_grade);
    beginSeason(career, rivals, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, kSeasonWeeks);
}

void closeSeason(Career& career, const Master& master) {
    career.seasons.add(recordOf(career, master));
    career.last_season_stats = statisticsOf(career);
    ++career.club->year;

    // A leaver who has played in this season has left during it. Those who left before are forgotten now.
    career.leavers = career.leavers.where([](auto& leaver) { return leaver->stats->seasons[Matches] > 0; });
    for (auto& player : everybodyOf(career)) forgetSeason(*player);
}

Round roundOf(const Career& career) {
    Round round(0);
    if (career.week >= roundsOf(career)) return round;

    for (int i = 0; i < career.league.size() / 2; ++i) {
        Pair pair = pairOf(career, career.week, i);
        auto match = New<SSvMatchTeamMatching>();
        match->team_idx_h = pair.home;
        match->team_idx_a = pair.away;
        round.add(match);
    }
    return round;
}

int opponentIn(const SSvMatchTeamMatching& match, int team) {
    return match.team_idx_h == team ? match.team_idx_a : match.team_idx_h;
}

void settle(SSvMatchTeamMatching& match, const matches::Match& played) {
    match.goal_h = played.goals[0];
    match.goal_a = played.goals[1];
    match.goal_pk_h = played.shootOut[0];
    match.goal_pk_a = played.shootOut[1];
    match.last_phase = played.lastPhase;
    match.result = resultOf(match.goal_h + match.goal_pk_h, match.goal_a + match.goal_pk_a);
}

// On average there are as many goals as in a match that is played out.
void playUnseen(const Array<Ref<LeagueClub>>& teams, SSvMatchTeamMatching& match, matches::Dice& dice, Ground ground) {
    constexpr int kChances = 7;           // of each team
    constexpr float kAmongEquals = .17f;  // how likely a chance is to become a goal
    constexpr float kPerGrade = .16f;     // with each grade of the lead, a goal is exp(kPerGrade) times as likely
    constexpr float kLikeliest = .6f;
    LeagueClub& home = *teams[match.team_idx_h];
    LeagueClub& away = *teams[match.team_idx_a];

    auto goals = [&](int lead) {
        float likelihood = std::min(kAmongEquals * std::exp(kPerGrade * float(lead)), kLikeliest);
        int sum = 0;
        for (int i = 0; i < kChances; ++i) sum += dice.happens(likelihood);
        return sum;
    };

    int hosts = ground == Ground::OfHosts ? 1 : 0;  // they play as if they were a grade better
    int lead = home.grade + hosts - away.grade;

    // The dice also fall for a match that has been played, or the others of its round would end in another way.
    int homeGoals = goals(lead);
    int awayGoals = goals(-lead);

    if (!match.result) {
        match.goal_h = homeGoals;
        match.goal_a = awayGoals;
        match.last_phase = kFullTime;
        match.result = resultOf(homeGoals, awayGoals);
    }

    count(*home.standing, match.goal_h, match.goal_a);
    count(*away.standing, match.goal_a, match.goal_h);
}

void nextWeek(Career& career, const Master& master) { nextWeek(career, master, roundOf(career)); }

void nextWeek(Career& career, const Master& master, const Round& round) {
    if (!round.empty()) playRound(career, round);
    ++career.week;
    if (career.week < weeksOf(career)) return showComingWeek(career);

    // The season's table decides about all leagues, goes into the history, and is replaced by that of the next season.
    career.leagues = leaguesAfterSeason(career, master);
    closeSeason(career, master);
    career.drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);  // the story of the season's end
    promote(career, master);
    beginSeason(career, master);
}

}  // namespace sandbox
