#pragma once

#include "api/Career.h"
#include "api/Club.h"
#include "api/MatchTeam.h"
#include "api/SavedSeason.h"

namespace Palvo::HttpRequest::MatchSpClub {
struct SSvMatchSpClubCupInfo;
}

// The weeks after the league: which competitions lie in them, what is due, and how a team gets from stage to stage.
// Before each call the club's calendar and its next action are brought up to date.
namespace sandbox {

class World;
struct DeckChoice;

void requireAction(World& world, int action);  // refuses when something else is due
void passWeek(World& world);
void passQuietWeeks(World& world);  // goes on until something is due: a winter without plans is one step

void enterCompetition(World& world, int category, int id);  // enters the first stage; refuses outside its week
Array<Ref<Palvo::HttpRequest::SSvJoinNpcTeam>> entrantsOf(World& world, int category, int id);  // without the own team
Ref<Palvo::HttpRequest::MatchSpClub::SSvMatchSpClubCupInfo> clubCupInfo(World& world, int id);
Array<Ref<Palvo::HttpRequest::SSvTeamInfoCupResult>> cupResultsOf(World& world);  // those of this year

// The own team's match of this week in a competition. All three refuse while the team has none: when its week is free, or before
// it has entered.
Ref<Career> dueRival(World& world);  // none in a week without a competition
void announceCupStage(World& world, int category, const DeckChoice& choice, wire::Record& menu);
void playCupStage(World& world, int category, const DeckChoice& choice, wire::Record& reply);

}  // namespace sandbox
