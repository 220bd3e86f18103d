#pragma once

namespace sandbox {

class Master;
struct Account;

// A league of sixteen clubs, each against each, home and away; one round a week.
void beginSeason(Account& account, const Master& master);

// Plays the matches of the week, that of the own club too, and goes on to the next one; after the last to a new season.
void nextWeek(Account& account, const Master& master);

}  // namespace sandbox
