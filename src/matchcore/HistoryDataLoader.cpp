#include "matchcore/HistoryDataLoader.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "matchcore/LogicTableFile.h"
#include "matchcore/ReplayConversion.h"

namespace {

std::vector<PALVO_MatchHistory> cachedHistory;
MatchLogicTables tables;

template <class Row>
const Row* rowOf(const std::vector<Row>& rows, int index) {
    return size_t(index) < rows.size() ? &rows[size_t(index)] : nullptr;
}

template <class Row>
void load(std::vector<Row>& rows, const char* name) {
    if (!rows.empty()) return;
    auto package = RORUR::Ab::Manager::GetData(MATCH_LOGIC_PACKAGE);
    auto table = RORUR::Ab::Manager::LoadAsset<LogicTableFile<Row>>(package, kLogicTableName<Row>);
    if (table) rows = table->records;
    if (rows.empty()) logError(name, " is null");
}

}  // namespace

void HistoryDataLoader::CacheSMpHistory(const Array<Ref<Palvo::HttpRequest::SMpMatchHistory>>& steps) {
    cachedHistory.clear();
    cachedHistory.reserve(size_t(steps.size()));
    for (int i = 0; i < steps.size(); ++i) cachedHistory.push_back(convertStep(steps[i], i));
}

void HistoryDataLoader::ClearCachedHistory() { cachedHistory = {}; }
int HistoryDataLoader::GetCachedHistoryLength() { return cachedHistory.empty() ? -1 : int(cachedHistory.size()); }
const PALVO_MatchHistory* HistoryDataLoader::GetCachedHistory(int step) { return rowOf(cachedHistory, step); }

void HistoryDataLoader::InitLogicTables() {
    load(tables.kickTypes, "KickTypeDataTbl");
    load(tables.sceneInfos, "SceneInfoTbl");
    load(tables.playsets, "PlaysetDataTbl");
    load(tables.sceneMotions, "PlaysetSceneMotInfoList");
}

void HistoryDataLoader::SetLogicTables(MatchLogicTables loaded) { tables = std::move(loaded); }
void HistoryDataLoader::ClearLogicTables() { tables = {}; }
const KickTypeData* HistoryDataLoader::KickTypeDB(MTC_KICK_TYPE kick) { return rowOf(tables.kickTypes, int(kick)); }
const PlaysetData* HistoryDataLoader::PlaysetDataTbl(int playset) { return rowOf(tables.playsets, playset); }
const SceneInfoData* HistoryDataLoader::SceneInfoTbl(int file) { return rowOf(tables.sceneInfos, file); }
const PlaysetSceneMotInfo* HistoryDataLoader::PsMotInfo(int file) { return rowOf(tables.sceneMotions, file); }
