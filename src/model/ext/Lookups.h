/*
 * Turns ids, and records that carry an id, into rows of the tables in BaseData, or into a text of
 * such a row. Three lists say which functions there are; each is a macro that takes another macro
 * and applies it to its entries. Lookups by plain id get their whole body here, while those by
 * record and those for texts are only declared and get their bodies in Lookups.cpp from the same
 * lists. So one new entry adds a lookup, and header and source stay in step.
 */
#pragma once

#include "model/BaseData.h"

namespace Palvo::HttpRequest {
// Forward declarations are enough, as the functions take a reference to a Ref and the id is read
// only in Lookups.cpp. A record added to PALVO_ROWS_OF must be declared here too, in the namespace
// its entry names, unless model/BaseData.h brings it in, as it does Common::SSvFormationComboBase.
struct SSvAbility;
struct SSvBuildSchedule;
// Not in the lists: its row is reached in two steps, through the headcoach it holds, so its
// ExtGetBase is written out by hand.
struct SSvGachaHeadcoachDetailInfo;
struct SSvHeadcoach;
struct SSvPlayerDetail;
// Has the same three lookups as SSvPlayerDetail, by ids of the same names: tact_attr, ps_id and
// syn_id. A change to one record's entries probably belongs in the other's too.
struct SSvPlayerDetailDisplay;
// Leads to three rows, each under a function name of its own, since overloads can't differ by
// return type alone: the manager by hc_id, the tactics by tactics_id and the combo by
// formation_combo_id.
struct SSvTeamDeckData;
struct SSvTeamInfoCupResult;
// Its league_id can be looked up in two tables: ExtGetBase reads MatchLeague, and ZIzavExtGetBase
// reads ZizavMatchLeague. The record doesn't choose between them, so the caller has to call the
// right one. The same goes for SSvTeamInfoHistoryInfo.
struct SSvTeamInfoLeagueResult;
namespace Event {
struct SSvEventLeagueRanking;
}
namespace Grow {
struct SSvPlayerSkillFilterWork;
}
namespace HumanRsrc {
// Its lookup is the only one here that reaches the Loandeal table; there is none by plain id.
struct SSvLoandealSlot;
struct SSvOfferHeadcoach;
}  // namespace HumanRsrc
namespace Match {
struct MatchCupMatchResultResponse;
struct MatchLeagueMatchResultResponse;
}  // namespace Match
namespace Old {
struct SSvScoutOfferInfo;
}
namespace TeamInfo {
struct SSvTeamInfoHistoryInfo;
}
namespace Town {
struct SSvClubhouseEquipmentBuild;
struct SSvClubhouseEquipmentHold;
struct SSvStadiumTenantBuild;
struct SSvStadiumTenantHold;
// Holds two tile ids: ExtGetBase follows cur_tile_id, and ExtGetNextBase follows fin_tile_id.
struct SSvTownTile;
struct SSvTownTileBuildMenu;
struct SSvTownTileNextLevel;
}  // namespace Town
namespace Common {
// Its `id` is looked up in Tactics, not in Headcoach.
struct SSvHeadcoachTactics;
}

// Inline, so code in Palvo::HttpRequest calls these without naming SSvExt. Functions of one name
// are overloads: GetNickname takes an int or a Ref to either player record.
inline namespace SSvExt {

// The row that an id stands for: the name of the function, and where BaseData has the row. Screens know some rows by two names.
#define PALVO_ROWS(ROW)                                            \
    ROW(ExtGetCountryPlayableBase, MatchSpNationalCountryPlayable) \
    ROW(ExtGetFormationComboBase, FormationCombo)                  \
    ROW(ExtGetManagerBase, Headcoach)                              \
    ROW(ExtGetPlayStyle, PlayerPlaystyle)                          \
    ROW(ExtGetScoutBase, Scout)                                    \
    ROW(ExtGetShopItem, ShopItem)                                  \
    ROW(ExtGetSponsor, Sponser)                                    \
    ROW(ExtGetTacticsBase, Tactics)                                \
    ROW(GetAbilityBaseFromId, PlayerAbility)                       \
    ROW(GetBase, TownTile)                                         \
    ROW(GetClubEditUniformSetBase, ClubEditUniformSet)             \
    ROW(GetClubHouseEquipment, ClubhouseEquipment)                 \
    ROW(GetClubhouseBackgroundBase, ClubhouseBackground)           \
    ROW(GetClubhouseComboBase, ClubhouseCombo)                     \
    ROW(GetEmblemBase, ClubEditEmblem)                             \
    ROW(GetHeadCoachBase, Headcoach)                               \
    ROW(GetItem, Item)                                             \
    ROW(GetManagerAbilityBaseFromId, HeadcoachAbility)             \
    ROW(GetMatchCup, MatchCup)                                     \
    ROW(GetMatchLeague, MatchLeague)                               \
    ROW(GetNickname, PlayerSynonym)                                \
    ROW(GetPlayStyleGroupBase, PlayerPlaystyleGroup)               \
    ROW(GetPlayerExpBase, PlayerExp)                               \
    ROW(GetPosFitDebuff, PositionFitDebuff)                        \
    ROW(GetSkill, PlayerSkill)                                     \
    ROW(GetStadiumComboBase, StadiumCombo)                         \
    ROW(GetStadiumTennant, StadiumTenant)                          \
    ROW(GetTeamGamePlan, TeamGamePlan)                             \
    ROW(GetTownTile, TownTile)                                     \
    ROW(GetUserTitle, UserTitle)                                   \
    ROW(GetUserTitleBase, UserTitle)                               \
    ROW(ZIzavGetMatchLeague, ZizavMatchLeague)

// The row that a record names: the name, the record, its id, and where BaseData has it.
#define PALVO_ROWS_OF(ROW)                                                                    \
    ROW(ExtGetBase, SSvBuildSchedule, view_tile_id, TownTile)                                 \
    ROW(ExtGetBase, Town::SSvTownTile, cur_tile_id, TownTile)                                 \
    ROW(ExtGetNextBase, Town::SSvTownTile, fin_tile_id, TownTile)                             \
    ROW(ExtGetBase, Town::SSvTownTileBuildMenu, tile_id, TownTile)                            \
    ROW(ExtGetBase, Town::SSvTownTileNextLevel, tile_id, TownTile)                            \
    ROW(ExtGetBase, Town::SSvClubhouseEquipmentBuild, equipment_id, ClubhouseEquipment)       \
    ROW(ExtGetBase, Town::SSvClubhouseEquipmentHold, equipment_id, ClubhouseEquipment)        \
    ROW(ExtGetBase, Town::SSvStadiumTenantBuild, tenant_id, StadiumTenant)                    \
    ROW(ExtGetBase, Town::SSvStadiumTenantHold, tenant_id, StadiumTenant)                     \
    ROW(GetHeadCoachBase, SSvHeadcoach, id, Headcoach)                                        \
    ROW(ExtGetBase, HumanRsrc::SSvOfferHeadcoach, headcoach_id, Headcoach)                    \
    ROW(ExtGetManagerBase, SSvTeamDeckData, hc_id, Headcoach)                                 \
    ROW(ExtGetTacticsBase, SSvPlayerDetail, tact_attr, Tactics)                               \
    ROW(ExtGetTacticsBase, SSvPlayerDetailDisplay, tact_attr, Tactics)                        \
    ROW(ExtGetTacticsBase, SSvTeamDeckData, tactics_id, Tactics)                              \
    ROW(ExtGetTacticsBase, Common::SSvHeadcoachTactics, id, Tactics)                          \
    ROW(ExtGetTacticsBase, Common::SSvFormationComboBase, need_tactics_id, Tactics)           \
    ROW(ExtGetFormationCombo, SSvTeamDeckData, formation_combo_id, FormationCombo)            \
    ROW(ExtGetBase, Old::SSvScoutOfferInfo, scout_id, Scout)                                  \
    ROW(ExtGetPlayStyle, SSvPlayerDetail, ps_id, PlayerPlaystyle)                             \
    ROW(ExtGetPlayStyle, SSvPlayerDetailDisplay, ps_id, PlayerPlaystyle)                      \
    ROW(GetNickname, SSvPlayerDetail, syn_id, PlayerSynonym)                                  \
    ROW(GetNickname, SSvPlayerDetailDisplay, syn_id, PlayerSynonym)                           \
    ROW(ExtGetSkillBase, Grow::SSvPlayerSkillFilterWork, skill_id, PlayerSkill)               \
    ROW(GetAbilityBase, SSvAbility, ability_id(), PlayerAbility)                              \
    ROW(ExtGetBase, HumanRsrc::SSvLoandealSlot, loandeal_id, Loandeal)                        \
    ROW(ExtGetMatchLeagueBase, Match::MatchLeagueMatchResultResponse, league_id, MatchLeague) \
    ROW(ExtGetLeagueBase, TeamInfo::SSvTeamInfoHistoryInfo, league_id, MatchLeague)           \
    ROW(ExtGetLeagueBase, Event::SSvEventLeagueRanking, league_id, MatchLeague)               \
    ROW(ExtGetBase, SSvTeamInfoLeagueResult, league_id, MatchLeague)                          \
    ROW(ZIzavExtGetLeagueBase, TeamInfo::SSvTeamInfoHistoryInfo, league_id, ZizavMatchLeague) \
    ROW(ZIzavExtGetBase, SSvTeamInfoLeagueResult, league_id, ZizavMatchLeague)                \
    ROW(ExtGetMatchCupBase, Match::MatchCupMatchResultResponse, cup_id, MatchCup)             \
    ROW(ExtGetBase, SSvTeamInfoCupResult, cup_id, MatchCup)

// A text of such a row, "" without it: the name, where BaseData has the row, and the text.
#define PALVO_ROW_TEXTS(TEXT)                                   \
    TEXT(GetClubhouseBackgroundInfo, ClubhouseBackground, info) \
    TEXT(GetClubhouseBackgroundName, ClubhouseBackground, name) \
    TEXT(GetClubhouseEquipmentInfo, ClubhouseEquipment, info)   \
    TEXT(GetClubhouseEquipmentName, ClubhouseEquipment, name)   \
    TEXT(GetEmblemInfo, ClubEditEmblem, info)                   \
    TEXT(GetEmblemName, ClubEditEmblem, name)                   \
    TEXT(GetHeadcoachInfo, Headcoach, comment)                  \
    TEXT(GetHeadcoachName, Headcoach, name)                     \
    TEXT(GetItemInfo, Item, info)                               \
    TEXT(GetItemName, Item, name)                               \
    TEXT(GetStadiumTenantInfo, StadiumTenant, info)             \
    TEXT(GetStadiumTenantName, StadiumTenant, name)             \
    TEXT(GetTownTileName, TownTile, name)                       \
    TEXT(GetUniformSetInfo, ClubEditUniformSet, info)           \
    TEXT(GetUniformSetName, ClubEditUniformSet, name)           \
    TEXT(GetUserTitleInfo, UserTitle, info)                     \
    TEXT(GetUserTitleName, UserTitle, name)

// GetItem, for one, becomes `inline auto GetItem(int id) { return BaseData::Item().get(id); }`.
// With `auto`, the body must be seen before a call, so it has to stay in the header, and `inline`
// lets many sources include it. Callers should test the row for null, as the text lookups do.
#define ROW(name, table) \
    inline auto name(int id) { return BaseData::table().get(id); }
// ROW takes two parameters here and four for PALVO_ROWS_OF, so it has to be undefined between the
// two. Where two names read one table, as GetTownTile and GetBase do, both entries must change
// together.
PALVO_ROWS(ROW)
#undef ROW
// These are in Lookups.cpp, which includes the records. So the type of the table's rows is written out here.
#define ROW(name, Record, id, table) decltype(BaseData::table().get(0)) name(const Ref<Record>& record);
PALVO_ROWS_OF(ROW)
#undef ROW
#define TEXT(name, table, text) String name(int id);
PALVO_ROW_TEXTS(TEXT)
#undef TEXT

Ref<Common::SSvHeadcoachBase> ExtGetBase(const Ref<SSvGachaHeadcoachDetailInfo>& info);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
