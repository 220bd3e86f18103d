#include "sandbox/server/rules/Showcase.h"

#include "api/Deck.h"
#include "api/MatchTeam.h"
#include "api/Replay.h"
#include "matchcore/TeamData.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Teams.h"

#include <set>

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

constexpr int kTries = 200, kHighlight = 1003, kRivalEmblem = 2;

matches::Side withEverything(matches::Side side) {
    Array<int> weakensTwo = {0, 1, 3};
    side.plans = {{.style = 2, .minute = 50}};
    side.effects = {{0, 1}, {10, 101, 5}, {12, 103, 3}, {20, 112, 6, weakensTwo}, {30, 131, 9}, {40, 141, 7}, {42, 2},
        {50, 151, 8}, {60, 132, 2}, {70, 3}, {80, 182, 10, weakensTwo}, {90, 171, 4, {}, 2}};
    return side;
}

// How much of what a match can show is in it, and whether that is all.
std::pair<int, bool> varietyOf(const matches::Match& match) {
    std::set<int> restarts;
    for (auto& step : match.work->history)
        if (auto& restart = step->matchContext->restartInfo) restarts.insert(restart->restartID);
    const SSvMatchResultTeamStats &home = *match.stats[0], &away = *match.stats[1];
    const bool wishes[] = {match.shootOut[0] > match.shootOut[1], match.goals[0] > 0, !match.work->zevori.empty(),
        home.offside + away.offside > 0, home.foul + away.foul >= 5, restarts.contains(MTC_RESTART_THROWIN),
        restarts.contains(MTC_RESTART_CORNERKICK), restarts.contains(MTC_RESTART_GOALKICK)};
    int met = int(std::ranges::count(wishes, true));
    return {met + 2 * wishes[0] + 2 * wishes[1], met == int(std::size(wishes))};
}

Ref<SMpMatchGamePlan> keyPlayer(int team, int style, int slot) {
    auto plan = New<SMpMatchGamePlan>();
    plan->team_side = team;
    plan->style = style;
    plan->koutai_in = slot;
    return plan;
}

}  // namespace

void playShowcase(World& world, int stadium, Match::MatchExecResponseBase& replay) {
    auto deck = deckOf(world.career(), world.career().active_deck_idx);
    auto rival = newRival(world.master(), "FC Showcase", kRivalEmblem, deck->team_grade_score);
    matches::Side home = withEverything(sideOf(world.career(), *deck)), away = sideOf(*rival, *rival->decks[0]);
    away.players = home.players;  // so that it may end level
    matches::Match best;
    int most = -1;
    for (uint64_t seed = 1; seed <= kTries; ++seed) {
        matches::Match match = matches::play(home, away, matches::Kind::Showcase, seed, {kHighlight});
        auto [variety, hasAll] = varietyOf(match);
        if (variety > most) best = match;
        most = std::max(most, variety);
        if (hasAll) break;
    }
    while (best.work->zevori.size() > 1) best.work->zevori.removeAt(0);  // the other goals get their replays
    for (int team : {0, 1}) {
        best.work->plan.add(keyPlayer(team, KEYMAN_OF, 9));
        best.work->plan.add(keyPlayer(team, KEYMAN_DF, 2));
    }
    best.header->match_info = best.header->trophy_title = "Showcase Cup";
    best.header->is_trophy_scene = best.goals[0] + best.shootOut[0] > best.goals[1] + best.shootOut[1] ? 1 : 2;
    if (stadium > 0) best.header->stadium_id = stadium;
    replay.viewer_side = 1;
    replay.header = best.header;
    replay.work = best.work;
}

}  // namespace sandbox
