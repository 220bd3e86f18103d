#include "evaluation/Abilities.h"

#include "evaluation/Rounding.h"

#include <iterator>

namespace Palvo::HttpRequest {

int AbilityScore(int rank, int playerLevel) {
    constexpr int kScores[] = {0, 0, 0, 0, 0, 25, 50, 75, 100};  // by rank, for a player of the highest level
    constexpr int kHighestLevel = 50;
    constexpr int kRevision = 5;  // levels that everybody is given, so that an ability also counts at the lowest ones
    if (rank < 0 || rank >= int(std::size(kScores))) return 0;
    return Ceil(float(kScores[rank]) * (float(playerLevel + kRevision) / (kHighestLevel + kRevision)));
}

}  // namespace Palvo::HttpRequest
