#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
namespace Common {
struct SSvClubEditEmblemBase;
struct SSvClubEditNameBase;
struct SSvClubEditUniform;
struct SSvClubEditUniformBase;
struct SSvClubEditUniformSetBase;
struct SSvClubhouseComboBase;
struct SSvHeadcoachBase;
struct SSvStadiumComboBase;
}  // namespace Common
namespace Town {
struct SSvClubhouseEquipmentBuild;
struct SSvClubhouseEquipmentHold;
struct SSvStadiumTenantBuild;
struct SSvStadiumTenantHold;
}  // namespace Town

// What the master data say of clubs, countries, kits and towns.
inline namespace SSvExt {

// ---- Clubs and countries

String GetClubTeamName(int clubId, const String& defaultName = {});
int GetClubTeamEmblem(int clubId);
int GetClubTeamCountry(int clubId);
String GetClubTeamCountryName(int clubId);
struct ClubTeamArea {
    int clubteam_country = 0;
    Array<int> clubteam_list;
};
Array<ClubTeamArea> GetClubTeamAreaList();  // the clubs of each country

String GetCountryName(int country);
String GetCountryNameShort(int country);
String GetCountryStr(const Ref<Common::SSvHeadcoachBase>& headcoach);
String GetCountryStrShort(const Ref<Common::SSvHeadcoachBase>& headcoach);
String AreaId2Lbl(int areaId);  // the name of a continent

// ---- What a club is made of

Array<Ref<Common::SSvClubEditNameBase>> GetClubEditNameList();
Array<Ref<Common::SSvClubEditEmblemBase>> GetClubEditEmblemList();
Array<Ref<Common::SSvClubEditUniformSetBase>> GetClubEditUniformSetList();
using UniformParts = Array<Ref<Common::SSvClubEditUniform>>;
struct UniformPartLists {
    UniformParts shirts, pants, socks;
};
UniformPartLists ExtSplit(const Array<Ref<Common::SSvClubEditUniformBase>>& rows);  // all parts, by what they are
Ref<Common::SSvClubEditUniform> ExtFindById(const UniformParts& parts, int id);     // without a part of that id, the first one
Ref<Common::SSvClubEditUniform> GetClubEditUniform(int id);

// ---- The club's town

// The combos that need this tenant, or this equipment.
Array<Ref<Common::SSvStadiumComboBase>> FindStadiumComboByTenantId(int tenantId, bool firstItemOnly);
Ref<Common::SSvStadiumComboBase> FindStadiumComboByTenantId(int tenantId);
Array<Ref<Common::SSvClubhouseComboBase>> FindClubHouseComboByEqId(int equipmentId, bool firstItemOnly);
Ref<Common::SSvClubhouseComboBase> FindClubHouseComboByEqId(int equipmentId);
// A tenant as equipment, for screens that show both. The second one is for a tenant that can still be placed, despite its name.
Ref<Town::SSvClubhouseEquipmentBuild> ExtToEquipmentBuild(const Ref<Town::SSvStadiumTenantBuild>& tenant);
Ref<Town::SSvClubhouseEquipmentHold> ExtToEquipmentBuild(const Ref<Town::SSvStadiumTenantHold>& tenant);
Array<String> GetClubhouseBackgroundHomeEffectNames(int clubhouseBgId);  // what moves over this background at home
String ExtGetPitchId(const Ref<SMpMatchHeader>& match);                  // the name of the model of its pitch

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
