// League matches, and what all competitions share.
#include "api/Match.h"
#include "api/Replay.h"
#include "api/ZIzavMatch.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Energy.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Form.h"
#include "sandbox/server/rules/Rewards.h"
#include "sandbox/server/rules/Schedule.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Showcase.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Sponsors.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Stories.h"
#include "sandbox/server/rules/Tasks.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Town.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;
using namespace Palvo::HttpRequest::ZIzavMatch;

namespace sandbox {

// ---- The league

constexpr int kLeagueTrophy = 0;  // the model that the champions lift
constexpr int kRewardGuide = 534, kResultGuide = 536, kExpGuide = 537;

// The user's match is the first of its round, and his club has place 0 in the league.
static Fixture leagueMatch(World& world, const Round& round) {
    if (round.empty()) refuse("MATCH_LEAGUE_WRONG_SCHEDULE", "今週はリーグ戦がありません。");
    auto& other = *world.career().league[opponentIn(*round[0], 0)];
    Fixture fixture = {.rival = rivalOf(world.master(), other),
        .category = leagueCategory(world),
        .title = currentLeague(world).terms.name,
        .isOwnHome = round[0]->team_idx_h == 0};
    fixture.hasHosts = true;
    fixture.ranks[0] = world.career().league[round[0]->team_idx_h]->standing->rank;
    fixture.ranks[1] = world.career().league[round[0]->team_idx_a]->standing->rank;
    return fixture;
}

static void tellRank(World& world, int place, SSvMatchTeam& team) {
    team.rank = world.career().league[place]->standing->rank;
    team.rank_old = world.career().league[place]->rank_old;
}

template <class Reply>
static void showLeague(World& world, const Round& round, Reply& reply) {
    reply.league_id = world.career().club->league_id;
    reply.join_team_list = joinTeamsOf(world.career(), world.career().league);
    reply.is_gain_first_prize = honourOf(world, leagueCategory(world), reply.league_id).wins > 0;
    reply.matching_list = round;
    reply.team_ranking_list = tableOf(world.career());
    reply.player_ranking_list_goal = bestPlayersOf(world.career(), Goals);
    reply.player_ranking_list_assist = bestPlayersOf(world.career(), Assists);
    reply.player_ranking_list_score = bestPlayersOf(world.career(), Rating);
}

static void answer(World& world, const MatchLeagueMenuRequest& request, MatchLeagueMenuResponse& reply) {
    Round round = roundOf(world.career());
    endStoryBeforeMatch(world);  // if one was told on the way here, the user has read it
    announce(world, leagueMatch(world, round), request, reply);
    showLeague(world, round, reply);
    reply.league_year = world.career().club->year;
    reply.league_sche_idx = world.career().week + 1;
    reply.wear_prize_array = wearsToFind(world);

    // The menu has both teams once for each deck of the user.
    for (auto& team : reply.team_info_h_list) tellRank(world, round[0]->team_idx_h, *team);
    for (auto& team : reply.team_info_a_list) tellRank(world, round[0]->team_idx_a, *team);
}

// The table, the calendar and the players' statistics follow from the replay; then the next week begins.
static void answer(World& world, const MatchLeagueMatchExecRequest& request, MatchLeagueMatchExecResponse& reply) {
    Round round = roundOf(world.career());
    bool isMain = world.mode() == Mode::Main;
    Fixture fixture = leagueMatch(world, round);
    requireAction(world, isMain ? GameDef::SCHEDULE_ACTION_TYPE_LEAGUE_MATCH : GameDef::SCHEDULE_ACTION_TYPE_ZIZAV_LEAGUE_MATCH);
    payForWeek(world);

    Played& played = play(world, fixture, request, reply);
    auto& result = *played.result;
    result.league_sche_idx = world.career().week + 1;  // counts from 1

    // What the match has changed for the club.
    settle(*round[0], played.match);
    countSeason(world, played);
    reward(world, played, currentLeague(world).terms);
    countTasks(world, fixture, played);
    changeForm(world, played);
    bool isAtHome = played.own == 0;
    if (isAtHome) wearOut(world, GameDef::PRIZE_TYPE_TENANT);
    wearOut(world, GameDef::PRIZE_TYPE_EQUIPMENT);

    nextWeek(world.career(), world.master(), round);
    showLeague(world, round, result);
    tellRank(world, round[0]->team_idx_h, *result.team_info_home);
    tellRank(world, round[0]->team_idx_a, *result.team_info_away);

    auto& club = *world.career().club;
    bool isSeasonOver = roundOf(world.career()).empty();
    if (isSeasonOver) {
        result.match_prize->win_prize_list = award(world, fixture.category, club.league_id, club.league_rank);
        result.match_prize->win_prize_list.addAll(settleWithSponsor(world));
    }
    result.win_championship = isSeasonOver && club.league_rank == 1;
    result.is_stop_at_league_ranking_result = isSeasonOver;

    world.did(Deed::PlayedLeagueMatch);
    world.did(Deed::FinishedWeek);
    if (result.match_result == GameDef::MATCH_RESULT_SINGLE_WIN) world.did(Deed::WonLeagueMatch);

    if (!result.win_championship) return;
    world.did(Deed::WonLeague);
    awardTrophy(*played.match.header, played.own, kLeagueTrophy);
}

static void answer(World& world, const MatchLeagueMatchResultRequest&, MatchLeagueMatchResultResponse& reply) {
    reportMatch(world, GameDef::MATCH_CATEGORY_SCHE_LEAGUE, reply);
    if (!world.career().seasons.empty()) return;

    // Each of the first matches has one more lesson.
    reply.guide_prize = guideOf(world, kRewardGuide, "guide_reward");
    if (world.career().week > 1) reply.guide_result = guideOf(world, kResultGuide, "guide_result");
    if (world.career().week > 2) reply.guide_exp = guideOf(world, kExpGuide, "guide_exp");
}

// The menu of the second career also shows what tasks there are against this opponent.
static void answer(World& world, const ZIzavMatchLeagueMenuRequest& request, ZIzavMatchLeagueMenuResponse& reply) {
    answerAs<MatchLeagueMenuRequest>(world, request, reply);
    showTasksAgainst(world, leagueMatch(world, roundOf(world.career())), reply);
}

static void answer(World& world, const ZIzavMatchLeagueMatchResultRequest&, ZIzavMatchLeagueMatchResultResponse& reply) {
    reportMatch(world, leagueCategory(world), reply);
}

// ---- All competitions

// The opponent is a team of an event's stage if the call names one, else this week's: in a cup if there is one, or in the league.
static void answer(World& world, const MatchOpponentTeamInfoRequest& request, MatchOpponentTeamInfoResponse& reply) {
    if (isStageTeam(request.npc_team_id))
        return showSquad(world.master(), *stageTeam(world, request.npc_team_id), kFirstDeck, reply);
    auto rival = dueRival(world);
    showSquad(world.master(), rival ? *rival : *leagueMatch(world, roundOf(world.career())).rival, kFirstDeck, reply);
}

static void answer(World& world, const MatchGetAnimRequest& request, MatchExecResponseBase& reply) {
    bool isKept = world.played && world.played->category == request.category &&
                  world.played->result->match_log_uid == request.match_log_uid;
    if (!isKept) refuse("MATCH_ANIMATION_DATA_NOT_FOUND", "この試合の映像は残っていません。");
    copySameFields(*world.played->replay, reply);
}

static void answer(World& world, const DebugMatchGetAnimRequest& request, MatchExecResponseBase& reply) {
    if (request.log_uid == kDebugLog && world.played) return copySameFields(*world.played->replay, reply);
    int stadium = int(request.log_uid);  // an id that no match has stands for a stadium
    playShowcase(world, stadium, reply);
}

static void answer(World& world, const MatchExecClientTestRequest& request, MatchExecResponseBase& reply) {
    Dbg::DebugMatchExecRequest wish;
    copySameFields(request, wish);

    // The two teams are numbers in this call, and texts in DebugMatchExecRequest.
    wish.htid = Format::number(int64_t(request.htid));
    wish.atid = Format::number(int64_t(request.atid));

    wish.goal_ridx = -1;  // anybody may score
    playDebugMatch(world, wish, HomeTeam::Wished, reply);
}

static void answer(World& world, const TutorialV3MatchLeagueMatchExecRequest&, MatchExecResponseBase& reply) {
    playFirstMatch(world, reply);
}

ANSWERS(MatchCalls, ZIzavMatchCalls)

}  // namespace sandbox
