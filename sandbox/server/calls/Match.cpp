// League matches, and what all competitions share.
#include "api/Match.h"
#include "api/Replay.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Rewards.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Showcase.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Town.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;

namespace sandbox {

// ---- The league

constexpr int kLeagueTrophy = 0;

static Fixture leagueMatch(World& world, const Round& round) {
    if (round.empty()) refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今週はリーグ戦がありません。");
    auto& other = *world.career().league[round[0]->team_idx_h + round[0]->team_idx_a];
    auto rival = newRival(world.master(), other.standing->team_name, other.standing->emblem_country_id, other.grade);
    rival->club->league_rank = other.standing->rank;
    return {rival, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, leagueOf(world.career(), world.master()).name, round[0]->team_idx_h == 0};
}

static void tellRank(World& world, int place, SSvMatchTeam& team) {
    team.rank = world.career().league[place]->standing->rank;
    team.rank_old = world.career().league[place]->rank_old;
}

template <class Reply>
static void showLeague(World& world, const Round& round, Reply& reply) {
    reply.league_id = world.career().club->league_id;
    reply.join_team_list = joinTeamsOf(world.career());
    reply.matching_list = round;
    reply.team_ranking_list = tableOf(world.career());
    reply.player_ranking_list_goal = bestPlayersOf(world.career(), Goals);
    reply.player_ranking_list_assist = bestPlayersOf(world.career(), Assists);
    reply.player_ranking_list_score = bestPlayersOf(world.career(), Rating);
}

static void answer(World& world, const MatchLeagueMenuRequest&, MatchLeagueMenuResponse& reply) {
    Round round = roundOf(world.career());
    announce(world, leagueMatch(world, round), reply);
    showLeague(world, round, reply);
    reply.league_year = world.career().club->year;
    reply.league_sche_idx = world.career().week + 1;
    for (auto& team : reply.team_info_h_list) tellRank(world, round[0]->team_idx_h, *team);
    for (auto& team : reply.team_info_a_list) tellRank(world, round[0]->team_idx_a, *team);
}

// The table, the calendar and the players' statistics follow from the replay; then the next week begins.
static void answer(World& world, const MatchLeagueMatchExecRequest& request, MatchLeagueMatchExecResponse& reply) {
    Round round = roundOf(world.career());
    Played& played = play(world, leagueMatch(world, round), request.idx, reply);
    auto& result = *played.result;
    result.league_sche_idx = world.career().week + 1;
    settle(*round[0], played.match.goals[0], played.match.goals[1]);
    countSeason(world, played);
    rewardLeague(world, played);
    if (played.own == 0) wearOut(world, GameDef::PRIZE_TYPE_TENANT);
    wearOut(world, GameDef::PRIZE_TYPE_EQUIPMENT);
    nextWeek(world.career(), world.master(), round);
    showLeague(world, round, result);
    tellRank(world, round[0]->team_idx_h, *result.team_info_home);
    tellRank(world, round[0]->team_idx_a, *result.team_info_away);
    result.win_championship = roundOf(world.career()).empty() && world.career().club->league_rank == 1;
    world.did(Deed::PlayedLeagueMatch);
    world.did(Deed::FinishedWeek);
    if (result.match_result == GameDef::MATCH_RESULT_SINGLE_WIN) world.did(Deed::WonLeagueMatch);
    if (!result.win_championship) return;
    world.did(Deed::WonLeague);
    awardTrophy(*played.match.header, played.own, kLeagueTrophy);
}

static void answer(World& world, const MatchLeagueMatchResultRequest&, MatchLeagueMatchResultResponse& reply) {
    report(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, reply);
}

// A league is entered before its first match, with a sponsor who pays once a season.
static void answer(World& world, const MatchLeagueEntryRequest& request, MatchLeagueEntryResponse& reply) {
    Career& career = world.career();
    if (career.week > 0 || career.sponsor_year == career.club->year)
        refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今季のリーグにはすでに参加しています。");
    career.sponsor_year = career.club->year;
    career.club->league_id = world.master().league(request.league_id).league_id;
    beginSeason(world.career(), world.master());
    world.career().resource->coin += world.master().sponsor(request.sponser_id).coin;
    reply.resource = world.resource();
    reply.drama_play_phase_list = world.career().drama_play_phases;
}

// ---- All competitions

static void answer(World& world, const MatchOpponentTeamInfoRequest& request, MatchOpponentTeamInfoResponse& reply) {
    if (isStageTeam(request.npc_team_id)) return showSquad(*stageTeam(world, request.npc_team_id), 1, reply);
    showSquad(*leagueMatch(world, roundOf(world.career())).rival, 1, reply);
}

static void answer(World& world, const MatchGetAnimRequest& request, MatchExecResponseBase& reply) {
    bool isKept = world.played && world.played->category == request.category &&
                  world.played->result->match_log_uid == request.match_log_uid;
    if (!isKept) refuse("MATCH_ANIMATION_DATA_NOT_FOUND", "この試合の映像は残っていません。");
    copySameFields(*world.played->replay, reply);
}

static void answer(World& world, const DebugMatchGetAnimRequest& request, MatchExecResponseBase& reply) {
    if (request.log_uid == kDebugLog && world.played) copySameFields(*world.played->replay, reply);
    else playShowcase(world, int(request.log_uid), reply);
}

static void answer(World& world, const TutorialV3MatchLeagueMatchExecRequest&, MatchExecResponseBase& reply) {
    playFirstMatch(world, reply);
}

// ---- Cups that a game which goes on by itself may enter

static void answer(World& world, const MatchCupListForAutoSettingRequest&, MatchCupListForAutoSettingResponse& reply) {
    reply.cup_info_list = leagueOf(world.career(), world.master()).cup_id_list.map([](int id) {
        auto cup = New<SSvCupInfo>();
        cup->cup_id = id;
        return cup;
    });
}

ANSWERS(MatchCalls)

}  // namespace sandbox
