#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest::Common {
struct SSvMatchLeagueBase;
}

// The leagues of the main career: which clubs are in each, and how they go up and down with the tables of a season. The own club
// isn't among them: it plays in whichever league its owner enters.
namespace sandbox {

class Master;
struct Career;
struct LeagueClub;

// The ids of each league's clubs, from the lowest league, and in a league from the strongest club. The last list has clubs abroad
// that wait for a place in the highest.
using Leagues = Array<Array<int>>;

Leagues leaguesOf(const Career& career, const Master& master);           // in this season
Leagues leaguesAfterSeason(const Career& career, const Master& master);  // to be called when all rounds are over
// The clubs of a table in the order of their strength next season: the good ones stay good, with some surprises.
Array<int> afterSummer(const Array<int>& clubs, uint64_t seed);
Array<Ref<LeagueClub>> entrantsOf(const Master& master, const Array<int>& clubs, int grade);  // as good as this grade on average
Array<Ref<LeagueClub>> rivalsInLeague(const Career& career, const Master& master, int league, int grade);

// The leagues of the master data, each with the clubs that the own club will meet there if it enters next.
Array<Ref<Palvo::HttpRequest::Common::SSvMatchLeagueBase>> leaguesToEnter(const Career& career, const Master& master);

}  // namespace sandbox
