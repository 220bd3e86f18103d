#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvLeaguePlayerRanking;
struct SSvLeagueTeamRanking;
struct SSvMatchJoinTeam;
}
namespace Palvo::HttpRequest::Common {
struct SSvMatchLeagueBase;
}

// What replies show of the account's league.
namespace sandbox {

class Master;
struct Account;

enum Statistic : int { Matches, Rating, Goals, Assists };   // as the lists of SSvPlayerStats have them

const Palvo::HttpRequest::Common::SSvMatchLeagueBase& leagueOf(const Account& account, const Master& master);
Array<Ref<Palvo::HttpRequest::SSvLeagueTeamRanking>> tableOf(const Account& account);
Array<Ref<Palvo::HttpRequest::SSvMatchJoinTeam>> joinTeamsOf(const Account& account);   // by their places in the league
Array<Ref<Palvo::HttpRequest::SSvLeaguePlayerRanking>> bestPlayersOf(const Account& account, Statistic what);

}  // namespace sandbox
