// What players wear.
#include "api/Wear.h"
#include "api/Team.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Wear.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;
using namespace Palvo::HttpRequest::Wear;

namespace sandbox {

static void answer(World& world, const UserWearListRequest&, UserWearListResponse& reply) {
    reply.wears = closetOf(world);
    reply.equip_list = wornOf(world);
    reply.item_list = world.career().items;
    reply.selected_retirement_num_at_once = 30;
    reply.wear_count_max = {100, 100, 100};
}

static void answer(World& world, const WearEquipRequest& request, WearEquipResponse& reply) {
    const Piece& piece = pieceOf(world, request.wear_id);
    reply.player_detail = world.player(request.player_id);
    reply.removed_player = wearerOf(world, request.wear_id);
    if (reply.removed_player) takeOff(*reply.removed_player, request.wear_id);
    putOn(world, *reply.player_detail, piece);
    world.did(Deed::EquippedWear);
    reply.equip_list = wornOf(world);
}

static void answer(World& world, const WearRemoveRequest& request, WearRemoveResponse& reply) {
    reply.player_detail = world.player(request.player_id);
    takeOff(*reply.player_detail, request.wear_id);
    reply.equip_list = wornOf(world);
}

static void answer(World& world, const WearAllRemoveRequest& request, WearAllRemoveResponse& reply) {
    reply.player_detail = world.player(request.player_id);
    for (auto& piece : reply.player_detail->wears) piece = Piece(0);
}

static void answer(World& world, const WearSelectRemoveRequest& request, WearSelectRemoveResponse& reply) {
    for (int64_t piece : request.wear_id)
        if (auto player = wearerOf(world, piece)) takeOff(*player, piece);
    reply.equip_list = wornOf(world);
}

// Gone for good; what somebody wears stays.
static void giveAway(World& world, const Array<int64_t>& pieces) {
    for (int64_t piece : pieces) {
        if (wearerOf(world, piece)) refuse("TEAM_PLAYER_ERROR", "選手が装備しているウェアです。");
        world.career().wears.removeAt(int(&pieceOf(world, piece) - world.career().wears.begin()));
    }
}

// Each piece that is used up is worth a level.
static void answer(World& world, const WearImproveRequest& request, WearImproveResponse& reply) {
    giveAway(world, request.material_wear_ids);
    Piece& piece = pieceOf(world, request.wear_id);
    int64_t& level = piece[GameDef::WEAR_VALUE_TYPE_LEVEL];
    level = std::min<int64_t>(level + request.material_wear_ids.size(), rowOf(world, piece).lv_max);
    world.did(Deed::ImprovedWear);
    reply.player_detail = wearerOf(world, request.wear_id);
    if (reply.player_detail) putOn(world, *reply.player_detail, piece);
    reply.wears = closetOf(world);
    reply.equip_list = wornOf(world);
}

static void answer(World& world, const WearSellRequest& request, WearSellResponse& reply) {
    for (int64_t piece : request.wear_id) {
        int rarity = rowOf(world, pieceOf(world, piece)).rarity;
        for (auto& row : world.master().c3->WearRarity)
            if (row->rarity == rarity) world.give(row->sell_prize);
    }
    giveAway(world, request.wear_id);
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;
    reply.item_list = world.career().items;
}

static void answer(World& world, const WearSetEffectInfoRequest& request, WearSetEffectInfoResponse& reply) {
    auto& rows = world.master().c3->Wear;
    auto* own = rows.find([&](auto& row) { return row->id == request.wear_base_id; });
    for (auto& row : rows) {
        if (!own || !row->group_id || row->group_id != (*own)->group_id) continue;
        auto part = New<SSvWearHoldInfo>();
        part->wear_id = row->id;
        part->hold_flg =
            world.career().wears.find([&](auto& piece) { return piece[GameDef::WEAR_VALUE_TYPE_WEAR_ID] == row->id; }) != nullptr;
        reply.hold_wear.add(part);
    }
}

ANSWERS(TeamCalls, WearCalls)

}  // namespace sandbox
