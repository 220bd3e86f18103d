/*
 * Gathers what a scene needs from the tables of HistoryDataLoader. A playset and a result select a
 * scene file, and the file's number then selects the motions, the poses and the stem of the clip
 * names. The playset's entry is required, while missing motions or poses leave their fields at the
 * defaults.
 */
#include "matchcore/Playset.h"

#include "engine/Log.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/Predicates.h"

namespace {

// Reflects left to right: x = 3 with angle 40 becomes x = -3 with angle -40, and z stays.
void mirror(PlaysetActorMotInfo& motion) {
    motion.startPos.x = -motion.startPos.x;
    motion.endPos.x = -motion.endPos.x;
    motion.startAngleY = -motion.startAngleY;
    motion.endAngleY = -motion.endAngleY;
}

// Gives a role its part in the scene.
void cast(PlaysetSceneInfo& info, PLAYSET_ACTORTYPE_ID role, PLAYSET_PLAYTYPE_ID play, const PlaysetActorMotInfo* motion) {
    if (!isValid(role)) return;
    info.assignActorFlag[int(role)] = true;
    info.actorPlayType[int(role)] = play;
    if (!motion) return;
    info.actorMotInfo[int(role)] = *motion;
    // Mirrors the copy in info, so the loader's data keeps its orientation for the next call.
    if (info.flip) mirror(info.actorMotInfo[int(role)]);
}

}  // namespace

PlaysetSceneInfo MPlayset::getPlaysetSceneInfo(int playset, PLAYSET_RESULT_ID result) {
    PlaysetSceneInfo info;
    // The array has no default values, so roles without a part need INVALID written here, before
    // the early return.
    info.actorPlayType.fill(PLAYSET_PLAYTYPE_ID::INVALID);

    auto data = HistoryDataLoader::PlaysetDataTbl(playset);
    if (!data || !isValid(result)) return info;

    const PlaysetSceneData& scene = data->sceneData[int(result)];
    info.file = scene.file;
    // Must be set before the calls of cast(), which read it to decide on mirroring.
    info.flip = scene.flip;
    info.resultStatus = scene.resultStatus;

    auto motions = HistoryDataLoader::PsMotInfo(scene.file);
    if (scene.ball)
        cast(info, PLAYSET_ACTORTYPE_ID::BAL, PLAYSET_PLAYTYPE_ID::INVALID, motions ? &motions->ballMotInfo : nullptr);
    cast(info, data->actor1, data->play1, motions ? &motions->actorMotInfo1 : nullptr);
    cast(info, data->actor2, data->play2, motions ? &motions->actorMotInfo2 : nullptr);

    if (auto poses = HistoryDataLoader::SceneInfoTbl(scene.file)) {
        if (isValid(data->actor1)) info.actorInfo[int(data->actor1)] = poses->actorData1;
        if (isValid(data->actor2)) info.actorInfo[int(data->actor2)] = poses->actorData2;
    }
    return info;
}

int MPlayset::getPlaysetDataID(int playset, PLAYSET_RESULT_ID result) {
    auto data = HistoryDataLoader::PlaysetDataTbl(playset);
    if (!data || !isValid(result)) return PLAYSET_SCENE_FILE_ID_NUM;
    int file = data->sceneData[int(result)].file;
    // The table marks a result without a scene by NUM; it is passed on as 0, so that NUM can mean
    // an unknown playset or result.
    return file == PLAYSET_SCENE_FILE_ID_NUM ? 0 : file;
}

String MPlayset::getMotionName(int sceneFile, PLAYSET_ACTORTYPE_ID role) {
    return GetPlaysetSceneFileIdString(sceneFile) + GetActorRoleAdditiveString(role);
}

String GetPlaysetSceneFileIdString(int sceneFile) {
    if (auto info = HistoryDataLoader::SceneInfoTbl(sceneFile)) return info->stem;
    logError("MatchDef::InitPlaysetSceneFileIdList : undefined id[",
        sceneFile == PLAYSET_SCENE_FILE_ID_NUM ? "NUM" : std::to_string(sceneFile), "]!");
    return "";
}

const char* GetActorRoleAdditiveString(PLAYSET_ACTORTYPE_ID role) {
    constexpr const char* kSuffixes[] = {"_bal", "_blh", "_psr", "_gkp", "_bm1", "_pm1", "_dfs", "_spt"};
    if (isValid(role)) return kSuffixes[int(role)];
    // INVALID and NUM give an empty suffix silently; other values out of range are logged.
    if (role != PLAYSET_ACTORTYPE_ID::INVALID && role != PLAYSET_ACTORTYPE_ID::NUM)
        logError("MatchDef::GetActorRoleString : undefined role[", int(role), "]!");
    return "";
}
