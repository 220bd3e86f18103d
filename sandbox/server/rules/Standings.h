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

enum Statistic : int { Matches, Rating, Goals, Assists };  // in the order of the lists in SSvPlayerStats
void countMatch(Array<int> sums, int rating);              // adds a match to such a list: the caller's, which `sums` shares
// His numbers and his yellow cards belong to one season. A ban that is still due stays.
void forgetSeason(Palvo::HttpRequest::SSvPlayerDetail& player);

const Palvo::HttpRequest::Common::SSvMatchLeagueBase& leagueOf(const Career& career, const Master& master);
// Once earned, a league stays open. It can also tell how that was some seasons ago.
bool isOpen(const Career& career, const Palvo::HttpRequest::Common::SSvMatchLeagueBase& league, int seasonsAgo = 0);
Array<Ref<Palvo::HttpRequest::SSvLeagueTeamRanking>> tableOf(const Career& career);
Array<Ref<Palvo::HttpRequest::SSvLeagueTeamRanking>> tableOf(const Array<Ref<LeagueClub>>& teams);
Array<Ref<Palvo::HttpRequest::SSvMatchJoinTeam>> joinTeamsOf(const Career& career, const Array<Ref<LeagueClub>>& teams);
Array<Ref<Palvo::HttpRequest::SSvJoinNpcTeam>> joinNpcTeamsOf(const Array<Ref<LeagueClub>>& rivals);
// The squad, who is in a storage, and who has left since last season: the records of a season tell of all who have played in it.
Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>> everybodyOf(const Career& career);
Array<Ref<Palvo::HttpRequest::SSvLeaguePlayerRanking>> bestPlayersOf(const Career& career, Statistic what);
Ref<Palvo::HttpRequest::SSvTeamInfoLeagueResult> leagueResultOf(const Career& career);
Array<Ref<Palvo::HttpRequest::SSvTeamInfoStatsPlayer>> statisticsOf(
    const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& players);
// Of the whole squad, those who have played this season first.
Array<Ref<Palvo::HttpRequest::SSvTeamInfoStatsPlayer>> statisticsOf(const Career& career);
// The season that ends, with the club as it is now.
Ref<Palvo::HttpRequest::TeamInfo::TeamInfoHistoryDetailResponse> recordOf(const Career& career, const Master& master);

}  // namespace sandbox
