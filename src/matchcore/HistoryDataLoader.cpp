/*
 * Keeps three stores for the whole program: the converted steps of a match, the logic tables and
 * the clips by name. Caching a match converts each step and then looks up its playset and scene in
 * the tables, to enter the names of the clips it needs, still without data. With empty tables the
 * steps are cached all the same, but no clips are listed. The stores are cleared separately, so
 * clips of an earlier match stay until ClearMotionInfo().
 */
#include "matchcore/HistoryDataLoader.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "engine/Map.h"
#include "engine/space/Motion.h"
#include "framework/ab/Manager.h"
#include "matchcore/LogicTableFile.h"
#include "matchcore/PlayerMotions.h"
#include "matchcore/Playset.h"
#include "matchcore/Predicates.h"
#include "matchcore/ReplayConversion.h"

namespace {

// GetCachedHistory() hands out pointers into this vector, which end with the next
// CacheSMpHistory() or ClearCachedHistory(). The pointers to table rows likewise depend on
// `tables`.
std::vector<PALVO_MatchHistory> cachedHistory;
MatchLogicTables tables;
Map<String, MatchMotionInfo> motions;

template <class Row>
const Row* rowOf(const std::vector<Row>& rows, int index) {
    // As a size_t, a negative index becomes huge, so this one comparison turns away both -1 and an
    // index past the end.
    return size_t(index) < rows.size() ? &rows[size_t(index)] : nullptr;
}

template <class Row>
void load(std::vector<Row>& rows, const char* nameInLog) {
    // Rows that are already there win, including those from SetLogicTables(). A table that failed
    // to load stays empty, so the next call tries it again.
    if (!rows.empty()) return;
    auto package = RORUR::Ab::Manager::GetData(MATCH_LOGIC_PACKAGE);
    auto table = RORUR::Ab::Manager::LoadAsset<LogicTableFile<Row>>(package, kLogicTableName<Row>);
    if (table) rows = table->records;
    if (rows.empty()) logError(nameInLog, " is null");
}

const char* whyNotLoaded(const RORUR::Ab::Data& package) {
    // What is under way is asked first, so that a package in progress isn't reported as one that
    // needs a download.
    if (package.IsDownloading()) return "DOWNLOADING";
    if (package.IsLoading()) return "LOADING";
    return package.IsNeedDownload() ? "NEED DOWNLOAD" : "NOT LOADED";
}

}  // namespace

void HistoryDataLoader::CacheSMpHistory(const Array<Ref<Palvo::HttpRequest::SMpMatchHistory>>& steps) {
    cachedHistory.clear();
    cachedHistory.reserve(size_t(steps.size()));
    for (int i = 0; i < steps.size(); ++i) {
        // A step's place in the vector is the number by which GetCachedHistory() finds it, so no
        // step may be skipped here.
        const PALVO_MatchHistory& step = cachedHistory.emplace_back(convertStep(steps[i], i));
        const MTC_PlaysetResultInfo& result = step.playsetResult;
        int sceneFile = step.result_data_id;
        AddPlaysetMotionList(result.playsetInfo.playsetID, result.resultInfo.result, sceneFile);
    }
}

void HistoryDataLoader::ClearCachedHistory() { cachedHistory = std::vector<PALVO_MatchHistory>(); }  // `{}` would keep its memory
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
const SceneInfoData* HistoryDataLoader::SceneInfoTbl(int sceneFile) { return rowOf(tables.sceneInfos, sceneFile); }
const PlaysetSceneMotInfo* HistoryDataLoader::PsMotInfo(int sceneFile) { return rowOf(tables.sceneMotions, sceneFile); }

// ---- Clips

void HistoryDataLoader::AddPlaysetMotionList(int playset, PLAYSET_RESULT_ID result, int sceneFile) {
    const PlaysetData* row = PlaysetDataTbl(playset);
    // The result must be checked before it is used as an index into sceneData below. A step
    // without a playset or a scene lists no clips, and nothing is logged.
    if (!row || !isValid(result) || !SceneInfoTbl(sceneFile)) return;

    // Whether the ball takes part depends on the result, while the two actors belong to the
    // playset as a whole. An invalid role is passed over in the loop.
    auto ball = row->sceneData[int(result)].ball ? PLAYSET_ACTORTYPE_ID::BAL : PLAYSET_ACTORTYPE_ID::INVALID;
    for (PLAYSET_ACTORTYPE_ID role : {ball, row->actor1, row->actor2}) {
        if (!isValid(role)) continue;
        String name = MPlayset::getMotionName(sceneFile, role);
        // Steps can share a clip. Without this check, a later step would replace a clip that is
        // already loaded with an empty entry.
        if (!GetMotionInfo(name)) AddMotionInfo(name, nullptr);  // the clip is loaded when the scene comes up
    }
}

void HistoryDataLoader::AddMotionInfo(const String& name, const Ref<engine::Motion>& clip) { motions[name] = {name, clip}; }
MatchMotionInfo* HistoryDataLoader::GetMotionInfo(const String& name) { return motions.find(name); }
void HistoryDataLoader::ClearMotionInfo() { motions.clear(); }

// Gives none both for a clip that isn't listed and for one that is listed but not loaded;
// GetMotionInfo() tells them apart.
Ref<engine::Motion> HistoryDataLoader::GetMotionData(const String& name) {
    auto* info = GetMotionInfo(name);
    return info ? info->mot_data : nullptr;
}

Array<String> HistoryDataLoader::PrepareAiMotionList() {
    Array<String> names;
    for (int id = 0; id < int(PLAYER_MOTION_ID::NUM); ++id) names.add(GetPlayerMotionName(PLAYER_MOTION_ID(id)));
    return names;
}

void HistoryDataLoader::LoadAiMotionList() {
    auto package = RORUR::Ab::Manager::GetData(MATCH_MOTION_PACKAGE);
    if (!package) return logWarning("MOTION PKG DATA NOT FOUND !");
    if (!package->asset) return logWarning("MOTION PKG DATA ", whyNotLoaded(*package), " !");
    // The file name has an ending that the key in `motions` lacks. A clip that fails to load is
    // logged and gets no new entry, and the others are still loaded.
    for (auto& name : PrepareAiMotionList()) {
        auto clip = RORUR::Ab::Manager::LoadAsset<engine::Motion>(package, name + ".anim");
        if (clip) AddMotionInfo(name, clip);
        else logWarning("MOTION PRELOAD AI ANIM FAILED : ", name);
    }
}
