#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvLeaguePlayerRanking;
struct SSvLeagueTeamRanking;
struct SSvMatchJoinTeam;
}

// What replies show of the account's league.
namespace sandbox {

struct Account;

enum Statistic : int { Matches, Rating, Goals, Assists };   // as the lists of SSvPlayerStats have them

Array<Ref<Palvo::HttpRequest::SSvLeagueTeamRanking>> tableOf(const Account& account);
Array<Ref<Palvo::HttpRequest::SSvMatchJoinTeam>> joinTeamsOf(const Account& account);   // by their places in the league
Array<Ref<Palvo::HttpRequest::SSvLeaguePlayerRanking>> bestPlayersOf(const Account& account, Statistic what);

}  // namespace sandbox
