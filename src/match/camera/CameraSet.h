// The 31 cameras of a stadium: where each stands, how it moves and how long it stays live.
#pragma once

class MatchCameraBase;
class Node;

// clang-format off
enum class CAMERA_TYPE : int {
    INVALID = -1, FULL, CORNER_LF1, CORNER_RF1, CORNER_LF2, CORNER_RF2, SIDE_L, SIDE_R, PENALTY_1, PENALTY_2, CENTER_L, CENTER_R,
    SPIDER_1, SPIDER_2, CRANE_1, CRANE_2, CONSTANT_TOP, CONSTANT_LONG, CONSTANT_MID, CONSTANT_SPIDER, PL_TRACKER, KICK_OFF, REPLAY,
    GK, CK, FK, PK_INPLAY, PK_BATTLE, THROW_IN, REPLAY_OFFSIDE, CK_L, CK_R, MAX
};
// clang-format on

MatchCameraBase* MakeMatchCamera(CAMERA_TYPE type, Node& parent);  // made with its rig, and switched off
int GetCameraDuration(CAMERA_TYPE type);                           // in steps of the match
