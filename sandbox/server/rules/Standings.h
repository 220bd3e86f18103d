#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvJoinNpcTeam;
struct SSvLeaguePlayerRanking;
struct SSvLeagueTeamRanking;
struct SSvMatchJoinTeam;
struct SSvPlayerDetail;
struct SSvTeamInfoLeagueResult;
struct SSvTeamInfoStatsPlayer;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvMatchLeagueBase;
}
namespace Palvo::HttpRequest::TeamInfo {
struct TeamInfoHistoryDetailResponse;
}

// What replies show of the account's league.
namespace sandbox {

class Master;
struct Career;
struct LeagueClub;

// In the order of the lists in SSvPlayerStats. Matches, goals and assists are sums, and the rating is the average times 10, rounded.
// RatingRest is for countMatch(): what the sum of all ratings has beyond Rating * Matches. The client doesn't read it.
enum Statistic : int { Matches, Rating, Goals, Assists, RatingRest };
// Adds a match to such a list. The caller's own list changes, since a copied Array shares its values.
void countMatch(Array<int> statistics, int rating);
// Takes the season's numbers and yellow cards from a player. A ban that is still due stays.
void forgetSeason(Palvo::HttpRequest::SSvPlayerDetail& player);

const Palvo::HttpRequest::Common::SSvMatchLeagueBase& leagueOf(const Career& career, const Master& master);
// Whether the club may play in this league, or might have some seasons ago. Once earned, a league stays open.
bool isOpen(const Career& career, const Palvo::HttpRequest::Common::SSvMatchLeagueBase& league, int seasonsAgo = 0);
Array<Ref<Palvo::HttpRequest::SSvLeagueTeamRanking>> tableOf(const Career& career);
Array<Ref<Palvo::HttpRequest::SSvLeagueTeamRanking>> tableOf(const Array<Ref<LeagueClub>>& teams);
// The clubs that take part, as replies about a match list them: with colours and table, or only with crest and grade.
Array<Ref<Palvo::HttpRequest::SSvMatchJoinTeam>> joinTeamsOf(const Career& career, const Array<Ref<LeagueClub>>& teams);
Array<Ref<Palvo::HttpRequest::SSvJoinNpcTeam>> joinNpcTeamsOf(const Array<Ref<LeagueClub>>& rivals);
// playersOf(), and who has left since last season: the records of a season tell of all who have played in it.
Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>> everybodyOf(const Career& career);
Array<Ref<Palvo::HttpRequest::SSvLeaguePlayerRanking>> bestPlayersOf(const Career& career, Statistic what);
Ref<Palvo::HttpRequest::SSvTeamInfoLeagueResult> leagueResultOf(const Career& career);
Array<Ref<Palvo::HttpRequest::SSvTeamInfoStatsPlayer>> statisticsOf(
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& players);
// The whole squad, and whoever else has played this season. At the top are those who have played.
Array<Ref<Palvo::HttpRequest::SSvTeamInfoStatsPlayer>> statisticsOf(const Career& career);
// The season that ends, with the club as it is now.
Ref<Palvo::HttpRequest::TeamInfo::TeamInfoHistoryDetailResponse> recordOf(const Career& career, const Master& master);

}  // namespace sandbox
