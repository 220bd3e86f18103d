#pragma once

#include "engine/String.h"

#include <array>
#include <vector>

// The staged scenes that directors show between phases of play: who takes part, with which face, hands and cards.

// The players of a scene are those it is about (MN) and those beside them (SB); after a goal also more of the team that
// scored (W) and of the one that didn't (L).
// clang-format off
enum class SCENE_ACTORTYPE_ID : int {
    NONE = -1,
    CAM, UMP, BAL, MN1, MN2, MN3, SB1, SB2, SB3, SB4, GK, W1, W2, W3, W4, L1, L2, L3, L4,
    NUM,
};
// clang-format on

// clang-format off
enum class FACIAL_MOTION : int {
    NONE = -1,
    DEFAULT, IDLE, HAPPY, SAD, ANGRY, PAINFUL, TALKING,
    SPECIAL_1, SPECIAL_2, SPECIAL_3, SPECIAL_4, SPECIAL_5, SPECIAL_6, SPECIAL_7, SPECIAL_8, SPECIAL_9, SPECIAL_10,
    NUM,
};
// clang-format on

enum class HAND_SIDE : int { LEFT_HAND, RIGHT_HAND };
// There are more shapes, 7 to 30, which have no names.
enum class ACTOR_HAND_SHAPE : int { ORIGINAL, FIST, ONE_FINGER, ALOHA, GOOD, PISTOL, THREE_FINGERS_GER };
inline constexpr int kHandShapes = 31;
enum class CARD_TYPE : int { NONE, YERROW, RED };

struct HAND_INFO {
    HAND_SIDE hand_side;
    ACTOR_HAND_SHAPE hand_shape;
    float st_timing;  // seconds since the scene began
};

struct SceneActorInfo {
    bool assign_flag = false;  // whether he takes part
    FACIAL_MOTION actor_face = FACIAL_MOTION::NONE;
    std::vector<HAND_INFO> hand;
};

struct CARD_INFO {
    CARD_TYPE card_type = CARD_TYPE::NONE;
    float visible_timing = 0;  // seconds since the scene began
};

struct ScenePlayPos {
    float x = 0, z = 0, rot = 0;  // metres on the pitch, degrees
};

inline constexpr float kUsualView = 63;  // degrees that a camera sees

struct SceneActorAssign {
    int scene_id = 0;
    String scene_name = "";
    std::array<SceneActorInfo, size_t(SCENE_ACTORTYPE_ID::NUM)> actor_info;
    std::array<CARD_INFO, 2> card;  // the cards that the referee shows, one after the other
    ScenePlayPos scene_play_pos;
    float camera_fov = kUsualView;
    bool use_cam_inerest = false;    // the camera looks at a point that its clip moves
    bool use_scalex_as_fov = false;  // the x scale in the camera's clip is the angle of view

    SceneActorInfo& actor(SCENE_ACTORTYPE_ID role) { return actor_info[size_t(role)]; }
    const SceneActorInfo& actor(SCENE_ACTORTYPE_ID role) const { return actor_info[size_t(role)]; }
};

inline constexpr int kBuiltInScenes = 93, kTrophyScene = 18;

// Who takes part in a built-in scene, and how. These scenes have the ids 1 to 93; any other gives a warning and an empty
// assignment.
SceneActorAssign GetSceneActorAssignFlag(int scene_id);
