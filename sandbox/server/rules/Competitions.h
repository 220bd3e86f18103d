#pragma once

#include "api/SavedSeason.h"
#include "sandbox/server/rules/Rewards.h"

// What each competition is called, who takes part and what it pays; a competition goes by the category of its first stage. When it
// is played, and how, stands in `kPlans` of Schedule.cpp. The numbers are master data: sandbox/master/matches.rows.
namespace sandbox {

class World;

struct Competition {
    Terms terms;                         // what each of its matches brings
    int grade = 0;                       // the average of its teams
    Prizes firstWin;                     // what the first win pays in addition
    Prizes firstPass;                    // what it pays once to get out of the first groups
    std::function<Prizes(int)> prizeAt;  // what a placing pays
};
Competition competitionOf(World& world, int category, int id);  // refuses when there is none

// The career's league, as a competition.
int leagueCategory(World& world);
Competition currentLeague(World& world);

// All who could take part in a competition beside the own team. When there are too many, the first ones do.
Array<Ref<LeagueClub>> rivalsIn(World& world, int category, int id);
Ref<LeagueClub> ownTeam(World& world, int category);

// What the career has achieved in a competition so far. For national teams, the id is that of the country.
Honour& honourOf(World& world, int category, int id);
// Gives what a placing pays, and what the first win pays in addition. Returns all of it.
Prizes award(World& world, int category, int id, int placing);

}  // namespace sandbox
