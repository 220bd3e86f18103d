#include "sandbox/matches/Match.h"

#include "api/MatchTeam.h"
#include "common/RecordBinary.h"
#include "engine/engine.h"
#include "matchcore/Check.h"
#include "tests/matchcore/Simulated.h"

#include <gtest/gtest.h>

using namespace sandbox::matches;
using namespace Palvo::HttpRequest;

static Side teamOf(float strength) {
    Side side = sideOf(1);
    for (Strength& player : side.players) player.attack = player.defence = player.technique = strength;
    return side;
}

TEST(Matches, lookLikeRealOnesBetweenEqualTeams) {
    Side home = teamOf(50), away = teamOf(50);
    SSvMatchResultTeamStats sum;
    int drawn = 0, homePossession = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        Match match = play(home, away, Kind::League, seed);
        for (auto& stats : match.stats) {
            sum.goal += stats->goal;
            sum.shoot += stats->shoot;
            sum.shoot_on_goal += stats->shoot_on_goal;
            sum.ck += stats->ck;
            sum.foul += stats->foul;
            sum.offside += stats->offside;
            sum.yellow += stats->yellow;
            sum.red += stats->red;
            sum.pass_success += stats->pass_success;
        }
        drawn += match.goals[0] == match.goals[1];
        homePossession += match.stats[0]->posession;
    }
    auto between = [](const char* what, double sum, double low, double high) {
        EXPECT_GE(sum / 200, low) << what;
        EXPECT_LE(sum / 200, high) << what;
    };
    between("goals", sum.goal, 1, 1.8);
    between("shots", sum.shoot, 8, 15);
    between("shots on goal", sum.shoot_on_goal, 3, 6);
    between("corners", sum.ck, 3, 7);
    between("fouls", sum.foul, 7, 15);
    between("offsides", sum.offside, 1, 3.5);
    between("yellow cards", sum.yellow, 1, 2.5);
    between("red cards", sum.red, .01, .2);
    between("passes that arrive", sum.pass_success, 70, 90);
    between("drawn", drawn * 2, .15, .4);
    between("possession", homePossession * 2, 45, 55);
}

TEST(Matches, areMostlyWonByTheBetterTeam) {
    Side home = teamOf(50), away = teamOf(60);
    int won = 0, lost = 0;
    for (int seed = 1; seed <= 100; ++seed) {
        Match match = play(home, away, Kind::League, seed);
        won += match.goals[1] > match.goals[0];
        lost += match.goals[1] < match.goals[0];
    }
    EXPECT_GT(won, 55);
    EXPECT_GT(lost, 2);
}

// Cup matches, with everything that a replay may hold.
TEST(Matches, makeReplaysWithoutAFault) {
    Side home = teamOf(50), away = teamOf(50);
    home.players[9].skill = 7;
    home.plans = {{.style = 12, .minute = 60}};
    home.effects = {{.code = 0, .id = 5}, {.code = 40, .id = 6, .player = 3}};
    auto header = New<SMpMatchHeader>();
    header->team_home = home.info;
    header->team_away = away.info;
    HistoryDataLoader::SetLogicTables(logicTables());
    int highlights = 0, plans = 0, skills = 0;
    for (int seed = 1; seed <= 60; ++seed) {
        Match match = play(home, away, Kind::Cup, seed, {3, 4});
        ASSERT_EQ(CheckReplay(header.get(), match.work.get(), CheckFor::Making), nullptr) << "seed " << seed;
        EXPECT_NE(match.goals[0] + match.shootOut[0], match.goals[1] + match.shootOut[1]);
        int scored = int(match.history.where([](auto& event) { return event->type == 1; }).size());
        EXPECT_EQ(scored, match.goals[0] + match.goals[1]);
        EXPECT_EQ(match.work->digest.size(), scored);
        EXPECT_GE(match.work->f_combo.size(), 2);
        EXPECT_EQ(match.work->interval.last()->team_info[1]->score, match.goals[1]);
        highlights += match.work->zevori.size();
        for (auto& plan : match.work->plan) plans += plan->style == 12;
        for (auto& step : match.work->history) skills += step->playsetResult->execPSkill == 7;
    }
    EXPECT_GT(highlights, 20);
    EXPECT_EQ(plans, 60);
    EXPECT_GT(skills, 20);
}

TEST(Matches, areTheSameForTheSameSeed) {
    auto bytes = [](uint64_t seed) { return wire::toBinary(*play(teamOf(50), teamOf(50), Kind::League, seed).work); };
    EXPECT_EQ(bytes(5), bytes(5));
    EXPECT_NE(bytes(5), bytes(6));
}
