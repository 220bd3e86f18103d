#pragma once

// What the abilities of players are worth, and whom they reach.
namespace Palvo::HttpRequest {

// What an ability adds to its player's score.
int AbilityScore(int rank, int playerLevel);
// The lane of the pitch in which somebody with this position plays, as the lane_type of abilities: the goalkeeper is in none.
int LaneOf(int posDetailId);

}  // namespace Palvo::HttpRequest
