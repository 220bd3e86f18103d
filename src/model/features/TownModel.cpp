/*
 * Gives the town's screens one view of two facilities, stadium and clubhouse, whose data come in
 * separate fields and record types. The free functions look up master data for a tenant, a piece
 * of equipment or a combo and put it into common structs. TownModel holds the home reply, merges
 * later replies into it and passes club info on to Context. Get() then picks the fields of one
 * facility and returns them as a Facility, put together anew on each call.
 */
#include "model/features/TownModel.h"

#include "api/MasterTown.h"
#include "api/ZIzavTown.h"
#include "model/Context.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"

namespace Palvo::Scenes::Town {

using namespace HttpRequest;

// Both row types share the fields read here except for the lifetime, which has a different name in
// each; the caller passes that one as a member pointer.
template <class Row>
static Thing thingOf(const Ref<Row>& row, int Row::*life) {
    if (!row) return {};
    return {row->name, row->info, row->effect_str, row->need_cost, row->need_coin, (*row).*life};
}

Thing ThingOf(Type type, int id) {
    if (type == Type::Stadium) return thingOf(GetStadiumTennant(id), &HttpRequest::Common::SSvStadiumTenantBase::life_homematch);
    return thingOf(GetClubHouseEquipment(id), &HttpRequest::Common::SSvClubhouseEquipmentBase::life);
}

template <class Row>
static ComboInfo comboOf(const Ref<Row>& row) {
    if (!row) return {};
    Array<int> conditions = {row->condition1, row->condition2, row->condition3, row->condition4};
    // Unused condition slots are not positive and are dropped: 12, 0, 7, 0 leaves the members 12
    // and 7.
    return {row->combo_id, row->name, row->info, conditions.where([](int id) { return id > 0; })};
}

ComboInfo ComboOf(Type type, int comboId) {
    return type == Type::Stadium ? comboOf(GetStadiumComboBase(comboId)) : comboOf(GetClubhouseComboBase(comboId));
}

ComboInfo FindComboWith(Type type, int thingId) {
    return type == Type::Stadium ? comboOf(FindStadiumComboByTenantId(thingId)) : comboOf(FindClubHouseComboByEqId(thingId));
}

// Looks only at what has been built, so a thing that is merely held gives false.
bool Facility::HasBuild(int id) const {
    return built.find([id](auto& one) { return one->equipment_id == id; });
}

TownModel::TownModel(const Ref<wire::Record>& home) : ReplyModel(ReplyAs<Api::TownHomeResponse>(home)) {
    UpdateClubInfo();
    // Only the second career's reply passes this cast; for the first, the three mission counts
    // stay 0.
    auto second = home.as<ZIzavTown::ZIzavTownHomeResponse>();
    if (!second) return;
    ZIzavMissionNum = second->mission_num;
    ZIzavStadiumMissionNum = second->stadium_mission_num;
    ZIzavClubHouseMissionNum = second->clubhouse_mission_num;
}

void TownModel::UpdateClubInfo() const {
    if (Data->club_info) Context::SetClubInfo(Data->club_info);
}

void TownModel::SetResponse(const Ref<wire::Record>& reply, Money money) {
    // An event for the fans ends with its prize. Take() tells the observers, so they must find it gone.
    if (reply.as<Api::FanServicePrizeResponse>()) Data->exec_fan_service = nullptr;
    Take(*reply, money);
    // Other replies, such as a prize, skip this step, as only a home reply renews the club info
    // here.
    if (reply.as<Api::TownHomeResponse>()) UpdateClubInfo();
}

void TownModel::SetRunningFanService(const Ref<wire::Record>& reply) {
    Data->exec_fan_service = ReplyAs<Api::FanServiceExecResponse>(reply)->fan_service_exec;
    ApplyReply(*reply);
}

bool TownModel::IsFanServiceCompleted() const {
    auto& running = Data->exec_fan_service;
    // The server's flag is enough by itself; without it, the event counts as completed once the
    // estimate for its end time is below 1. With no event the result is false, and nothing is
    // dereferenced.
    return running && (running->finish_flg == 1 || Context::GetTimeEstimate(int64_t(running->end_tm)) < 1);
}

// The current tile id is tried first, then the final one. With 101 standing, 102 replacing it and
// a schedule that names 102, the first pass finds nothing and the second returns it.
Ref<SSvBuildSchedule> TownModel::FindBuildSchedule(const Api::SSvTownTile& tile) const {
    if (!Data->tile_sche_list) return nullptr;
    // The schedule names the building that stands there, or the one that replaces it.
    for (int id : {tile.cur_tile_id, tile.fin_tile_id})
        if (auto* found = Data->tile_sche_list->list.find([id](auto& one) { return one->view_tile_id == id; })) return *found;
    return nullptr;
}

Facility TownModel::Get(Type type) const {
    auto& town = *Data;
    bool isStadium = type == Type::Stadium;
    int id = isStadium ? town.stadium_tile_id : town.clubhouse_tile_id;
    auto* found = town.tile_list.find([id](auto& tile) { return tile->cur_tile_id == id; });
    // An empty tile stands in when no tile matches, so that the reads of next_level_list and the
    // schedule lookup below have an object to work on.
    auto tile = found ? *found : New<Api::SSvTownTile>();

    auto builtTenants = town.tenant_build_list.map([](auto& tenant) {
        auto made = ExtToEquipmentBuild(tenant);
        made->auto_flag = tenant->auto_flag;  // which ExtToEquipmentBuild() leaves out
        return made;
    });
    // For a tenant that is only held, ExtToEquipmentBuild() returns a record of held equipment.
    auto heldTenants = town.tenant_hold_list.map([](auto& tenant) { return ExtToEquipmentBuild(tenant); });

    // Designated initializers must follow the order in which Facility declares its fields, so a
    // new field goes in the same place in both.
    return {
        .tileId = id,
        .tile = tile,
        .next = tile->next_level_list.get(0),
        .schedule = FindBuildSchedule(*tile),
        .isCompleted = (isStadium ? town.finish_stadium_flg : town.finish_clubhouse_flg) == 1,
        .built = isStadium ? builtTenants : town.equipment_build_list,
        .held = isStadium ? heldTenants : town.equipment_hold_list,
        .usedCost = isStadium ? town.tenant_cur_cost : town.equipment_cur_cost,
        .comboIds = isStadium ? town.stadium_combo_ids : town.clubhouse_combo_ids,
        .missionsNeeded = isStadium ? ZIzavStadiumMissionNum : ZIzavClubHouseMissionNum,
    };
}

}  // namespace Palvo::Scenes::Town
