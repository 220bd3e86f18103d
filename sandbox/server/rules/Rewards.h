#pragma once

#include "api/Prize.h"

namespace sandbox {

class World;
struct Played;

using Prizes = Array<Ref<Palvo::HttpRequest::SSvPrize>>;

// What each match of a competition brings.
struct Terms {
    String name;
    int exp = 0;         // 0 when the players of the club don't play
    int supporters = 0;  // how many usually come to see the match
    Prizes prizes = Prizes(0);
};

// Gives what the match brings to the players and to the purse, and notes it in the result of the match.
void reward(World& world, Played& played, const Terms& terms);
void countSeason(World& world, const Played& played);           // counts the match in the statistics of the league
Prizes wearsToFind(World& world);                               // this week's match brings one of these, if there are any
void trainPlayers(World& world, Played& played, int plainExp);  // gives experience to all who have played in a match

}  // namespace sandbox
