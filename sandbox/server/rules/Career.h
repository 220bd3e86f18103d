#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvNoticeDialog;
}

// How accounts, careers and rivals begin.
namespace sandbox {

class Master;
struct Account;
struct Career;

void beginAccount(Account& account, const Master& master, double now);
Ref<Palvo::HttpRequest::SSvNoticeDialog> scoutNotice(const Master& master, int year);  // presents a player who can be drawn
Ref<Career> newCareer(const Master& master, double now);  // as it is before the first match; always the same
// A career some weeks into its second season, with something of everything.
Ref<Career> grownCareer(const Master& master, double now);
Ref<Career> newSecondCareer(const Master& master, double now);  // as it is before the first match

// Another club to play against. An emblem always brings the same players; they are as good as the grade wants them.
Ref<Career> newRival(const Master& master, const String& name, int emblem, int grade);
bool haveSamePlayers(int emblem, int other);  // there are fewer squads than emblems
constexpr int kScorers = 3;                   // how many of each club the tables of scorers know
Array<String> scorersOf(int emblem);          // their names, the best first; all of them always play
int colorOf(int emblem);                      // the club's colour, as a number of ColorDef
int colorOfNation(int country);

}  // namespace sandbox
