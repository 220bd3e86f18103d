// What the developer screens ask.
#include "api/Dbg.h"
#include "api/SecondMode.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Showcase.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Dbg;

namespace sandbox {

// The one who is asked for, or with 0 the first, between his neighbours.
template <class List, class Test, class Reply>
static void showAround(const List& list, int id, Test isWanted, Reply& reply) {
    // A pointer into the list, or null when nothing matches; its distance from begin() is the
    // index used below.
    auto* found = list.find(isWanted);
    if (!found && id != 0) refuse("ILLEGAL_ARGUMENT", "このIDのデータはありません。");
    int at = found ? int(found - list.begin()) : 0;
    int count = list.size();
    reply.view = list[at];
    // Both neighbours wrap round, so the list must not be empty. With three entries and at = 0,
    // prev is (0 + 3 - 1) % 3 = 2 and next is 1. Without adding count, the first entry would give
    // -1.
    reply.prev = list[(at + count - 1) % count];
    reply.next = list[(at + 1) % count];
}

// Nobody need be logged in: these are the players of a grown club.
static void answer(World& world, const DbgModelViewPlayerRequest& request, DbgModelViewPlayerResponse& reply) {
    // The request's player_id is compared with d_id. The career is built from master data and the
    // time, not taken from the world's own.
    showAround(
        grownCareer(world.master(), world.now())->players, request.player_id,
        [&](auto& player) { return player->d_id == request.player_id; }, reply);
}

static void answer(World& world, const DbgModelViewHeadcoachRequest& request, DbgModelViewHeadcoachResponse& reply) {
    // The list holds bare ids, so view, prev and next become ids here, not whole records.
    auto coaches = world.master().c2->Headcoach.map([](auto& row) { return row->headcoach_id; });
    showAround(
        coaches, request.hc_id, [&](int id) { return id == request.hc_id; }, reply);
}

static void answer(World& world, const DbgModelViewUniformRequest& request, DbgModelViewUniformResponse& reply) {
    constexpr const char* kNoName = "";
    constexpr int kAnyGrade = 1;  // the kit doesn't depend on it
    reply.uniform = newRival(world.master(), kNoName, request.npc_team_id, kAnyGrade)->uniform;
    // Away, the two shirt colours change places and the rest of the kit stays as it is.
    if (request.is_away) std::swap(reply.uniform->shirt_color_1, reply.uniform->shirt_color_2);
}

static void answer(World&, const DbgModelViewZIzavAgentRequest& request, DbgModelViewZIzavAgentResponse& reply) {
    constexpr const char* kNames[] = {"ロベルト・マッシ", "北条 玲", "エレナ・フォンテーヌ"};
    Array<Ref<SSvZMAgentInfo>> agents(0);
    for (int i = 0; i < int(std::size(kNames)); ++i) {
        auto agent = New<SSvZMAgentInfo>();
        // One number serves for all five ids. They start at 1, since showAround() takes 0 as a
        // wish for the first. The agents get rarities 3, 4 and 5.
        agent->agent_id = agent->face_id = agent->hair_id = agent->hair_color_id = agent->skin_color_id = i + 1;
        agent->name = kNames[i];
        agent->rarity = 3 + i;
        agents.add(agent);
    }
    showAround(
        agents, request.agent_id, [&](auto& agent) { return agent->agent_id == request.agent_id; }, reply);
}

static void answer(World& world, const DbgSkitPlayViewRequest& request, DbgSkitPlayViewResponse& reply) {
    auto names = skitNames();
    // Ids count from 1, the names from 0. Here 0 is refused, unlike in showAround().
    if (request.id < 1 || request.id > names.size()) refuse("DATA_NOT_EXIST", "この物語はありません。");
    reply.title = names[request.id - 1];
    reply.skit = skit(world, reply.title);
}

// Plays a match, and keeps it until the client asks for its replay. Returns the id that the client then names.
static int64_t keepDebugMatch(World& world, const wire::Record& request, HomeTeam home) {
    // Two types of request come here as a plain record. A field that the given one lacks keeps its
    // default in wish.
    DebugMatchExecRequest wish;
    copySameFields(request, wish);
    // Replaces the match that was kept before, so only the latest can be replayed; that is why one
    // fixed id is enough.
    world.played = New<Played>();
    constexpr int kNoCompetition = -1;  // a competition would report this match as its own
    world.played->category = kNoCompetition;
    // Has to exist before playDebugMatch(), which writes into it.
    world.played->replay = New<Match::MatchExecResponseBase>();
    playDebugMatch(world, wish, home, *world.played->replay);
    return kDebugLog;
}

static void answer(World& world, const DebugMatchExecRequest& request, DebugMatchExecResponse& reply) {
    reply.log_uniq_id = keepDebugMatch(world, request, HomeTeam::Wished);
}

// Differs from the call above only in the home team.
static void answer(World& world, const DebugMatchUserDataExecRequest& request, DebugMatchUserDataExecResponse& reply) {
    reply.log_uniq_id = keepDebugMatch(world, request, HomeTeam::Own);
}

ANSWERS(DbgCalls)

}  // namespace sandbox
