#pragma once

#include "api/SavedSeason.h"
#include "sandbox/server/rules/Rewards.h"

// What each competition is called, who takes part and what it pays. One goes by the category of its first stage.
namespace sandbox {

class World;

struct Competition {
    Terms terms;
    int grade = 0;                       // of its teams, on average
    Prizes firstWin, firstPass;          // once only
    std::function<Prizes(int)> prizeAt;  // for a placing
};
Competition competitionOf(World& world, int category, int id);  // refuses when there is none

// The career's league, as a competition.
int leagueCategory(World& world);
Competition currentLeague(World& world);

// All who could be in it beside the own team, those who come first first.
Array<Ref<LeagueClub>> rivalsIn(World& world, int category, int id);
Ref<LeagueClub> ownTeam(World& world, int category);

Honour& honourOf(World& world, int category, int id);  // of national teams, the id is the country
// Gives what a placing pays, and what comes with the first win, and tells what that was.
Prizes award(World& world, int category, int id, int placing);

}  // namespace sandbox
