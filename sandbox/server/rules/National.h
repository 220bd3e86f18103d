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

const Palvo::HttpRequest::Common::SSvMatchSpNationalCountryPlayableInfo& playableIn(World& world, int cup, int country);
NationalTeam& nationalTeam(World& world, int country);

void takeNationalPost(World& world, int cup, int country);  // calls up a first squad
void appointNationalManager(World& world, int id);
void leaveNationalPost(World& world);
int nationalEntryAction(World& world);  // the step on the way to the tournament that comes next

// These refuse while he has no post.
NationalTeam& nationalTeam(World& world);
SideSquad& nationalSquad(World& world);
Ref<Career> nationalClub(World& world);  // the squad under its country's name

void awakenNationalTeam(World& world);  // raises the limit of its level, once it is there

Array<int64_t> playersInNationalTeam(World& world);  // of the main club, at home or lent
Ref<Palvo::HttpRequest::MatchSpNational::SSvMatchSpResultNationalExp> gainNationalExp(World& world, const Played& played);

}  // namespace sandbox
