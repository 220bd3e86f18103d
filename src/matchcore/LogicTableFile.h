#pragma once

#include "engine/Bundle.h"
#include "matchcore/LogicTables.h"

inline constexpr const char* MATCH_LOGIC_PACKAGE = "match_logic_data";

// The name that the table with such rows has in that package.
template <class Row>
inline constexpr const char* kLogicTableName = nullptr;
template <>
inline constexpr const char* kLogicTableName<KickTypeData> = "MatchLogicData.Table.KickTypeData.KickTypeDB";
template <>
inline constexpr const char* kLogicTableName<PlaysetData> = "MatchLogicData.Table.PlaysetData.PLAYSET_DATA";
template <>
inline constexpr const char* kLogicTableName<SceneInfoData> = "MatchLogicData.Table.SceneInfoData.SceneInfoDB";
template <>
inline constexpr const char* kLogicTableName<PlaysetSceneMotInfo> = "MatchLogicData.Table.PlaysetSceneMotInfo";

// A table as it is stored in the package.
template <class Row>
class LogicTableFile : public Object {
public:
    std::vector<Row> records;

    static constexpr engine::AssetKind kind = engine::AssetKind::Data;
    static Ref<LogicTableFile> fromFile(std::string_view bytes);  // none when the bytes are damaged
    static Ref<LogicTableFile> standIn() { return nullptr; }      // nothing can replace a damaged table
    static std::string toFile(const std::vector<Row>& records);
};
