#pragma once

#include "api/MasterIds.h"

// Which tactics have the better of which.
namespace Palvo::HttpRequest {

// Each beats the next, and the last the first. A balanced team neither gains nor loses.
inline constexpr int kTacticsCycle[] = {
    TacticsDef::CENTER_ATTACK, TacticsDef::SIDE_ATTACK, TacticsDef::POSESSION, TacticsDef::COUNTER};

constexpr bool BeatsTactics(int own, int other) {
    for (int i = 0; i < 4; ++i)
        if (kTacticsCycle[i] == own) return kTacticsCycle[(i + 1) % 4] == other;
    return false;
}

}  // namespace Palvo::HttpRequest
