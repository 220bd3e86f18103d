#pragma once

// What an ability adds to its player's score.
namespace Palvo::HttpRequest {

int AbilityScore(int rank, int playerLevel);

}  // namespace Palvo::HttpRequest
