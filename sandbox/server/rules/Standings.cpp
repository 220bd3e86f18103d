#include "sandbox/server/rules/Standings.h"

#include "api/TeamEdit.h"
#include "api/TeamInfo.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

const Common::SSvMatchLeagueBase& leagueOf(const Career& career, const Master& master) {
    return master.league(career.club->league_id);
}

bool isOpen(const Career& career, const Common::SSvMatchLeagueBase& league, int seasonsAgo) {
    auto past = career.seasons.copy();
    past.resize(std::max(0, past.size() - seasonsAgo));
    // A higher league has a higher id.
    auto wasAsHigh = [&](auto& season) { return season->league_result->league_id >= league.league_id; };
    auto isEarned = [&](auto& way) {  // by a good enough place (val2) in another league (val1)
        return past.find([&](auto& season) {
            return season->league_result->league_id == way->val1 && season->league_result->rank <= way->val2;
        });
    };
    return league.unlock_list.empty() || past.find(wasAsHigh) || league.unlock_list.find(isEarned);
}

Array<Ref<SSvLeagueTeamRanking>> tableOf(const Career& career) { return tableOf(career.league); }

Array<Ref<SSvLeagueTeamRanking>> tableOf(const Array<Ref<LeagueClub>>& teams) {
    return teams.map([](auto& club) { return club->standing; }).sorted([](auto& a, auto& b) { return a->rank < b->rank; });
}

Array<Ref<SSvMatchJoinTeam>> joinTeamsOf(const Career& career, const Array<Ref<LeagueClub>>& teams) {
    return teams.map([&](auto& club) {
        auto team = New<SSvMatchJoinTeam>();
        copySameFields(*club->standing, *team);
        team->team_idx = teams.indexOf(club);
        team->is_own = !team->is_npc;
        bool isNation = team->emblem_country_type == GameDef::TEAM_SYMBOL_TYPE_FLAG;
        team->team_color = team->is_own ? career.club->team_color1_id
                           : isNation   ? colorOfNation(team->emblem_country_id)
                                        : colorOf(team->emblem_country_id);
        team->rank_old = club->rank_old;
        return team;
    });
}

Array<Ref<SSvJoinNpcTeam>> joinNpcTeamsOf(const Array<Ref<LeagueClub>>& rivals) {
    return rivals.map([](auto& rival) {
        auto team = New<SSvJoinNpcTeam>();
        team->npc_emblem_id = rival->standing->emblem_country_id;
        team->npc_emblem_country_type = rival->standing->emblem_country_type;
        team->npc_is_emblem_outline = rival->standing->is_emblem_outline;
        team->grade = rival->grade;
        return team;
    });
}

void countMatch(Array<int> statistics, int rating) {
    statistics.resize(RatingRest + 1);  // a new list ends before it, and so does that of an older game
    int sum = statistics[Rating] * statistics[Matches] + statistics[RatingRest] + rating;
    int matches = ++statistics[Matches];

    // Without the rest, a rounded average would stand still after some twenty matches.
    statistics[Rating] = (sum + matches / 2) / matches;
    statistics[RatingRest] = sum - statistics[Rating] * matches;
}

void forgetSeason(SSvPlayerDetail& player) {
    player.stats->seasons = {0, 0, 0, 0};      // by Statistic
    if (!player.sus_match) player.y_card = 0;  // a ban keeps its cards until it has been served
}

// What the scorers of another club have done follows from what their club has.
static int valueOf(int scorer, const SSvLeagueTeamRanking& club, Statistic what) {
    constexpr int kGoals[kScorers] = {35, 17, 10}, kAssists[kScorers] = {10, 15, 20};  // percent of the club's goals
    constexpr int kRatings[kScorers] = {62, 61, 60};                                   // in a club that never wins
    constexpr int kForWins = 14;                                                       // added in a club that always wins
    if (what == Rating) return kRatings[scorer] + kForWins * club.win_num / std::max(1, club.match_num);

    // Percent that are added before dividing rounds down. With 50, assists are rounded to the nearest. With 65, a club's only goal
    // is its first scorer's, who has 35.
    constexpr int kAddedToGoals = 65, kAddedToAssists = 50;
    if (what == Goals) return (club.goal_score * kGoals[scorer] + kAddedToGoals) / 100;
    return (club.goal_score * kAssists[scorer] + kAddedToAssists) / 100;
}

Array<Ref<SSvPlayerDetail>> everybodyOf(const Career& career) {
    auto all = playersOf(career);
    all.addAll(career.leavers);
    return all;
}

// What a player's season is worth. A rating counts only for who has played at least half as often as anybody else: one good day
// makes nobody the best.
static auto worthBy(Statistic what, const Career& career) {
    int most = 0;
    for (auto& player : everybodyOf(career)) most = std::max<int>(most, player->stats->seasons[Matches]);
    return [what, most](const Ref<SSvPlayerDetail>& player) {
        auto& season = player->stats->seasons;
        return what == Rating && season[Matches] * 2 < most ? 0 : season[what];
    };
}

Array<Ref<SSvLeaguePlayerRanking>> bestPlayersOf(const Career& career, Statistic what) {
    constexpr int kShown = 20;
    Array<Ref<SSvLeaguePlayerRanking>> players(0);

    auto add = [&](const SSvLeagueTeamRanking& club, const String& name, int value) {
        auto player = New<SSvLeaguePlayerRanking>();
        copySameFields(club, *player);
        player->npc_emblem_country_type = club.emblem_country_type;
        player->npc_is_emblem_outline = club.is_emblem_outline;
        player->npc_emblem_id = club.emblem_country_id;
        player->player_name = name;
        player->val = value;
        if (value) players.add(player);
    };

    auto worth = worthBy(what, career);
    // The user's own club is always the first of the league.
    for (auto& player : everybodyOf(career)) add(*career.league[0]->standing, player->name, worth(player));
    for (auto& club : career.league) {
        auto& standing = *club->standing;
        if (!standing.is_npc) continue;
        auto names = scorersOf(standing.emblem_country_id);
        for (int i = 0; i < names.size(); ++i) add(standing, names[i], valueOf(i, standing, what));
    }

    players = players.sorted([](auto& a, auto& b) { return a->val > b->val; });
    players.resize(std::min(players.size(), kShown));
    for (int i = 0; i < players.size(); ++i) players[i]->rank = i + 1;
    return players;
}

Ref<SSvTeamInfoLeagueResult> leagueResultOf(const Career& career) {
    auto result = New<SSvTeamInfoLeagueResult>();
    copySameFields(*career.league[0]->standing, *result);
    result->league_id = career.club->league_id;
    return result;
}

Array<Ref<SSvTeamInfoStatsPlayer>> statisticsOf(const Array<Ref<SSvPlayerDetail>>& players) {
    return players.map([](auto& player) {
        auto statistics = New<SSvTeamInfoStatsPlayer>();
        statistics->pos_id = player->pd_id;
        statistics->player_name = player->name;
        statistics->total_match_num = player->stats->seasons[Matches];
        statistics->t_score_x10 = player->stats->seasons[Rating];
        statistics->goal_num = player->stats->seasons[Goals];
        statistics->assist_num = player->stats->seasons[Assists];
        return statistics;
    });
}

Array<Ref<SSvTeamInfoStatsPlayer>> statisticsOf(const Career& career) {
    auto hasPlayed = [](auto& player) { return player->stats->seasons[Matches] > 0; };
    auto isListed = [&](auto& player) { return hasPlayed(player) || career.players.contains(player); };

    // Those who have played come first, and each part goes from goalkeepers to strikers.
    auto place = [&](auto& player) { return std::pair(!hasPlayed(player), player->pd_id); };
    auto isBefore = [&](auto& a, auto& b) { return place(a) < place(b); };
    return statisticsOf(everybodyOf(career).where(isListed).sorted(isBefore));
}

// The club's own best player, and whether he was the league's best too: by his rating (type 1), his goals (2) or his assists (3).
static Ref<TeamInfo::SSvTeamInfoPlayerAward> awardOf(const Career& career, int type) {
    auto what = type == 1 ? Rating : type == 2 ? Goals : Assists;
    auto award = New<TeamInfo::SSvTeamInfoPlayerAward>();
    award->award_type = type;
    auto worth = worthBy(what, career);
    auto bestFirst = everybodyOf(career).sorted([&](auto& a, auto& b) { return worth(a) > worth(b); });
    award->stats = statisticsOf(bestFirst).get(0);
    auto best = bestPlayersOf(career, what).get(0);
    award->is_getted_award = best && !best->is_npc;
    return award;
}

Ref<TeamInfo::TeamInfoHistoryDetailResponse> recordOf(const Career& career, const Master& master) {
    auto& active = *career.decks.find([&](auto& deck) { return deck->deck_idx == career.active_deck_idx; });
    auto deck = clone(withCoachedCards(career, *active, master));

    // The deck has the players' places in both variants, the history only those in use. They are set below.
    auto variants = std::exchange(deck->pos_list, {});
    auto season = New<TeamInfo::TeamInfoHistoryDetailResponse>();

    // The deck and career.edit are cloned, since copySameFields() shares lists and records: the history must not change with the
    // club.
    copySameFields(*deck, *season);
    copySameFields(*clone(career.edit), *season);

    season->year = career.club->year;
    season->team_name = career.edit->name;
    season->league_result = leagueResultOf(career);
    season->cup_result_list = Array<Ref<SSvTeamInfoCupResult>>(0);  // turnYear() adds the cups, once the new year begins
    season->player_award_list = {awardOf(career, 1), awardOf(career, 2), awardOf(career, 3)};

    season->team_evaluation = deck->t_evals;
    season->team_evaluation_buff = teamOf(career, *active, master)->team_evaluation_buff;  // a deck has no such field
    season->pos_list = variants[variantOf(deck->pos_type)];
    season->condition_list = conditionsOf(career);
    season->flag_graph_change = graphTypeOf(deck->team_grade_score);

    // Who is injured, banned or on loan today doesn't belong into the history.
    for (auto& player : season->player_detail_list) player->inj_week = player->sus_match = player->is_loan = 0;
    return season;
}

}  // namespace sandbox
