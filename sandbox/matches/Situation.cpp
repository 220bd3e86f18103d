/*
 * Answers who still plays and where a team's lines are, skipping men who were sent off. Depths are
 * compared as a team sees them and returned as pitch coordinates.
 */
#include "sandbox/matches/Situation.h"

#include <algorithm>

namespace sandbox::matches {

int Situation::sentOff(int team) const { return int(std::ranges::count(mGone[team], true)); }

// On a tie the lowest slot wins; if nobody qualifies, the result is an empty Who.
Who Situation::nearest(int team, Vec3 to, Who except) const {
    Who best;
    for (int slot = 0; slot < 11; ++slot) {
        Who who{team, slot};
        if (plays(who) && who != except && (!best || distance(who, to) < distance(best, to))) best = who;
    }
    return best;
}

std::vector<Who> Situation::fromTheFront(int team) const {
    std::vector<Who> order;
    for (int slot = 10; slot > 0; --slot)  // of men in the same row, the one with the highest slot stays the first
        if (plays({team, slot})) order.push_back({team, slot});
    auto depth = [&](Who who) { return formation(team).depth(who.slot); };
    // Must be stable, or the slot order from the loop is lost within a row.
    std::stable_sort(order.begin(), order.end(), [&](Who a, Who b) { return depth(a) > depth(b); });
    return order;
}

float Situation::backLine(int team) const {
    float last = INFINITY, lastButOne = INFINITY;  // metres beyond the halfway line; below 0 in their own half
    for (int slot = 0; slot < 11; ++slot) {
        if (!plays({team, slot})) continue;
        float z = placeOf({team, slot}).z * ahead(team);
        if (z < last) {
            lastButOne = last;
            last = z;
        } else if (z < lastButOne) {
            lastButOne = z;
        }
    }
    // Attacking towards -z with men at 25, 12 and 10, it keeps -25 and -12, and returns 12.
    return lastButOne * ahead(team);
}

float Situation::offsideLine(int attacking) const {
    float side = ahead(attacking);
    return std::max({backLine(1 - attacking) * side, mBall.z * side, 0.f}) * side;
}

}  // namespace sandbox::matches
