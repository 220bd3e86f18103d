#pragma once

#include "engine/Geometry.h"

// The pitch of every match, in metres from the centre spot, and the forces on its ball, per frame of 1/30 second.
namespace Pitch {

inline constexpr float PALVO_PITCH_Z = 26.5f;      // goal lines
inline constexpr float PALVO_PITCH_X = 16.5f;      // touch lines
inline constexpr float PALVO_PENALTY_AREA_Z = 18;  // the front line of the area
inline constexpr float PALVO_PENALTY_AREA_X = 10.167f;
inline constexpr float PALVO_PENALTY_SPOT_Z = 20.853f;
inline constexpr float kCircleRadius = 4.6f;  // of the centre circle, and of the arcs before the penalty areas
inline constexpr float PALVO_GOAL_AREA_Z = 23.5f;
inline constexpr float PALVO_GOAL_AREA_X = 4.67f;
inline constexpr float PALVO_GOAL_MOUTH_X = 2.7f;  // posts
inline constexpr float PALVO_GOAL_MOUTH_Y = 2.4f;  // crossbar
inline constexpr float PALVO_GOAL_MOUTH_Z = 1.4f;  // depth of the net
inline constexpr float kPostRadius = .06f;
// The boards, 2.5 m behind the lines.
inline constexpr float kStadiumX = PALVO_PITCH_X + 2.5f;
inline constexpr float kStadiumZ = PALVO_PITCH_Z + 2.5f;

inline constexpr float kBallRadius = 0.15f;
inline constexpr float kGravity = -10.f / (30 * 30);

inline bool isInside(Vec3 point) { return std::abs(point.x) <= PALVO_PITCH_X && std::abs(point.z) <= PALVO_PITCH_Z; }
inline bool isInsideStadium(Vec3 point) { return std::abs(point.x) <= kStadiumX && std::abs(point.z) <= kStadiumZ; }
// Between the posts and the net, seen from above.
inline bool IsPosGoalArea_XZ(Vec3 point) {
    float z = std::abs(point.z);
    return std::abs(point.x) <= PALVO_GOAL_MOUTH_X && z >= PALVO_PITCH_Z && z <= PALVO_PITCH_Z + PALVO_GOAL_MOUTH_Z;
}

// The ball lies against a post or the bar.
inline bool touchesGoalFrame(Vec3 ball) {
    constexpr float kTolerance = .02f;
    constexpr float kNear = kBallRadius + kPostRadius + kTolerance;
    float x = std::abs(ball.x) - PALVO_GOAL_MOUTH_X;
    float y = ball.y - PALVO_GOAL_MOUTH_Y;
    float z = std::abs(ball.z) - PALVO_PITCH_Z;
    bool touchesBar = x <= 0 && std::hypot(y, z) <= kNear;
    bool touchesPost = y <= 0 && std::hypot(x, z) <= kNear;
    return touchesBar || touchesPost;
}

}  // namespace Pitch
