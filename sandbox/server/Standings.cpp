/*
 * Builds the league views of replies from the account's clubs and their standings. The table and
 * the list of teams come straight from those records. The ranking of players mixes real season
 * figures of the own squad with figures worked out for one striker of each computer club.
 */
#include "sandbox/server/Standings.h"

#include "sandbox/server/Begin.h"
#include "sandbox/server/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

const Common::SSvMatchLeagueBase& leagueOf(const Account& account, const Master& master) {
    return **master.c4->MatchLeague.find([&](auto& row) { return row->league_id == account.club->league_id; });
}

Array<Ref<SSvLeagueTeamRanking>> tableOf(const Account& account) {
    return account.league.map([](auto& club) { return club->standing; }).sorted([](auto& a, auto& b) { return a->rank < b->rank; });
}

Array<Ref<SSvMatchJoinTeam>> joinTeamsOf(const Account& account) {
    return account.league.map([&](auto& club) {
        auto team = New<SSvMatchJoinTeam>();
        copySameFields(*club->standing, *team);
        team->team_idx = account.league.indexOf(club);
        // Reads is_npc, which copySameFields has just filled, so the copy must come first. The
        // colour below depends on this in turn.
        team->is_own = !team->is_npc;
        team->team_color = team->is_own ? account.club->team_color1_id : colorOf(team->emblem_country_id);
        team->rank_old = club->rank_old;
        return team;
    });
}

// Of another club only the striker is known, and what he does by what his club does.
static int strikersShare(const SSvLeagueTeamRanking& club, Statistic what) {
    // Multiplies before dividing, or the whole-number share of wins would mostly be 0. Five wins
    // in ten matches give 58 + 60 / 10 = 64; max keeps a club without matches at 58.
    if (what == Rating) return 58 + 12 * club.win_num / std::max(1, club.match_num);
    return what == Goals ? club.goal_score * 2 / 5 : club.goal_score / 5;
}

Array<Ref<SSvLeaguePlayerRanking>> bestPlayersOf(const Account& account, Statistic what) {
    constexpr int kShown = 20;
    Array<Ref<SSvLeaguePlayerRanking>> players(0);
    auto add = [&](const SSvLeagueTeamRanking& club, const String& name, int value) {
        auto player = New<SSvLeaguePlayerRanking>();
        copySameFields(club, *player);
        player->npc_emblem_country_type = club.emblem_country_type;
        player->npc_emblem_id = club.emblem_country_id;
        player->player_name = name;
        player->val = value;
        // Whoever has a value of 0 is left out, so the list can be shorter than kShown, or empty.
        if (value) players.add(player);
    };
    // Every own player gets the standing of league[0], so the own club must stay first there.
    for (auto& player : account.players) add(*account.league[0]->standing, player->name, player->stats->seasons[what]);
    for (auto& club : account.league)
        if (club->standing->is_npc) add(*club->standing, strikerOf(club->standing->emblem_country_id), strikersShare(*club->standing, what));
    players = players.sorted([](auto& a, auto& b) { return a->val > b->val; });
    players.resize(std::min(players.size(), kShown));
    // Ranks follow the sorted places, so players with equal values still get different ranks.
    for (int i = 0; i < players.size(); ++i) players[i]->rank = i + 1;
    return players;
}

}  // namespace sandbox
