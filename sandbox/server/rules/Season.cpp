#include "sandbox/server/rules/Season.h"

#include "sandbox/matches/Dice.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Standings.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

int resultOf(int scored, int lost) {
    if (scored == lost) return GameDef::MATCH_RESULT_SINGLE_DRAW;
    return scored > lost ? GameDef::MATCH_RESULT_SINGLE_WIN : GameDef::MATCH_RESULT_SINGLE_LOSE;
}

namespace {

constexpr int kClubs = 16, kRounds = 2 * (kClubs - 1), kWeeksInMonth = 4, kWeeks = 12 * kWeeksInMonth, kFirstMonth = 4;

struct Pair {
    int home, away;
};

// The first club stays, all others go round; in the second half of the season home and away change places.
Pair pairOf(int round, int match) {
    auto at = [&](int place) { return place == 0 ? 0 : 1 + (place - 1 + round) % (kClubs - 1); };
    int a = at(match), b = at(kClubs - 1 - match);
    return (round + match) % 2 ? Pair{b, a} : Pair{a, b};
}

int monthOf(int week) { return (kFirstMonth - 1 + week / kWeeksInMonth) % 12 + 1; }

void count(SSvLeagueTeamRanking& club, int scored, int lost) {
    ++club.match_num;
    ++(scored > lost ? club.win_num : scored == lost ? club.draw_num : club.lose_num);
    club.point = club.win_num * 3 + club.draw_num;
    club.goal_score += scored;
    club.lost_score += lost;
    club.diff_score = club.goal_score - club.lost_score;
}

void rank(Account& account) {
    auto order = account.league.sorted([](auto& a, auto& b) {
        auto &x = *a->standing, &y = *b->standing;
        return std::tie(x.point, x.diff_score, x.goal_score) > std::tie(y.point, y.diff_score, y.goal_score);
    });
    for (int i = 0; i < order.size(); ++i) order[i]->rank_old = std::exchange(order[i]->standing->rank, i + 1);
    account.club->league_rank = account.league[0]->standing->rank;
}

void enter(Account& account, const SSvMatchTeamMatching& match) {
    bool isHome = match.team_idx_h == 0;
    auto& week = weekOf(account);
    week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT;
    week.goal_home = match.goal_h, week.goal_away = match.goal_a, week.last_phase = match.last_phase;
    week.result = resultOf(isHome ? match.goal_h : match.goal_a, isHome ? match.goal_a : match.goal_h);
}

// Nobody has seen the match, but it belongs to the season of those who played: the further in front, the more goals.
void countPlayers(Account& account, int goals) {
    matches::Dice dice(uint64_t(account.club->year * 1000 + account.week));
    auto eleven = account.players.where([](auto& player) { return player->pos_idx >= 1 && player->pos_idx <= 11; })
                      .sorted([](auto& a, auto& b) { return a->pos_id < b->pos_id; });
    std::vector<float> weights;
    for (int i = 0; i < eleven.size(); ++i) weights.push_back(float(i * i));
    auto count = [&](int place, Statistic what) {
        if (place < 0) return;
        ++eleven[place]->stats->seasons[what];
        ++eleven[place]->stats->totals[what];
    };
    for (auto& player : eleven) {
        int rating = int(dice.between(52, 74));
        for (auto& sums : {player->stats->seasons, player->stats->totals}) {
            sums[Rating] = (sums[Rating] * sums[Matches] + rating) / (sums[Matches] + 1);
            ++sums[Matches];
        }
    }
    for (int i = 0; i < goals; ++i) {
        int scorer = dice.pick(weights.data(), int(weights.size())), helper = dice.pick(weights.data(), int(weights.size()));
        count(scorer, Goals);
        if (helper != scorer) count(helper, Assists);
    }
}

// What the club information says of the coming week.
void look(Account& account) {
    auto& club = *account.club;
    club.month = monthOf(account.week);
    club.week = account.week % kWeeksInMonth + 1;
    club.next_league = nullptr;
    club.sche_action_type = GameDef::SCHEDULE_ACTION_TYPE_NONE;
    if (account.week >= kRounds) return;
    Pair pair = pairOf(account.week, 0);
    club.sche_action_type = GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_MATCH;
    club.next_league = New<SSvNextLeague>();
    club.next_league->league_id = club.league_id;
    club.next_league->npc_team_id = account.league[pair.home + pair.away]->standing->npc_team_id;
    club.next_league->is_own_home = pair.home == 0;
}

void fillCalendar(Account& account) {
    account.club->calendar_list = Array<Ref<SSvCalendarMonth>>(0);
    for (int index = 0; index < kWeeks; ++index) {
        if (index % kWeeksInMonth == 0) {
            account.club->calendar_list.add(New<SSvCalendarMonth>());
            account.club->calendar_list.last()->month = monthOf(index);
        }
        auto week = New<SSvCalendarWeek>();
        account.club->calendar_list.last()->week_list.add(week);
        week->week = index % kWeeksInMonth + 1;
        week->cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_EMPTY;
        if (index >= kRounds) continue;
        Pair pair = pairOf(index, 0);
        auto& other = *account.league[pair.home + pair.away]->standing;
        week->cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH;
        week->compe_category = GameDef::MATCH_CATEGORY_SCHE_LEAGUE;
        week->compe_id = account.club->league_id;
        week->compe_match_idx = index + 1;
        week->npc_emblem_country_type = other.emblem_country_type;
        week->npc_emblem_country_id = other.emblem_country_id;
        week->npc_team_name = other.team_name;
        week->is_own_home = pair.home == 0;
    }
}

// Who has done well enough goes on to the next league.
void promote(Account& account, const Master& master) {
    auto* next = master.c4->MatchLeague.find([&](auto& league) {
        return league->unlock_list.find(
            [&](auto& way) { return way->val1 == account.club->league_id && account.club->league_rank <= way->val2; });
    });
    if (next) account.club->league_id = (*next)->league_id;
}

void playRound(Account& account, const Round& round) {
    matches::Dice dice(uint64_t(account.club->year * 100 + account.week));
    auto goals = [&](int own, int other) {
        float chance = 0.2f + 0.01f * float(account.league[own]->grade - account.league[other]->grade);
        int sum = 0;
        for (int i = 0; i < 7; ++i) sum += dice.happens(chance);
        return sum;
    };
    for (auto& match : round) {
        int home = match->team_idx_h, away = match->team_idx_a;
        int homeGoals = goals(home, away), awayGoals = goals(away, home);
        bool isOwn = match == round[0], isSeen = match->result;
        if (!isSeen) settle(*match, homeGoals, awayGoals);
        if (isOwn && !isSeen) countPlayers(account, home == 0 ? homeGoals : awayGoals);
        count(*account.league[home]->standing, match->goal_h, match->goal_a);
        count(*account.league[away]->standing, match->goal_a, match->goal_h);
    }
    enter(account, *round[0]);
    rank(account);
}

}  // namespace

SSvCalendarWeek& weekOf(const Account& account) {
    return *account.club->calendar_list[account.week / kWeeksInMonth]->week_list[account.week % kWeeksInMonth];
}

void beginSeason(Account& account, const Master& master) {
    account.league = Array<Ref<LeagueClub>>(0);
    account.week = 0;
    for (int i = 0; i < kClubs; ++i) {
        auto club = New<LeagueClub>();
        auto standing = club->standing = New<SSvLeagueTeamRanking>();
        auto& row = *master.c1->ClubTeam[i];
        standing->is_npc = i > 0;
        standing->npc_team_id = i ? row.club_team : 0;
        standing->team_name = i ? row.name : account.club->club_name;
        standing->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
        standing->emblem_country_id = i ? row.emblem : account.club->emblem_id;
        club->rank_old = standing->rank = i + 1;
        club->grade = account.club->team_grade + (i ? i % 7 - 4 : 0);
        account.league.add(club);
    }
    fillCalendar(account);
    look(account);
}

Round roundOf(const Account& account) {
    Round round(0);
    for (int i = 0; i < kClubs / 2 && account.week < kRounds; ++i) {
        Pair pair = pairOf(account.week, i);
        auto match = New<SSvMatchTeamMatching>();
        match->team_idx_h = pair.home, match->team_idx_a = pair.away;
        round.add(match);
    }
    return round;
}

void settle(SSvMatchTeamMatching& match, int homeGoals, int awayGoals) {
    match.goal_h = homeGoals, match.goal_a = awayGoals;
    match.last_phase = 2;
    match.result = resultOf(homeGoals, awayGoals);
}

void nextWeek(Account& account, const Master& master) { nextWeek(account, master, roundOf(account)); }

void nextWeek(Account& account, const Master& master, const Round& round) {
    if (!round.empty()) playRound(account, round);
    if (++account.week < kWeeks) return look(account);
    account.seasons.add(recordOf(account));
    account.drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);
    promote(account, master);
    ++account.club->year;
    for (auto& player : account.players) player->stats->seasons = {0, 0, 0, 0};
    beginSeason(account, master);
}

}  // namespace sandbox
