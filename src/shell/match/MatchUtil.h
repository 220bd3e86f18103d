#pragma once

#include "engine/Array.h"
#include "engine/Geometry.h"
#include "model/SceneMode.h"

namespace Palvo {
class MatchResultModel;
class MatchTopModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvLeagueTeamRanking;
struct SSvMatchTeam;
struct SSvMultiLeagueTeamRanking;
namespace Common {
struct SSvLeagueUnlock;
}
}  // namespace Palvo::HttpRequest

// What a match is called, and its result, whatever the competition.
namespace Palvo::Scenes::Shared::MatchUtil {

struct MatchPlace {
    Match::SceneMode mode = Match::SceneMode::Normal;
    MatchTop::GameEvent event = MatchTop::GameEvent::League;
    int leagueId = 0, leagueScheduleIdx = 0;       // the league and its day
    int cupId = 0, cupRoundIdx = 0, matchIdx = 0;  // the cup, its round, counted back from the final, and the match in that
};
String GetMatchName(const MatchPlace& match);      // "Kitahama Cup, semi-final 1"; "" without a row for it
String GetMatchOnlyName(const MatchPlace& match);  // "Kitahama Cup"
// For the models of a match, which also know the names of events and of matches between people.
String GetMatchName(const MatchTopModel& match);
String GetMatchName(const MatchResultModel& match);

// ---- How it ended

String GetLeagueRank(int rank);      // "3rd"; 0 is not yet known
String GetLeagueResult(int result);  // a rank, too, but once the season is over: "Champions"
enum class Competition { Cup, SpNational, SpClub, ZizavCrowns, ZizavZevaza };
String GetCupResult(Competition competition, int result);  // 1 for the champions, 2 for the runners-up, and so on

// ---- Leagues

String GetZizavDivName(int division);  // a division of the second career, from 1, the lowest, to 3
Color GetZizavDivColor(int division);
String GetLeagueUnlockText(const Array<Ref<HttpRequest::Common::SSvLeagueUnlock>>& conditions);  // a line for each condition
using Ranking = Array<Ref<HttpRequest::SSvLeagueTeamRanking>>;
// The user's own row, or that of a computer's team.
Ref<HttpRequest::SSvLeagueTeamRanking> GetLeagueTeamRanking(const Ranking& rows, bool isOwn, int npcTeamId);
Ref<HttpRequest::SSvLeagueTeamRanking> GetLeagueTeamRanking(
    const Array<Ref<HttpRequest::SSvMultiLeagueTeamRanking>>& leagues, bool isOwn, int npcTeamId);
// The user's own team, or none.
Ref<HttpRequest::SSvMatchTeam> GetMyTeam(const Ref<HttpRequest::SSvMatchTeam>& home, const Ref<HttpRequest::SSvMatchTeam>& away);

}  // namespace Palvo::Scenes::Shared::MatchUtil
