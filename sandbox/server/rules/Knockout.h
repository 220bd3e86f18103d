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
    Array<int> clubs;  // 2, 4, 8 or more of them
    int64_t seed = 0;
    int played = 0;    // how many rounds have been played
    int ownGrade = 0;  // of the user's team
    String ownLineUp;  // the name under which keepLineUp() has stored his team

    int rounds() const;
    int teamIn(int round, int match, int side) const;  // -1 when it is not known yet
    int winnerOf(int round, int match) const;          // -1 when it is not known yet
    int rankOf(int team) const;  // how many teams were left when it went out, or are left now: 1, 2, 4, 8 …
    int64_t idOf(int round, int match) const { return seed * 1000 + round * 100 + match; }
    Array<int64_t> unseen(const Array<int64_t>& seen) const;  // the matches that were played and are not among those seen

    Array<Ref<Palvo::HttpRequest::SSvMatchJoinTeam>> teams(World& world) const;
    Array<Ref<Palvo::HttpRequest::SSvMatchTournamentResult>> results(const Array<int64_t>& seen) const;
    Ref<Career> careerOf(World& world, int club) const;  // refuses a club that takes no part

    // Plays a match for a user who watches it. `menu` is the reply that presents both teams; the calls that follow get the replay
    // and the result.
    void watch(World& world, int round, int match, int category, const String& title, wire::Record& menu) const;
};

}  // namespace sandbox
