#pragma once

#include "common/Record.h"
#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvMatchJoinTeam;
struct SSvMatchTournamentResult;
}  // namespace Palvo::HttpRequest

namespace sandbox {

class World;
struct Career;

// A tournament between users. Its results follow from its seed, and a match is only played when somebody watches it.
// Rounds count from the final, which is 1; matches count from 1; a team is its place in `clubs`.
struct Knockout {
    Array<int> clubs;  // 2, 4, 8 … of them
    int64_t seed = 0;
    int played = 0;  // rounds
    int ownGrade = 0;
    String ownLineUp;

    int rounds() const;
    int teamIn(int round, int match, int side) const;  // -1: not known yet
    int winnerOf(int round, int match) const;          // the same
    int rankOf(int team) const;                        // 1, 2, 4, 8 …: how many were left when it went out, or are now
    int64_t idOf(int round, int match) const { return seed * 1000 + round * 100 + match; }
    Array<int64_t> unseen(const Array<int64_t>& seen) const;  // of the matches that have been played

    Array<Ref<Palvo::HttpRequest::SSvMatchJoinTeam>> teams(World& world) const;
    Array<Ref<Palvo::HttpRequest::SSvMatchTournamentResult>> results(const Array<int64_t>& seen) const;
    Ref<Career> careerOf(World& world, int club) const;  // refuses one that takes no part

    // Answers the menu of a match, and keeps its replay and result for the calls that follow.
    void watch(World& world, int round, int match, int category, const String& title, wire::Record& menu) const;
};

}  // namespace sandbox
