#pragma once

#include "matchcore/History.h"

// One result of a playset: its scene, who takes part in it and when.
struct PlaysetSceneInfo {
    int file = PLAYSET_SCENE_FILE_ID_NUM;  // the scene file's number
    bool flip = false;                     // whether left and right are exchanged
    PLAYSET_RESULT_STATUS_ID resultStatus = PLAYSET_RESULT_STATUS_ID::INVALID;
    std::array<bool, kActorTypes> assignActorFlag{};
    std::array<PlaysetActorData, kActorTypes> actorInfo;         // the first and the last pose of each role
    std::array<PlaysetActorMotInfo, kActorTypes> actorMotInfo;   // when and where each of them begins and ends
    std::array<PLAYSET_PLAYTYPE_ID, kActorTypes> actorPlayType;  // what each of them does
};

namespace MPlayset {

PlaysetSceneInfo getPlaysetSceneInfo(int playset, PLAYSET_RESULT_ID result);
// The number of the scene file: 0 for a result without one, PLAYSET_SCENE_FILE_ID_NUM for a playset that doesn't exist.
int getPlaysetDataID(int playset, PLAYSET_RESULT_ID result);
String getMotionName(int sceneFile, PLAYSET_ACTORTYPE_ID role);  // the name of the clip for a role

}  // namespace MPlayset

String GetPlaysetSceneFileIdString(int sceneFile);                  // how the names of its clips begin
const char* GetActorRoleAdditiveString(PLAYSET_ACTORTYPE_ID role);  // how the name of the clip for a role ends
