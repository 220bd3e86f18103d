#include "sandbox/server/rules/Knockout.h"

#include "api/PvPChampionship.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Teams.h"

#include <bit>

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kTrophy = 1;  // the model that the winners of the final lift

static int matchesIn(int round) { return 1 << (round - 1); }
int Knockout::rounds() const { return std::countr_zero(unsigned(clubs.size())); }

// Neighbours in `clubs` meet in the first round, and the winners of neighbouring matches in each later one.
int Knockout::teamIn(int round, int match, int side) const {
    int place = 2 * (match - 1) + side;  // among all places of the round
    if (round == rounds()) return place;

    int earlierMatch = place + 1;  // its winner gets the place
    return winnerOf(round + 1, earlierMatch);
}

int Knockout::winnerOf(int round, int match) const {
    int openRounds = rounds() - played;
    if (round <= openRounds) return -1;

    int left = teamIn(round, match, 0);
    int right = teamIn(round, match, 1);
    auto grade = [this](int team) { return clubs[team] == kOwnClub ? ownGrade : gradeOfRival(clubs[team]); };
    return Luck(uint64_t(idOf(round, match))).beats(grade(left), grade(right)) ? left : right;
}

int Knockout::rankOf(int team) const {
    for (int round = rounds(); round >= 1; --round) {
        int neighbours = 1 << (rounds() - round + 1);  // of so many in `clubs`, a match of this round leaves one
        int match = 1 + team / neighbours;
        if (winnerOf(round, match) != team) return 1 << round;
    }
    return 1;
}

Array<int64_t> Knockout::unseen(const Array<int64_t>& seen) const {
    Array<int64_t> ids(0);
    for (int round = rounds(); round > rounds() - played; --round)
        for (int match = 1; match <= matchesIn(round); ++match)
            if (!seen.contains(idOf(round, match))) ids.add(idOf(round, match));
    return ids;
}

Array<Ref<SSvMatchJoinTeam>> Knockout::teams(World& world) const {
    Array<Ref<SSvMatchJoinTeam>> all(0);
    for (int club : clubs) {
        auto user = profileOf(world, club);
        auto team = New<SSvMatchJoinTeam>();

        team->team_idx = all.size();
        team->is_own = club == kOwnClub;
        team->pc_user_id = club;

        team->emblem_country_type = GameDef::TEAM_SYMBOL_TYPE_EMBLEM;
        team->emblem_country_id = user->emblem_id;
        team->team_name = user->team_name;
        team->country_id = user->country_id;

        team->playoff_rank = rankOf(team->team_idx);
        all.add(team);
    }
    return all;
}

Array<Ref<SSvMatchTournamentResult>> Knockout::results(const Array<int64_t>& seen) const {
    Array<Ref<SSvMatchTournamentResult>> all(0);
    for (int round = rounds(); round >= 1; --round)
        for (int match = 1; match <= matchesIn(round); ++match) {
            auto result = New<SSvMatchTournamentResult>();
            result->round = round;
            result->match_idx = match;
            result->team_idx_left = teamIn(round, match, 0);
            result->team_idx_right = teamIn(round, match, 1);
            result->team_idx_win = winnerOf(round, match);
            // The client keeps a result secret until its line in the bracket may be red.
            result->is_draw_red_line = seen.contains(idOf(round, match));
            all.add(result);
        }
    return all;
}

Ref<Career> Knockout::careerOf(World& world, int club) const {
    Ref<Career> career;
    if (clubs.contains(club)) career = club == kOwnClub ? lineUp(world, ownLineUp) : rivalClub(world, club);
    if (!career) refuse("DATA_NOT_EXIST", "この編成は見つかりませんでした。");
    return career;
}

void Knockout::watch(World& world, int round, int match, int category, const String& title, wire::Record& menu) const {
    bool exists = round >= 1 && round <= rounds() && match >= 1 && match <= matchesIn(round);
    if (!exists || winnerOf(round, match) < 0) refuse("DATA_NOT_EXIST", "この試合はまだ行われていません。");

    int home = clubs[teamIn(round, match, 0)];
    int away = clubs[teamIn(round, match, 1)];
    Decided decided = {{careerOf(world, home), careerOf(world, away)}, category, title, idOf(round, match)};
    decided.winner = winnerOf(round, match) == teamIn(round, match, 0) ? 0 : 1;

    bool isFinal = round == 1 && rounds() > 1;  // two clubs alone only play a match
    if (isFinal) decided.trophy = kTrophy;
    auto& result = *playAgain(world, decided).result;

    // The client finds the teams by the deck that the user plays with. When he only watches, that is 0.
    result.team_info_home->team_id = home;
    result.team_info_away->team_id = away;
    result.team_info_home->deck_index = result.team_info_away->deck_index = 0;

    // All replies about a match to watch have these fields.
    PvPChampionship::PvPCSFinalTournamentWatchMenuResponse fields;
    fields.home_team_info = home;
    fields.away_team_info = away;
    fields.team_info_h_list = {result.team_info_home};
    fields.team_info_a_list = {result.team_info_away};
    fields.match_category = category;
    fields.match_log_uid = decided.id;
    fields.tournament_title = title;
    fields.title_name_home = profileOf(world, home)->award_name;
    fields.title_name_away = profileOf(world, away)->award_name;
    // The scale of both radars is that of the better team.
    fields.flag_graph_change = graphTypeOf(std::max(result.team_info_home->grade_score, result.team_info_away->grade_score));
    copySameFields(fields, menu);
}

}  // namespace sandbox
