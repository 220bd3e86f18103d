// Tables, statistics and past seasons.
#include "api/TeamInfo.h"
#include "common/RecordJson.h"
#include "engine/Log.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/TwoFiles.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Stories.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::TeamInfo;

namespace sandbox {

static void answer(World& world, const TeamInfoMenuRequest&, TeamInfoMenuResponse& reply) {
    enum { ClubScore = 1, Achievements, LeagueInfo, ScoreRanking, History };
    reply.unlock_menu_list = {ClubScore, Achievements, History};
    if (isOpen(world, GameDef::MENU_LOCK_TYPE_LEAGUE_INFO)) reply.unlock_menu_list.add(LeagueInfo);
    if (isOpen(world, GameDef::MENU_LOCK_TYPE_LEAGUE_RANKING)) reply.unlock_menu_list.add(ScoreRanking);
}

static void answer(World& world, const TeamInfoStatsTeamRequest&, TeamInfoStatsTeamResponse& reply) {
    reply.team_name = world.career().club->club_name;
    reply.sponser_id = world.career().uniform->sponser_id;
    reply.cup_result_list = cupResultsOf(world);
    reply.league_result = leagueResultOf(world.career());
}

static void answer(World& world, const TeamInfoStatsPlayerRequest&, TeamInfoStatsPlayerResponse& reply) {
    reply.player_stats_list = statisticsOf(world.career());
}

static void answer(World& world, const TeamInfoLeagueTeamRankingRequest&, TeamInfoLeagueTeamRankingResponse& reply) {
    bool hasBegun = world.career().club->league_rank > 0;
    reply.team_ranking_list = hasBegun ? tableOf(world.career()) : Array<Ref<SSvLeagueTeamRanking>>(0);
}

static void answer(World& world, const TeamInfoLeaguePlayerRankingRequest&, TeamInfoLeaguePlayerRankingResponse& reply) {
    reply.player_ranking_list_goal = bestPlayersOf(world.career(), Goals);
    reply.player_ranking_list_assist = bestPlayersOf(world.career(), Assists);
    reply.player_ranking_list_score = bestPlayersOf(world.career(), Rating);
}

// ---- Past seasons

static std::string fileOf(World& world, const Career& career, int year) {
    return world.folder() + (&career == world->main_career.get() ? "/main" : "/second") + std::to_string(year) + ".json";
}

// Every call saves the whole account, and whoever plays much ends a season a day. So the squads of past seasons, which are seldom
// looked up again, get files of their own.
static void shelveSeasons(World& world) {
    for (auto& career : {world->main_career, world->second_career}) {
        if (!career) continue;
        for (int i = 0; i < career->seasons.size() - 1; ++i) {  // all but the latest, which the review of the season shows
            auto whole = career->seasons[i];
            if (whole->player_detail_list.empty()) continue;
            if (!writeTwice(fileOf(world, *career, whole->year), wire::toJson(*whole))) return;  // tries again tomorrow

            // The list of past seasons needs no more than this.
            career->seasons[i] = New<TeamInfoHistoryDetailResponse>();
            career->seasons[i]->year = whole->year;
            career->seasons[i]->league_result = whole->league_result;
        }
    }
}

// None when both of its files are gone or damaged.
static Ref<TeamInfoHistoryDetailResponse> shelvedSeason(World& world, int year) {
    for (auto& text : readTwice(fileOf(world, world.career(), year))) {
        try {
            auto season = wire::fromJson<TeamInfoHistoryDetailResponse>(text);
            if (season->league_result) return season;  // a damaged file may still be read, and lack it
        } catch (const std::exception& error) {
            logWarning("the season of ", year, " can't be read: ", error.what());
        }
    }
    return nullptr;
}

static void answer(World& world, const TeamInfoHistoryListRequest&, TeamInfoHistoryListResponse& reply) {
    reply.history_list = world.career().seasons.map([](auto& season) {
        auto line = New<SSvTeamInfoHistoryInfo>();
        copySameFields(*season->league_result, *line);
        line->year = season->year;
        return line;
    });

    // The constructor of Championship settles what has ended of it, so that the history has its result.
    for (bool isExtended : {Championship::kWeekly, Championship::kExtended}) Championship settled(world, isExtended);
    reply.trovex_history_list = world.ofAccount<SavedChampionship>().history.copy();
    std::reverse(reply.history_list.begin(), reply.history_list.end());  // the latest is of most interest
    std::reverse(reply.trovex_history_list.begin(), reply.trovex_history_list.end());
}

static void answer(World& world, const TeamInfoHistoryDetailRequest& request, TeamInfoHistoryDetailResponse& reply) {
    auto seasons = world.career().seasons.where([&](auto& season) { return season->year == request.year; });
    Ref<TeamInfoHistoryDetailResponse> season = seasons.get(0);
    if (season && season->player_detail_list.empty()) season = shelvedSeason(world, request.year);
    if (!season) refuse("TEAM_INFO_LEAGUE_DATA_NOT_FOUND", "このシーズンの記録はありません。");
    copySameFields(*season, reply);
}

static void answer(
    World& world, const TeamInfoLastYearResultFromDramaRequest& request, TeamInfoLastYearResultFromDramaResponse& reply) {
    if (world.career().seasons.empty()) refuse("TEAM_INFO_LEAGUE_DATA_NOT_FOUND", "昨シーズンの記録はありません。");

    // The story of the season's end leads here, so it has been seen now.
    if (world.career().drama_play_phases.contains(request.play_phase)) endStoryOfSeason(world);

    copySameFields(*world.career().seasons.last(), reply);
    reply.sponser_id = world.career().uniform->sponser_id;
    reply.player_stats_list = world.career().last_season_stats;

    auto& leagues = world.master().c4->MatchLeague;
    constexpr int kLastSeason = 1;  // so many seasons ago
    auto opened = leagues.where(
        [&](auto& league) { return isOpen(world.career(), *league) && !isOpen(world.career(), *league, kLastSeason); });
    if (opened.empty()) return;

    // The leagues are listed from the lowest up, and a league's id is also the level of its division.
    reply.league_reveal = New<SSvDivisionAndLeagueReveal>();
    reply.league_reveal->league_ids = opened.map([](auto& league) { return league->league_id; });
    reply.league_reveal->new_open_division_lv = opened.last()->league_id;
    reply.league_reveal->division_level = leagues.size();  // the highest one
    reply.league_reveal->division_info_list = leagues.map([](auto& league) {
        auto division = New<SSvDivisionInfo>();
        division->level = league->league_id;
        division->name = league->name;
        return division;
    });
}

FEATURE(.newDay = shelveSeasons)
ANSWERS(TeamInfoCalls)

}  // namespace sandbox
