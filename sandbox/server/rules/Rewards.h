#pragma once

namespace sandbox {

class World;
struct Played;

// What our players and our purse have of a league match; the result tells it.
void countSeason(World& world, const Played& played);
void rewardLeague(World& world, Played& played);
void trainPlayers(World& world, Played& played, int plainExp);  // of any match: experience for all who played

}  // namespace sandbox
