#pragma once

#include "api/Career.h"
#include "api/MasterMatch.h"
#include "api/MatchSpNational.h"
#include "api/SavedSeason.h"

// The national team that the user leads for one tournament. Each country's team keeps its level for the next time.
namespace sandbox {

class World;
struct Played;
using NationalTeam = Palvo::HttpRequest::MatchSpNational::SSvMatchSpNationalCountry;

// Refuses a country that can't be led in this cup.
const Palvo::HttpRequest::Common::SSvMatchSpNationalCountryPlayableInfo& playableIn(World& world, int cup, int country);
NationalTeam& nationalTeam(World& world, int country);

void takeNationalPost(World& world, int cup, int country);  // also calls up a first squad
void appointNationalManager(World& world, int id);
void leaveNationalPost(World& world);
int nationalEntryAction(World& world);  // what the user has to do next to enter, a SCHEDULE_ACTION_TYPE

// These refuse while the user leads no national team.
NationalTeam& nationalTeam(World& world);
SideSquad& nationalSquad(World& world);
Ref<Career> nationalClub(World& world);  // the squad, as a club with the name of its country

void awakenNationalTeam(World& world);  // raises the highest level that the team can reach, once it is there

Array<int64_t> playersInNationalTeam(World& world);  // players of the main club, at home or lent
Ref<Palvo::HttpRequest::MatchSpNational::SSvMatchSpResultNationalExp> gainNationalExp(World& world, const Played& played);

}  // namespace sandbox
