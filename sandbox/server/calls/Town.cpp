// Buildings, what stands in them, and fan services.
#include "api/Town.h"
#include "api/ZIzavTown.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/FanServices.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Town.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Town;

namespace sandbox {

// By these numbers, a career remembers which guides the user has seen.
enum Guide { kTownGuide = 421, kStadiumGuide, kClubhouseGuide, kFanServiceGuide };

// Copies into the reply the fields that it shares with the town. The handlers that change the town
// call it after the change, since townOf() must be asked anew to tell the result.
static void show(World& world, wire::Record& reply) { copySameFields(*townOf(world), reply); }

static void answer(World& world, const TownHomeRequest&, TownHomeResponse& reply) {
    show(world, reply);
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_TOWN_TOP);  // the user needn't be told any more that there is a town
    // The guides are numbered on from 421, so that the fan services have 424. A new guide belongs
    // at the end of the enum: put between the others, it would shift numbers that careers already
    // remember.
    reply.guide_town = guideOf(world, kTownGuide, "guide_town");
    reply.guide_stadium = guideOf(world, kStadiumGuide, "guide_stadium");
    reply.guide_clubhouse = guideOf(world, kClubhouseGuide, "guide_clubhouse");
    reply.guide_fanservice = guideOf(world, kFanServiceGuide, "guide_fans");
}

static void answer(World& world, const ZIzavTown::ZIzavTownHomeRequest& request, ZIzavTown::ZIzavTownHomeResponse& reply) {
    // Runs the plain home first, which also marks the menu as found. Only the mission numbers are
    // added here.
    answerAs<TownHomeRequest>(world, request, reply);
    reply.mission_num = savedTown(world).missions;

    constexpr int kStadium = 0, kClubhouse = 1;  // their places among the town's tiles
    reply.stadium_mission_num = missionsForNextLevel(world, kStadium);
    reply.clubhouse_mission_num = missionsForNextLevel(world, kClubhouse);
}

// The user has been shown a building that was finished.
static void answer(World& world, const TownTileDispFlgRequest& request, TownTileDispFlgResponse&) {
    // The request names a tile by its uniq_id, but the list of finished buildings holds
    // cur_tile_id, hence the search. An id that no tile has changes nothing and is not refused.
    for (auto& tile : savedTown(world).tiles)
        if (tile->uniq_id == request.uniq_id) savedTown(world).finished.remove(tile->cur_tile_id);
}

static void answer(
    World& world, const TownTileScheduleStartLevelUpRequest& request, TownTileScheduleStartLevelUpResponse& reply) {
    build(world, request.uniq_id, request.rebuild_tile_id);
    show(world, reply);
}

static void answer(World& world, const TownTileScheduleImmediateRequest& request, TownTileScheduleImmediateResponse& reply) {
    finishWork(world, request.sche_uniq_id);
    show(world, reply);
}

// ---- Tenants and equipment

constexpr int kTenant = GameDef::PRIZE_TYPE_TENANT, kEquipment = GameDef::PRIZE_TYPE_EQUIPMENT;

// The first combo that was not there before.
static int newCombo(const Array<int>& before, const Array<int>& now) {
    // The order of the new list decides: with 3 and 5 before, and 3, 7, 5, 9 now, the answer is 7,
    // and 9 goes untold.
    for (int combo : now)
        if (!before.contains(combo)) return combo;
    // Nothing is new, or there are no combos at all. So 0 can't be the id of a real combo.
    return 0;
}

static void answer(World& world, const TownEquipmentStadiumSetRequest& request, TownEquipmentStadiumSetResponse& reply) {
    // Must be read before place(). Read after it, both lists would be the same and no combo would
    // ever count as new.
    auto before = townOf(world)->stadium_combo_ids;
    place(world, kTenant, request.tenant_id, request.auto_flag);
    show(world, reply);
    // Compares with the list that show() has just put into the reply, so show() has to come first.
    reply.new_combo_id = newCombo(before, reply.stadium_combo_ids);
}

// Goes the same way as the stadium above, with equipment for tenants and the clubhouse's own
// combos.
static void answer(World& world, const TownEquipmentClubhouseSetRequest& request, TownEquipmentClubhouseSetResponse& reply) {
    auto before = townOf(world)->clubhouse_combo_ids;
    place(world, kEquipment, request.equipment_id, request.auto_flag);
    show(world, reply);
    reply.new_combo_id = newCombo(before, reply.clubhouse_combo_ids);
}

static void answer(World& world, const TownEquipmentStadiumDeleteRequest& request, TownEquipmentStadiumDeleteResponse& reply) {
    // placedAt() gives a reference to the saved entry, and its address tells remove() which one to
    // take out. The reference must not be used afterwards.
    savedTown(world).placed.remove(&placedAt(world, kTenant, request.tenant_id, request.idx));
    show(world, reply);
}

static void answer(
    World& world, const TownEquipmentClubhouseDeleteRequest& request, TownEquipmentClubhouseDeleteResponse& reply) {
    // Tenants and equipment stand in the same saved list, so kEquipment is what keeps a tenant
    // with an equal id from being meant.
    savedTown(world).placed.remove(&placedAt(world, kEquipment, request.equipment_id, request.idx));
    show(world, reply);
}

static void answer(
    World& world, const TownEquipmentStadiumAutoFlagSetRequest& request, TownEquipmentStadiumAutoFlagSetResponse& reply) {
    // Writes through the reference into the saved town. Nothing is placed anew, so no combos are
    // compared here.
    placedAt(world, kTenant, request.tenant_id, request.idx).auto_flag = request.auto_flag;
    show(world, reply);
}

static void answer(
    World& world, const TownEquipmentClubhouseAutoFlagSetRequest& request, TownEquipmentClubhouseAutoFlagSetResponse& reply) {
    placedAt(world, kEquipment, request.equipment_id, request.idx).auto_flag = request.auto_flag;
    show(world, reply);
}

// ---- Fan services

static void answer(World& world, const FanServiceExecRequest& request, FanServiceExecResponse& reply) {
    beginFanService(world, request.id);
    show(world, reply);
    // Read only after beginFanService(), so that the reply carries the service that has just
    // begun.
    reply.fan_service_exec = savedTown(world).fan_service;
}

static void answer(World& world, const FanServiceImmediateRequest&, FanServiceImmediateResponse& reply) {
    // Ends the service without handing out its prize, which the app fetches with
    // FanServicePrizeRequest.
    finishFanService(world);
    show(world, reply);
    reply.fan_service_exec = savedTown(world).fan_service;
}

static void answer(World& world, const FanServicePrizeRequest&, FanServicePrizeResponse& reply) {
    claimFanServicePrize(world);
    show(world, reply);
}

ANSWERS(TownCalls, ZIzavTownCalls)

}  // namespace sandbox
