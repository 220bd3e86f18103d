#pragma once

#include "api/MasterIds.h"

#include <span>

// Which tactics and formations have the better of which.
namespace Palvo::HttpRequest {

// Each beats the next, and the last the first. A balanced team neither gains nor loses.
inline constexpr int kTacticsCycle[] = {
    TacticsDef::CENTER_ATTACK, TacticsDef::SIDE_ATTACK, TacticsDef::POSESSION, TacticsDef::COUNTER};
inline constexpr int kBacksCycle[] = {4, 3, 5};  // by how many stand at the back

constexpr bool Beats(std::span<const int> cycle, int own, int other) {
    for (size_t i = 0; i < cycle.size(); ++i)
        if (cycle[i] == own) return cycle[(i + 1) % cycle.size()] == other;
    return false;
}
constexpr bool BeatsTactics(int own, int other) { return Beats(kTacticsCycle, own, other); }

}  // namespace Palvo::HttpRequest
