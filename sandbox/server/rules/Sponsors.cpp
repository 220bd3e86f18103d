#include "sandbox/server/rules/Sponsors.h"

#include "api/SavedSponsor.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"

namespace sandbox {
namespace {

constexpr int kLocal = 3;  // sponsors who are there from the first league on
constexpr int kNoId = 0;   // money has none

int awayWins(const Career& career) {
    int wins = 0;
    for (int round = 0; round < roundsOf(career); ++round) {
        auto& week = weekOf(career, round);
        wins += !week.is_own_home && week.result == GameDef::MATCH_RESULT_SINGLE_WIN;
    }
    return wins;
}

// What the sponsors ask for. Words and prizes are master data. The second career's three ask for the same as the first three.
constexpr struct Mission {
    int sponsor;
    bool (*isDone)(const Career&);
} kMissions[] = {
    {1, [](const Career& career) { return career.club->league_rank <= 6; }},
    {2, [](const Career& career) { return awayWins(career) >= 5; }},
    {3, [](const Career& career) { return career.league[0]->standing->goal_score >= 30; }},
    {4, [](const Career& career) { return career.club->league_rank <= 3; }},
    {5, [](const Career& career) { return awayWins(career) >= 8; }},
    {6, [](const Career& career) { return career.club->league_rank == 1; }},
};

}  // namespace

Array<int> sponsorsIn(const Master& master, int league) {
    auto ids = master.c4->Sponser.map([](auto& sponsor) { return sponsor->sponser_id; });
    int last = kLocal + league - 1;  // each higher league brings one more
    return ids.where([last](int id) { return id <= last; });
}

void signSponsor(World& world, int sponsor) {
    Career& career = world.career();
    career.sponsor_year = career.club->year;
    world.give(*prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, world.master().sponsor(sponsor).coin));
    career.uniform->sponser_id = sponsor;
}

Prizes settleWithSponsor(World& world) {
    Career& career = world.career();
    int sponsor = career.uniform->sponser_id;
    int asksLike = sponsor % kSecondCareerSponsors;  // the second career's sponsor 11 asks for the same as 1
    auto* mission = std::ranges::find(kMissions, asksLike, &Mission::sponsor);
    if (mission == std::end(kMissions) || !mission->isDone(career)) return Prizes(0);

    world.ofCareer<SavedSponsor>().pleased_year = career.club->year;
    Prizes prizes = {world.master().sponsor(sponsor).mission_prize};
    world.give(prizes);
    return prizes;
}

bool wasSponsorPleased(World& world, int year) { return world.ofCareer<SavedSponsor>().pleased_year == year; }

}  // namespace sandbox
