#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvCalendarWeek;
struct SSvMatchTeamMatching;
}  // namespace Palvo::HttpRequest

namespace sandbox {

class Master;
struct Career;

// A league of sixteen clubs, each against each, home and away; one round a week.
void beginSeason(Career& career, const Master& master);

// The matches of the week, that of the own club first; none when the league rests. They name clubs by their places in
// the account's league.
using Round = Array<Ref<Palvo::HttpRequest::SSvMatchTeamMatching>>;
Round roundOf(const Career& career);
Palvo::HttpRequest::SSvCalendarWeek& weekOf(const Career& career);  // the current one
int resultOf(int scored, int lost);                                 // as a club sees it
void settle(Palvo::HttpRequest::SSvMatchTeamMatching& match, int homeGoals, int awayGoals);

// Plays those matches that nobody has settled, and goes on to the next week; after the last to a new season.
void nextWeek(Career& career, const Master& master, const Round& round);
void nextWeek(Career& career, const Master& master);

}  // namespace sandbox
