#include "sandbox/matches/Formation.h"

#include "matchcore/Pitch.h"

#include <algorithm>

namespace sandbox::matches {

const Formation::Cell Formation::k442[11] = {
    {10, 19}, {3, 15}, {8, 16}, {12, 16}, {17, 15}, {3, 9}, {8, 10}, {12, 10}, {17, 9}, {8, 3}, {12, 3}};

Formation::Formation(const Cell (&cells)[11]) {
    constexpr int kMiddle = 10;                        // the column in the middle of the board
    constexpr int kLastLineRow = 16, kStrikerRow = 3;  // where these usually stand
    for (int i = 0; i < 11; ++i) {
        mSide[i] = float(cells[i].x - kMiddle) / kMiddle;
        mDepth[i] = std::clamp(float(kLastLineRow - cells[i].z) / (kLastLineRow - kStrikerRow), 0.f, 1.f);
    }

    // The foremost man of each lane goes furthest out: on the wings to the touch line. Those behind him stay further inside.
    constexpr float kSameLane = .3f;                   // of half the pitch's width, between two men
    constexpr float kOfForemost = 20, kOfOthers = 12;  // metres from the middle, for somebody whose place is right at the side
    for (int i = 0; i < 11; ++i) {
        mWidth[i] = kOfForemost;
        for (int j = 0; j < 11; ++j)
            if (mDepth[j] > mDepth[i] && std::abs(mSide[j] - mSide[i]) < kSameLane) mWidth[i] = kOfOthers;
    }
}

// Just before his line; while the ball is far away he comes out a little.
Vec3 Formation::keeper(Vec3 ball) const {
    constexpr float kBeforeLine = -25.4f;
    constexpr float kOwnGoalLine = -Pitch::PALVO_PITCH_Z;
    float ballFromLine = ball.z - kOwnGoalLine;
    return {ball.x * .1f, 0, kBeforeLine + ballFromLine * .07f};
}

// The whole team follows the ball, up and down the pitch, and a little to its side.
Vec3 Formation::attack(int slot, Vec3 ball) const {
    if (slot == 0) return keeper(ball);
    constexpr float kLength = 23;                                 // metres from the last line to the strikers
    constexpr float kNearTouch = 15.6f;                           // nobody goes nearer to the touch line
    constexpr float kNearGoalLine = 24;                           // nor to the other team's goal line
    float lastLine = std::clamp(.55f * ball.z - 10, -21.f, 3.f);  // 10 metres behind the centre spot while the ball is there
    float depth = mDepth[slot] * (2.4f - 1.4f * mDepth[slot]);    // the midfield joins the attack: .5 becomes .85, and 1 stays 1
    float x = std::clamp(mSide[slot] * mWidth[slot] + ball.x * .15f, -kNearTouch, kNearTouch);
    float z = std::min(lastLine + depth * kLength, kNearGoalLine);
    return {x, 0, z};
}

// As in attack, but further back, and closer together.
Vec3 Formation::defend(int slot, Vec3 ball) const {
    if (slot == 0) return keeper(ball);
    constexpr float kLength = 17, kHalfWidth = 11, kNearTouch = 15;
    float lastLine = std::clamp(.5f * ball.z - 13, -22.f, -2.f);
    float x = std::clamp(mSide[slot] * kHalfWidth + ball.x * .35f, -kNearTouch, kNearTouch);
    return {x, 0, lastLine + mDepth[slot] * kLength};
}

// The central defenders go up for the corner, the outer ones stay behind.
Vec3 Formation::attackCorner(int slot) const {
    if (slot == 0) return {0, 0, -20};
    bool isDefender = mDepth[slot] < .2f;
    bool isOuter = std::abs(mSide[slot]) > .55f;
    if (isDefender) return {mSide[slot] * 8, 0, isOuter ? 2.f : 22.f};
    return {mSide[slot] * 6, 0, 18 + mDepth[slot] * 5};
}

// The striker on the right waits for the ball to be cleared.
Vec3 Formation::defendCorner(int slot) const {
    if (slot == 0) return {0, 0, -25.8f};
    bool isStriker = mDepth[slot] > .9f;  // also when he plays a row deeper than usual
    if (isStriker && mSide[slot] > 0) return {2, 0, -4};
    return {mSide[slot] * 5, 0, -24 + mDepth[slot] * 6};
}

}  // namespace sandbox::matches
