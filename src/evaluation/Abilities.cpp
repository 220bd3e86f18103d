#include "evaluation/Abilities.h"

#include "api/GameDef.h"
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

int LaneOf(int posDetailId) {
    constexpr int kNone = GameDef::PLAYER_ABILITY_LANE_TYPE_NONE, kCenter = GameDef::PLAYER_ABILITY_LANE_TYPE_CENTER;
    constexpr int kLeft = GameDef::PLAYER_ABILITY_LANE_TYPE_LEFT, kRight = GameDef::PLAYER_ABILITY_LANE_TYPE_RIGHT;
    // GK, LSB, RSB, CB, DMF, LMF, RMF, OMF, LWG, RWG, CF
    constexpr int kLanes[] = {kNone, kLeft, kRight, kCenter, kCenter, kLeft, kRight, kCenter, kLeft, kRight, kCenter};
    return posDetailId >= 1 && posDetailId <= int(std::size(kLanes)) ? kLanes[posDetailId - 1] : kNone;
}

}  // namespace Palvo::HttpRequest
