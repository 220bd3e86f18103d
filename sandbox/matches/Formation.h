#pragma once

#include "engine/Geometry.h"

namespace sandbox::matches {

// Where a team's eleven stand, in metres as the team sees the pitch: it attacks towards +z.
class Formation {
public:
    struct Cell {
        int x, z;  // as on the tactics board, which has 21 columns; row 19 is at the own goal
    };
    Formation() : Formation(k442) {}
    explicit Formation(const Cell (&cells)[11]);

    // Where the man of a place goes while his team has the ball, while it hasn't, and for a corner.
    Vec3 attack(int slot, Vec3 ball) const;
    Vec3 defend(int slot, Vec3 ball) const;
    Vec3 attackCorner(int slot) const;
    Vec3 defendCorner(int slot) const;
    float depth(int slot) const { return mDepth[slot]; }  // from 0 for the last line to 1 for the strikers

    static const Cell k442[11];

private:
    Vec3 keeper(Vec3 ball) const;
    float mSide[11];  // from -1 at the left to 1 at the right
    float mDepth[11];
    float mWidth[11];  // how far from the middle he would stand in an attack with an mSide of 1, in metres
};

}  // namespace sandbox::matches
