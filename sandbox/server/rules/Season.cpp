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

void rank(Career& career) {
    auto order = career.league.sorted([](auto& a, auto& b) {
        auto &x = *a->standing, &y = *b->standing;
        return std::tie(x.point, x.diff_score, x.goal_score) > std::tie(y.point, y.diff_score, y.goal_score);
    });
    for (int i = 0; i < order.size(); ++i) order[i]->rank_old = std::exchange(order[i]->standing->rank, i + 1);
    career.club->league_rank = career.league[0]->standing->rank;
}

void enter(Career& career, const SSvMatchTeamMatching& match) {
    bool isHome = match.team_idx_h == 0;
    auto& week = weekOf(career);
    week.cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH_RESULT;
    week.goal_home = match.goal_h;
    week.goal_away = match.goal_a;
    week.last_phase = match.last_phase;
    week.result = resultOf(isHome ? match.goal_h : match.goal_a, isHome ? match.goal_a : match.goal_h);
}

// Nobody has seen the match, but it belongs to the season of those who played: the further in front, the more goals.
void countPlayers(Career& career, int goals) {
    matches::Dice dice(uint64_t(career.club->year * 1000 + career.week));
    auto eleven = career.players.where([](auto& player) { return player->pos_idx >= 1 && player->pos_idx <= 11; })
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
void look(Career& career) {
    auto& club = *career.club;
    club.month = monthOf(career.week);
    club.week = career.week % kWeeksInMonth + 1;
    club.next_league = nullptr;
    club.sche_action_type = GameDef::SCHEDULE_ACTION_TYPE_NONE;
    if (career.week >= kRounds) return;
    Pair pair = pairOf(career.week, 0);
    club.sche_action_type = GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_MATCH;
    club.next_league = New<SSvNextLeague>();
    club.next_league->league_id = club.league_id;
    club.next_league->npc_team_id = career.league[pair.home + pair.away]->standing->npc_team_id;
    club.next_league->is_own_home = pair.home == 0;
}

void fillCalendar(Career& career) {
    career.club->calendar_list = Array<Ref<SSvCalendarMonth>>(0);
    for (int index = 0; index < kWeeks; ++index) {
        if (index % kWeeksInMonth == 0) {
            career.club->calendar_list.add(New<SSvCalendarMonth>());
            career.club->calendar_list.last()->month = monthOf(index);
        }
        auto week = New<SSvCalendarWeek>();
        career.club->calendar_list.last()->week_list.add(week);
        week->week = index % kWeeksInMonth + 1;
        week->cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_EMPTY;
        if (index >= kRounds) continue;
        Pair pair = pairOf(index, 0);
        auto& other = *career.league[pair.home + pair.away]->standing;
        week->cell_type = GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH;
        week->compe_category = GameDef::MATCH_CATEGORY_SCHE_LEAGUE;
        week->compe_id = career.club->league_id;
        week->compe_match_idx = index + 1;
        week->npc_emblem_country_type = other.emblem_country_type;
        week->npc_emblem_country_id = other.emblem_country_id;
        week->npc_team_name = other.team_name;
        week->is_own_home = pair.home == 0;
    }
}

// Who has done well enough goes on to the next league.
void promote(Career& career, const Master& master) {
    auto* next = master.c4->MatchLeague.find([&](auto& league) {
        return league->unlock_list.find(
            [&](auto& way) { return way->val1 == career.club->league_id && career.club->league_rank <= way->val2; });
    });
    if (next) career.club->league_id = (*next)->league_id;
}

void playRound(Career& career, const Round& round) {
    matches::Dice dice(uint64_t(career.club->year * 100 + career.week));
    auto goals = [&](int own, int other) {
        float chance = 0.2f + 0.01f * float(career.league[own]->grade - career.league[other]->grade);
        int sum = 0;
        for (int i = 0; i < 7; ++i) sum += dice.happens(chance);
        return sum;
    };
    for (auto& match : round) {
        int home = match->team_idx_h, away = match->team_idx_a;
        int homeGoals = goals(home, away), awayGoals = goals(away, home);
        bool isOwn = match == round[0], isSeen = match->result;
        if (!isSeen) settle(*match, homeGoals, awayGoals);
        if (isOwn && !isSeen) countPlayers(career, home == 0 ? homeGoals : awayGoals);
        count(*career.league[home]->standing, match->goal_h, match->goal_a);
        count(*career.league[away]->standing, match->goal_a, match->goal_h);
    }
    enter(career, *round[0]);
    rank(career);
}

}  // namespace

SSvCalendarWeek& weekOf(const Career& career) {
    return *career.club->calendar_list[career.week / kWeeksInMonth]->week_list[career.week % kWeeksInMonth];
}

void beginSeason(Career& career, const Master& master) {
    career.league = Array<Ref<LeagueClub>>(0);
    career.week = 0;
    for (int i = 0; i < kClubs; ++i) {
        auto club = New<LeagueClub>();
        auto standing = club->standing = New<SSvLeagueTeamRanking>();
        auto& row = *master.c1->ClubTeam[i];
        standing->is_npc = i > 0;
        standing->npc_team_id = i ? row.club_team : 0;
        standing->team_name = i ? row.name : career.club->club_name;
        standing->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
        standing->emblem_country_id = i ? row.emblem : career.club->emblem_id;
        club->rank_old = standing->rank = i + 1;
        club->grade = career.club->team_grade + (i ? i % 7 - 4 : 0);
        career.league.add(club);
    }
    fillCalendar(career);
    look(career);
}

Round roundOf(const Career& career) {
    Round round(0);
    for (int i = 0; i < kClubs / 2 && career.week < kRounds; ++i) {
        Pair pair = pairOf(career.week, i);
        auto match = New<SSvMatchTeamMatching>();
        match->team_idx_h = pair.home;
        match->team_idx_a = pair.away;
        round.add(match);
    }
    return round;
}

void settle(SSvMatchTeamMatching& match, int homeGoals, int awayGoals) {
    match.goal_h = homeGoals;
    match.goal_a = awayGoals;
    match.last_phase = 2;
    match.result = resultOf(homeGoals, awayGoals);
}

void nextWeek(Career& career, const Master& master) { nextWeek(career, master, roundOf(career)); }

void nextWeek(Career& career, const Master& master, const Round& round) {
    if (!round.empty()) playRound(career, round);
    if (++career.week < kWeeks) return look(career);
    career.seasons.add(recordOf(career));
    career.drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);
    promote(career, master);
    ++career.club->year;
    for (auto& player : career.players) player->stats->seasons = {0, 0, 0, 0};
    beginSeason(career, master);
}

}  // namespace sandbox
