#include "api/Match.h"

#include "api/MasterMatch.h"
#include "api/MasterTown.h"

#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Begin.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Rewards.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Showcase.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Town.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;

namespace sandbox {

// ---- The league

static Fixture leagueMatch(World& world, const Round& round) {
    if (round.empty()) refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今週はリーグ戦がありません。");
    auto& other = *world->league[round[0]->team_idx_h + round[0]->team_idx_a];
    auto rival = newRival(world.master(), other.standing->team_name, other.standing->emblem_country_id, other.grade);
    rival->club->league_rank = other.standing->rank;
    return {rival, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, leagueOf(*world, world.master()).name, round[0]->team_idx_h == 0};
}

static void tellRank(World& world, int place, SSvMatchTeam& team) {
    team.rank = world->league[place]->standing->rank;
    team.rank_old = world->league[place]->rank_old;
}

template <class Reply>
static void showLeague(World& world, const Round& round, Reply& reply) {
    reply.league_id = world->club->league_id;
    reply.join_team_list = joinTeamsOf(*world);
    reply.matching_list = round;
    reply.team_ranking_list = tableOf(*world);
    reply.player_ranking_list_goal = bestPlayersOf(*world, Goals);
    reply.player_ranking_list_assist = bestPlayersOf(*world, Assists);
    reply.player_ranking_list_score = bestPlayersOf(*world, Rating);
}

static void answer(World& world, const MatchLeagueMenuRequest&, MatchLeagueMenuResponse& reply) {
    Round round = roundOf(*world);
    announce(world, leagueMatch(world, round), reply);
    showLeague(world, round, reply);
    reply.league_year = world->club->year;
    reply.league_sche_idx = world->week;
    for (auto& team : reply.team_info_h_list) tellRank(world, round[0]->team_idx_h, *team);
    for (auto& team : reply.team_info_a_list) tellRank(world, round[0]->team_idx_a, *team);
}

// The table, the calendar and the players' statistics follow from the replay; then the next week begins.
static void answer(World& world, const MatchLeagueMatchExecRequest& request, MatchLeagueMatchExecResponse& reply) {
    Round round = roundOf(*world);
    Played& played = play(world, leagueMatch(world, round), request.idx, reply);
    auto& result = *played.result;
    result.league_sche_idx = world->week;
    settle(*round[0], played.match.goals[0], played.match.goals[1]);
    countSeason(world, played);
    rewardLeague(world, played);
    if (played.own == 0) wearOut(world, GameDef::PRIZE_TYPE_TENANT);
    wearOut(world, GameDef::PRIZE_TYPE_EQUIPMENT);
    nextWeek(*world, world.master(), round);
    showLeague(world, round, result);
    tellRank(world, round[0]->team_idx_h, *result.team_info_home);
    tellRank(world, round[0]->team_idx_a, *result.team_info_away);
    result.win_championship = roundOf(*world).empty() && world->club->league_rank == 1;
}

static void answer(World& world, const MatchLeagueMatchResultRequest&, MatchLeagueMatchResultResponse& reply) {
    report(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, reply);
}

// A league is entered before its first match, with a sponsor who pays once a season.
static void answer(World& world, const MatchLeagueEntryRequest& request, MatchLeagueEntryResponse& reply) {
    String contract = Format::text("sponsor {0}", world->club->year);
    auto* sponsor = world.master().c4->Sponser.find([&](auto& row) { return row->sponser_id == request.sponser_id; });
    auto* league = world.master().c4->MatchLeague.find([&](auto& row) { return row->league_id == request.league_id; });
    if (!sponsor || !league) refuse("DATA_NOT_EXIST", "このスポンサーとは契約できません。");
    if (world->week > 0 || world->claimed.contains(contract))
        refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今季のリーグにはすでに参加しています。");
    world->claimed.add(contract);
    world->club->league_id = request.league_id;
    beginSeason(*world, world.master());
    world->resource->coin += (*sponsor)->coin;
    reply.resource = world.resource();
    reply.drama_play_phase_list = world->drama_play_phases;
}

// ---- All competitions

static void answer(World&, const MatchCoachingSetRequest& request, MatchCoachingSetResponse& reply) {
    reply.coaching_id = request.id;
    reply.effect_result_list = Array<Ref<SSvCoachingEffectResult>>(0);
}

static void answer(World& world, const MatchOpponentTeamInfoRequest&, MatchOpponentTeamInfoResponse& reply) {
    showSquad(*leagueMatch(world, roundOf(*world)).rival, 1, reply);
}

static void answer(World& world, const MatchGetAnimRequest& request, MatchExecResponseBase& reply) {
    bool isKept = world.played && world.played->category == request.category &&
                  world.played->result->match_log_uid == request.match_log_uid;
    if (!isKept) refuse("MATCH_ANIMATION_DATA_NOT_FOUND", "この試合の映像は残っていません。");
    copySameFields(*world.played->replay, reply);
}

static void answer(World& world, const DebugMatchGetAnimRequest& request, MatchExecResponseBase& reply) {
    playShowcase(world, int(request.log_uid), reply);
}

// ---- Cups that a game which goes on by itself may enter

static void answer(World& world, const MatchCupListForAutoSettingRequest&, MatchCupListForAutoSettingResponse& reply) {
    reply.cup_info_list = leagueOf(*world, world.master()).cup_id_list.map([](int id) {
        auto cup = New<SSvCupInfo>();
        cup->cup_id = id;
        return cup;
    });
}

ANSWERS(Match)

}  // namespace sandbox
