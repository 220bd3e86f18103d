#include "matchcore/HistoryDataLoader.h"

#include "api/Replay.h"
#include "matchcore/ReplayConversion.h"

namespace {

std::vector<PALVO_MatchHistory> cachedHistory;
MatchLogicTables tables;

template <class Row>
const Row* rowOf(const std::vector<Row>& rows, int index) { return size_t(index) < rows.size() ? &rows[size_t(index)] : nullptr; }

}  // namespace

void HistoryDataLoader::CacheSMpHistory(const Array<Ref<Palvo::HttpRequest::SMpMatchHistory>>& steps) {
    cachedHistory.clear();
    cachedHistory.reserve(size_t(steps.size()));
    for (int i = 0; i < steps.size(); ++i) cachedHistory.push_back(convertStep(steps[i], i));
}

void HistoryDataLoader::ClearCachedHistory() { cachedHistory = {}; }
int HistoryDataLoader::GetCachedHistoryLength() { return cachedHistory.empty() ? -1 : int(cachedHistory.size()); }
const PALVO_MatchHistory* HistoryDataLoader::GetCachedHistory(int step) { return rowOf(cachedHistory, step); }

void HistoryDataLoader::SetLogicTables(MatchLogicTables loaded) { tables = std::move(loaded); }
void HistoryDataLoader::ClearLogicTables() { tables = {}; }
const KickTypeData* HistoryDataLoader::KickTypeDB(MTC_KICK_TYPE kick) { return rowOf(tables.kickTypes, int(kick)); }
const PlaysetData* HistoryDataLoader::PlaysetDataTbl(int playset) { return rowOf(tables.playsets, playset); }
const SceneInfoData* HistoryDataLoader::SceneInfoTbl(int file) { return rowOf(tables.sceneInfos, file); }
const PlaysetSceneMotInfo* HistoryDataLoader::PsMotInfo(int file) { return rowOf(tables.sceneMotions, file); }
