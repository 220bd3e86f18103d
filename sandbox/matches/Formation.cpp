#include "sandbox/matches/Formation.h"

#include <algorithm>

namespace sandbox::matches {

const Formation::Cell Formation::k442[11] = {
    {10, 19}, {3, 15}, {8, 16}, {12, 16}, {17, 15}, {3, 9}, {8, 10}, {12, 10}, {17, 9}, {8, 3}, {12, 3}};

Formation::Formation(const Cell (&cells)[11]) {
    for (int i = 0; i < 11; ++i) {
        mSide[i] = (cells[i].x - 10) / 10.f;
        mDepth[i] = std::clamp((16 - cells[i].z) / 13.f, 0.f, 1.f);
    }

    // Whoever has nobody before him goes furthest out, on the wings to the touch line. Those behind him stay further inside.
    constexpr float kAtTheLine = 20, kInside = 12;
    for (int i = 0; i < 11; ++i) {
        mWidth[i] = kAtTheLine;
        for (int j = 0; j < 11; ++j)
            if (mDepth[j] > mDepth[i] && std::abs(mSide[j] - mSide[i]) < .3f) mWidth[i] = kInside;
    }
}

// Just before his line; while the ball is far away he comes out a little.
Vec3 Formation::keeper(Vec3 ball) const { return {ball.x * .1f, 0, -25.4f + (ball.z + 26.5f) * .07f}; }

Vec3 Formation::attack(int slot, Vec3 ball) const {
    if (slot == 0) return keeper(ball);
    float back = std::clamp(.55f * ball.z - 10, -21.f, 3.f);
    float depth = mDepth[slot] * (2.4f - 1.4f * mDepth[slot]);  // the midfield joins the attack
    return {std::clamp(mSide[slot] * mWidth[slot] + ball.x * .15f, -15.6f, 15.6f), 0, std::min(back + depth * 23, 24.f)};
}

Vec3 Formation::defend(int slot, Vec3 ball) const {
    if (slot == 0) return keeper(ball);
    float back = std::clamp(.5f * ball.z - 13, -22.f, -2.f);
    return {std::clamp(mSide[slot] * 11 + ball.x * .35f, -15.f, 15.f), 0, back + mDepth[slot] * 17};
}

// The central defenders go up for it, the outer ones stay behind.
Vec3 Formation::attackCorner(int slot) const {
    if (slot == 0) return {0, 0, -20};
    if (mDepth[slot] < .2f) return {mSide[slot] * 8, 0, mSide[slot] * mSide[slot] > .3f ? 2.f : 22.f};
    return {mSide[slot] * 6, 0, 18 + mDepth[slot] * 5};
}

// One striker waits for the ball to be cleared, even if both play a row deeper than usual.
Vec3 Formation::defendCorner(int slot) const {
    if (slot == 0) return {0, 0, -25.8f};
    if (mDepth[slot] > .9f && mSide[slot] > 0) return {2, 0, -4};
    return {mSide[slot] * 5, 0, -24 + mDepth[slot] * 6};
}

}  // namespace sandbox::matches
