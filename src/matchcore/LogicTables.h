#pragma once

#include "engine/Geometry.h"
#include "engine/String.h"
#include "matchcore/Codes.h"

#include <array>
#include <vector>

// The authored football moves: which scene shows a playset's result, where its actors start and end, how kicks fly.
// Content: the core only reads it.

inline namespace MatchTestData {  // despite its name, real matches are played with it

inline constexpr int kActorTypes = int(PLAYSET_ACTORTYPE_ID::NUM);
inline constexpr int kBallRole = int(PLAYSET_ACTORTYPE_ID::BAL);
inline constexpr int kPlaysetResults = int(PLAYSET_RESULT_ID::NUM);

enum class MTC_KICK_FUNCTION : int { INVALID = -1, HIGH_BALL, GROUNDER, TWO_BOUND, MANY_BOUND };

struct KickTypeData {
    MTC_KICK_FUNCTION function = MTC_KICK_FUNCTION::INVALID;
    int bound_rate = 0;  // for a kick that bounces on: after how much of its time it first touches the ground, in percent
    int curve_prob = 0;  // how many kicks of this type bend, in percent
    int acc_x = 0, acc_y = 0, acc_z = 0;                       // mm per frame squared; x sideways, z along the kick
    int speed_min = 0, speed_mid = 0, speed_max = 0;           // m/s at the three distances
    int speed_limit_min = 0;                                   // m/s; no kick is slower
    int distance_min = 0, distance_mid = 0, distance_max = 0;  // m
};

struct PlaysetSceneData {
    int file = PLAYSET_SCENE_FILE_ID_NUM;  // none
    bool flip = false;                     // the scene is played mirrored
    PLAYSET_RESULT_STATUS_ID resultStatus = PLAYSET_RESULT_STATUS_ID::INVALID;
    bool ball = false;               // the ball takes part
    int actor1HP = 0, actor2HP = 0;  // the stamina that it costs them; not used here
};

struct PlaysetData {
    int resultJudge = -1;  // how its result is decided; not used here
    PLAYSET_ACTORTYPE_ID actor1 = PLAYSET_ACTORTYPE_ID::INVALID;
    PLAYSET_PLAYTYPE_ID play1 = PLAYSET_PLAYTYPE_ID::INVALID;
    PLAYSET_ACTORTYPE_ID actor2 = PLAYSET_ACTORTYPE_ID::INVALID;
    PLAYSET_PLAYTYPE_ID play2 = PLAYSET_PLAYTYPE_ID::INVALID;
    std::array<PlaysetSceneData, kPlaysetResults> sceneData;  // by result
};

struct PlaysetActorData {
    PLAYSET_ACTORPOSE_ID beginPose = PLAYSET_ACTORPOSE_ID::INVALID, endPose = PLAYSET_ACTORPOSE_ID::INVALID;
};

struct SceneInfoData {
    String stem;  // how the names of its motion clips begin: "pass_inside"
    PlaysetActorData actorData1, actorData2;
};

}  // namespace MatchTestData

// When and where one role takes part in a scene, in frames and metres from the scene's origin.
struct PlaysetActorMotInfo {
    int startFrame = -1, endFrame = -1;
    Vec3 startPos, endPos;
    float startAngleY = 0, endAngleY = 0;
};

struct PlaysetSceneMotInfo {
    PlaysetActorMotInfo ballMotInfo, actorMotInfo1, actorMotInfo2;
};

struct MatchLogicTables {
    std::vector<KickTypeData> kickTypes;            // by MTC_KICK_TYPE
    std::vector<PlaysetData> playsets;              // by playset id
    std::vector<SceneInfoData> sceneInfos;          // by scene file
    std::vector<PlaysetSceneMotInfo> sceneMotions;  // by scene file
};
