/*
 * Looks up rows of the master data by id and hands out names, emblems, lists and converted
 * records. A failed lookup has a fallback: a translated text for names, 0 for numbers, a standard
 * pitch, or none for rows. Names of a club's country go from the club's row to its country number
 * and on to GetCountryName. The searches for stadium and clubhouse combos share combosWith.
 * Nothing is kept here between calls, as the tables belong to BaseData.
 */
#include "model/ext/Clubs.h"

#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterCoach.h"
#include "api/MasterTown.h"
#include "api/Replay.h"
#include "api/Town.h"
#include "engine/Log.h"
#include "engine/T.h"
#include "model/BaseData.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// ---- Clubs and countries

String GetClubTeamName(int clubId, const String& defaultName) {
    auto row = BaseData::ClubTeam().get(clubId);
    // The row's name wins over defaultName, which matters only for an unknown club. The translated
    // text is the last resort, when the caller gave no default either.
    if (row) return row->name;
    return defaultName.empty() ? T("player_detail_club_team_none") : defaultName;
}

int GetClubTeamEmblem(int clubId) {
    auto row = BaseData::ClubTeam().get(clubId);
    return row ? row->emblem : 0;
}

int GetClubTeamCountry(int clubId) {
    auto row = BaseData::ClubTeam().get(clubId);
    return row ? row->country : 0;
}

// An unknown club has country 0 here, and that number is looked up like any other. If it has no
// row, the text for "no country" is the result.
String GetClubTeamCountryName(int clubId) { return GetCountryName(GetClubTeamCountry(clubId)); }

Array<ClubTeamArea> GetClubTeamAreaList() {
    Map<int, ClubTeamArea> areas;
    for (auto& [club, row] : BaseData::ClubTeam()) {
        if (club == 0) continue;  // the row for players without a club
        // The first club of a country creates its area, and later ones join it. It must be a
        // reference, or the club would be added to a copy. If clubs 1 and 3 are in country 7 and
        // club 2 is in country 9, there are two areas: 7 with clubs 1 and 3, and 9 with club 2.
        auto& area = areas[row->country];
        area.clubteam_country = row->country;
        area.clubteam_list.add(club);
    }
    return areas.values();
}

String GetCountryName(int country) {
    auto row = BaseData::Country().get(country);
    return row ? row->name : T("game_def_country_none");
}

String GetCountryNameShort(int country) {
    auto row = BaseData::Country().get(country);
    return row ? row->name_short : T("game_def_country_none_short");
}

String GetCountryStr(const Ref<Common::SSvHeadcoachBase>& headcoach) {
    return GetCountryName(headcoach ? headcoach->country : 0);
}
String GetCountryStrShort(const Ref<Common::SSvHeadcoachBase>& headcoach) {
    return GetCountryNameShort(headcoach ? headcoach->country : 0);
}

String AreaId2Lbl(int areaId) {
    // The index is the area id, so the order must not change and a new area goes to the place of
    // its number.
    constexpr const char* kKeys[] = {"game_def_country_area_none", "game_def_country_area_asia", "game_def_country_area_europe",
        "game_def_country_area_africa", "game_def_country_area_north_middle_america", "game_def_country_area_south_america",
        "game_def_country_area_oceania"};
    // Ids 1 to 6 have a name of their own. Negative ids and those from 7 on use the key at 0, the
    // one for no area.
    bool isKnown = areaId > 0 && areaId < int(std::size(kKeys));
    return T(kKeys[isKnown ? areaId : 0]);
}

// ---- What a club is made of

template <class Rows>
static Rows warnIfNone(const Rows& table) {
    // This only reports the missing table. The caller still receives it as none and has to cope
    // with that.
    if (table.isNone()) logWarning("ベースデータが存在しません");
    return table;
}

Array<Ref<Common::SSvClubEditNameBase>> GetClubEditNameList() { return warnIfNone(BaseData::Category4().ClubEditName); }
Array<Ref<Common::SSvClubEditEmblemBase>> GetClubEditEmblemList() { return warnIfNone(BaseData::Category4().ClubEditEmblem); }
Array<Ref<Common::SSvClubEditUniformSetBase>> GetClubEditUniformSetList() {
    return warnIfNone(BaseData::Category4().ClubEditUniformSet);
}

UniformPartLists ExtSplit(const Array<Ref<Common::SSvClubEditUniformBase>>& rows) {
    UniformPartLists lists{UniformParts(0), UniformParts(0), UniformParts(0)};
    // The order of these pointers is the meaning of uniform_type: 1 shirts, 2 pants, 3 socks. A
    // row of type 2 therefore goes to byType[1]. Rows of another type are left out, and several
    // rows of one type are joined in their order.
    UniformParts* byType[] = {&lists.shirts, &lists.pants, &lists.socks};
    for (auto& row : rows)
        if (row->uniform_type >= 1 && row->uniform_type <= 3) byType[row->uniform_type - 1]->addAll(row->list);
    return lists;
}

Ref<Common::SSvClubEditUniform> ExtFindById(const UniformParts& parts, int id) {
    auto* part = parts.find([&](auto& one) { return one->uniform_id == id; });
    return part ? *part : parts.get(0);
}

// An empty part before the master data have come, and none if they don't have this one.
Ref<Common::SSvClubEditUniform> GetClubEditUniform(int id) {
    return BaseData::ClubEditUniform() ? BaseData::ClubEditUniform().get(id) : New<Common::SSvClubEditUniform>();
}

// ---- The club's town

constexpr bool kFirstItemOnly = true;

template <class Row>
static Array<Ref<Row>> combosWith(const Array<Ref<Row>>& combos, int id, bool firstItemOnly) {
    Array<Ref<Row>> found(0);
    for (auto& combo : combos) {
        // One matching condition out of the four is enough, in any of the places. The combos found
        // keep the order of the table.
        if (id != combo->condition1 && id != combo->condition2 && id != combo->condition3 && id != combo->condition4) continue;
        found.add(combo);
        if (firstItemOnly) break;
    }
    return found;
}

Array<Ref<Common::SSvStadiumComboBase>> FindStadiumComboByTenantId(int tenantId, bool firstItemOnly) {
    return combosWith(BaseData::Category4().StadiumCombo, tenantId, firstItemOnly);
}
Ref<Common::SSvStadiumComboBase> FindStadiumComboByTenantId(int tenantId) {
    // The search stops at the first match, so the list has one element at most, and the rest of
    // the table isn't walked.
    return FindStadiumComboByTenantId(tenantId, kFirstItemOnly).get(0);
}

Array<Ref<Common::SSvClubhouseComboBase>> FindClubHouseComboByEqId(int equipmentId, bool firstItemOnly) {
    return combosWith(BaseData::Category4().ClubhouseCombo, equipmentId, firstItemOnly);
}
Ref<Common::SSvClubhouseComboBase> FindClubHouseComboByEqId(int equipmentId) {
    return FindClubHouseComboByEqId(equipmentId, kFirstItemOnly).get(0);
}

Ref<Town::SSvClubhouseEquipmentBuild> ExtToEquipmentBuild(const Ref<Town::SSvStadiumTenantBuild>& tenant) {
    if (!tenant) return nullptr;
    auto made = New<Town::SSvClubhouseEquipmentBuild>();
    // Only the field changes, not the number: it is still a tenant's id and must not be looked up
    // among the equipment.
    made->equipment_id = tenant->tenant_id;
    made->list_idx = tenant->list_idx;
    made->rest_life = tenant->rest_life;
    return made;
}

// A tenant not yet placed has no list_idx or rest_life to carry over, only how many of them there
// are.
Ref<Town::SSvClubhouseEquipmentHold> ExtToEquipmentBuild(const Ref<Town::SSvStadiumTenantHold>& tenant) {
    if (!tenant) return nullptr;
    auto made = New<Town::SSvClubhouseEquipmentHold>();
    made->equipment_id = tenant->tenant_id;
    made->num = tenant->num;
    return made;
}

Array<String> GetClubhouseBackgroundHomeEffectNames(int clubhouseBgId) {
    auto row = BaseData::ClubhouseBackground().get(clubhouseBgId);
    return row ? row->effect_name_list : nullptr;
}

String ExtGetPitchId(const Ref<SMpMatchHeader>& match) {
    auto row = match ? BaseData::StadiumPitch().get(match->stadium_id) : nullptr;
    // Both a missing match and a stadium without a row end here, so the caller gets a usable name
    // in each case.
    return row ? row->pitch_asset_id : "match_pitch_01";
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
