/*
 * Fills three replies about the user's club from what the World already holds: the club's name,
 * sponsor and league result, a row of figures for each player, and the league table. Each answer()
 * writes straight into the reply it is given, and none of them reads a field of its request.
 */
#include "api/TeamInfo.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/Standings.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::TeamInfo;

namespace sandbox {

static void answer(World& world, const TeamInfoStatsTeamRequest&, TeamInfoStatsTeamResponse& reply) {
    reply.team_name = world->club->club_name;
    reply.sponser_id = world->uniform->sponser_id;
    reply.cup_result_list = Array<Ref<SSvTeamInfoCupResult>>(0);
    reply.league_result = New<SSvTeamInfoLeagueResult>();
    copySameFields(*world->league[0]->standing, *reply.league_result);
    // Set after the copy, so that the club's league id stands even if the standing has a field of
    // that name.
    reply.league_result->league_id = world->club->league_id;
}

static void answer(World& world, const TeamInfoStatsPlayerRequest&, TeamInfoStatsPlayerResponse& reply) {
    reply.player_stats_list = world->players.map([](auto& player) {
        auto stats = New<SSvTeamInfoStatsPlayer>();
        stats->pos_id = player->pos_id;
        stats->player_name = player->name;
        // The seasons are read by position, so whoever fills them must keep this order and at
        // least four entries.
        stats->total_match_num = player->stats->seasons[0];
        stats->t_score_x10 = player->stats->seasons[1];
        stats->goal_num = player->stats->seasons[2];
        stats->assist_num = player->stats->seasons[3];
        return stats;
    });
}

static void answer(World& world, const TeamInfoLeagueTeamRankingRequest&, TeamInfoLeagueTeamRankingResponse& reply) {
    reply.team_ranking_list = tableOf(*world);
}

ANSWERS(TeamInfo)

}  // namespace sandbox
