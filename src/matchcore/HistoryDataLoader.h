#pragma once

#include "engine/Array.h"
#include "matchcore/History.h"

namespace Palvo::HttpRequest {
struct SMpMatchHistory;
}

// What the core reads and does not compute: the steps of the match being shown, and the match logic tables.
class HistoryDataLoader {
public:
    static void CacheSMpHistory(const Array<Ref<Palvo::HttpRequest::SMpMatchHistory>>& steps);
    static void ClearCachedHistory();
    static int GetCachedHistoryLength();  // -1 when nothing is cached
    static const PALVO_MatchHistory* GetCachedHistory(int step);

    static void InitLogicTables();  // from their package, those that are not there yet
    static void SetLogicTables(MatchLogicTables tables);
    static void ClearLogicTables();
    // The row, or none.
    static const KickTypeData* KickTypeDB(MTC_KICK_TYPE kick);
    static const PlaysetData* PlaysetDataTbl(int playset);
    static const SceneInfoData* SceneInfoTbl(int file);
    static const PlaysetSceneMotInfo* PsMotInfo(int file);
};
