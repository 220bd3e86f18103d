#pragma once

#include "api/Prize.h"

namespace sandbox {

class World;
struct Played;

using Prizes = Array<Ref<Palvo::HttpRequest::SSvPrize>>;

// What each match of a competition brings.
struct Terms {
    String name;
    int exp = 0;  // 0 when the players of the club don't play
    int supporters = 0;
    Prizes prizes = Prizes(0);
};

// What a match brings to the players and to the purse. The result of the match tells it.
void countSeason(World& world, const Played& played);  // counts the match in the statistics of the league
void reward(World& world, Played& played, const Terms& terms);
Prizes wearsToFind(World& world);                               // this week's match brings one of these, if there are any
void trainPlayers(World& world, Played& played, int plainExp);  // gives experience to all who have played in a match

}  // namespace sandbox
