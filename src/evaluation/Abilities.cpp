#include "evaluation/Abilities.h"

#include "evaluation/Rounding.h"

#include <iterator>

namespace Palvo::HttpRequest {

int AbilityScore(int rank, int playerLevel) {
    constexpr int kRevision = 5, kHighestLevel = 50, kScores[] = {0, 0, 0, 0, 0, 25, 50, 75, 100};
    if (rank < 0 || rank >= int(std::size(kScores))) return 0;
    return Ceil(float(kScores[rank]) * (float(playerLevel + kRevision) / (kHighestLevel + kRevision)));
}

}  // namespace Palvo::HttpRequest
