#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvCalendarWeek;
struct SSvLeagueTeamRanking;
struct SSvMatchTeamMatching;
namespace Common {
struct SSvClubTeamBase;
}
}  // namespace Palvo::HttpRequest

// The league: each against each, home and away, one round a week. What follows it in the year is in Schedule.h.
namespace sandbox {

class Master;
struct Career;
struct LeagueClub;
namespace matches {
class Dice;
struct Match;
}  // namespace matches

constexpr int kLeagueClubs = 16, kSeasonWeeks = 48;  // those of the main career
constexpr int kWeeksOfALevel = 8;                    // after so many weeks, a club gains a level
constexpr int kDerbyMatch = 15;                      // the league match, counted from 1, against the neighbours

Ref<LeagueClub> entrantOf(const Palvo::HttpRequest::Common::SSvClubTeamBase& club, int grade);
Ref<LeagueClub> ownEntrant(const Career& career);
Ref<Career> rivalOf(const Master& master, const LeagueClub& entrant);  // the entrant with players and a deck, to play against

// `category` is that of the league's matches, a MATCH_CATEGORY of GameDef.
void beginSeason(Career& career, const Array<Ref<LeagueClub>>& rivals, int category, int weeks);
void beginSeason(Career& career, const Master& master);  // with opponents as good as the club, until its owner enters a league
void closeSeason(Career& career, const Master& master);  // adds the season to the club's history, and begins the next year
int roundsOf(const Career& career);
int weeksOf(const Career& career);

// The matches of the week, that of the own club first; none when the league rests. They name clubs by their places in
// the career's league.
using Round = Array<Ref<Palvo::HttpRequest::SSvMatchTeamMatching>>;
Round roundOf(const Career& career);
// The other team of a match, by its place. The own club has the first place in its league, which is 0.
int opponentIn(const Palvo::HttpRequest::SSvMatchTeamMatching& match, int team);
int resultOf(int scored, int lost);  // for the club that has scored `scored` goals
// Writes down how the match was played.
void settle(Palvo::HttpRequest::SSvMatchTeamMatching& match, const matches::Match& played);
enum class Ground { OfHosts, Neutral };
// Settles a match by chance unless it has been played, and counts it for both teams.
void playUnseen(const Array<Ref<LeagueClub>>& teams, Palvo::HttpRequest::SSvMatchTeamMatching& match, matches::Dice& dice,
    Ground ground = Ground::OfHosts);
void rank(const Array<Ref<LeagueClub>>& teams);

Palvo::HttpRequest::SSvCalendarWeek& weekOf(const Career& career);  // the current one
Palvo::HttpRequest::SSvCalendarWeek& weekOf(const Career& career, int week);
void showOpponent(Palvo::HttpRequest::SSvCalendarWeek& week, const Palvo::HttpRequest::SSvLeagueTeamRanking& other, bool isHome);
void showResult(Palvo::HttpRequest::SSvCalendarWeek& week, const Palvo::HttpRequest::SSvMatchTeamMatching& match, bool isHome);

// Plays those matches that nobody has settled, and goes on to the next week; after the last to a new season.
void nextWeek(Career& career, const Master& master, const Round& round);
void nextWeek(Career& career, const Master& master);

}  // namespace sandbox
