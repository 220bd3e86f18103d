#pragma once

#include "engine/Array.h"
#include "matchcore/History.h"

namespace engine {
class Motion;
}
namespace Palvo::HttpRequest {
struct SMpMatchHistory;
}

inline constexpr const char* MATCH_MOTION_PACKAGE = "ch_bdy_basemodel_pl_ps";
inline constexpr const char* MATCH_BALL_MOTION_PACKAGE = "ch_cmn_ball_ps";

struct MatchMotionInfo {
    String mot_name;
    Ref<engine::Motion> mot_data;  // none until it is loaded
};

// What the core reads and does not compute: the steps of the match being shown, the match logic tables, and the clips.
class HistoryDataLoader {
public:
    // The logic tables must be there before: they tell which clips the steps need.
    static void CacheSMpHistory(const Array<Ref<Palvo::HttpRequest::SMpMatchHistory>>& steps);
    static void ClearCachedHistory();
    static int GetCachedHistoryLength();  // -1 when nothing is cached
    static const PALVO_MatchHistory* GetCachedHistory(int step);

    static void InitLogicTables();  // loads from their package those that are not there yet
    static void SetLogicTables(MatchLogicTables tables);
    static void ClearLogicTables();
    // One row of a table; none when it has no such row. A playset is an authored football move. `sceneFile` is the number of the
    // scene that shows one of its results.
    static const KickTypeData* KickTypeDB(MTC_KICK_TYPE kick);
    static const PlaysetData* PlaysetDataTbl(int playset);
    static const SceneInfoData* SceneInfoTbl(int sceneFile);
    static const PlaysetSceneMotInfo* PsMotInfo(int sceneFile);

    // Clips by name. CacheSMpHistory() lists those that the match needs; each is loaded when its scene comes up.
    static void AddPlaysetMotionList(int playset, PLAYSET_RESULT_ID result, int sceneFile);
    static void AddMotionInfo(const String& name, const Ref<engine::Motion>& clip);
    // None when there is no such clip; the pointer is good until the next clip is added.
    static MatchMotionInfo* GetMotionInfo(const String& name);
    static Ref<engine::Motion> GetMotionData(const String& name);
    static void ClearMotionInfo();
    static Array<String> PrepareAiMotionList();  // the names of the free motions, which players show between scenes
    static void LoadAiMotionList();              // loads the free motions from their package, which must be there
};
