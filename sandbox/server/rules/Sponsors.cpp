#include "sandbox/server/rules/Sponsors.h"

#include "api/SavedSponsor.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"

namespace sandbox {
namespace {

int awayWins(const Career& career) {
    int wins = 0;
    for (int round = 0; round < roundsOf(career); ++round) {
        auto& week = weekOf(career, round);
        wins += !week.is_own_home && week.result == GameDef::MATCH_RESULT_SINGLE_WIN;
    }
    return wins;
}

bool isInTopSix(const Career& career) { return career.club->league_rank <= 6; }
bool winsAway(const Career& career) { return awayWins(career) >= 5; }
bool scoresThirty(const Career& career) { return career.league[0]->standing->goal_score >= 30; }

// The master data has their words and prizes.
constexpr struct Mission {
    int sponsor;
    bool (*isDone)(const Career&);
} kMissions[] = {{1, isInTopSix}, {2, winsAway}, {3, scoresThirty}, {4, isInTopSix}, {5, winsAway}, {6, scoresThirty}};

}  // namespace

Array<int> sponsorsOf(World& world) {
    int coin = world.mode() == Mode::Main ? GameDef::PRIZE_TYPE_COIN : GameDef::PRIZE_TYPE_ZIZAV_COIN;
    auto own = world.master().c4->Sponser.where([coin](auto& sponsor) { return sponsor->prize_type == coin; });
    return own.map([](auto& sponsor) { return sponsor->sponser_id; });
}

void signSponsor(World& world, int sponsor) {
    if (!sponsorsOf(world).contains(sponsor)) refuse("DATA_NOT_EXIST", "この大会には参加できません。");
    Career& career = world.career();
    career.sponsor_year = career.club->year;
    career.resource->coin += world.master().sponsor(sponsor).coin;
    career.uniform->sponser_id = sponsor;
}

Prizes settleWithSponsor(World& world) {
    Career& career = world.career();
    auto* mission = std::ranges::find(kMissions, career.uniform->sponser_id, &Mission::sponsor);
    if (mission == std::end(kMissions) || !mission->isDone(career)) return Prizes(0);
    world.ofCareer<SavedSponsor>().pleased_year = career.club->year;
    Prizes prizes = {world.master().sponsor(mission->sponsor).mission_prize};
    world.give(prizes);
    return prizes;
}

bool wasSponsorPleased(World& world, int year) { return world.ofCareer<SavedSponsor>().pleased_year == year; }

}  // namespace sandbox
