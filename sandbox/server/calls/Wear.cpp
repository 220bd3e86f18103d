// What players wear.
#include "api/Wear.h"
#include "api/Team.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Purse.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Wear.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Team;
using namespace Palvo::HttpRequest::Wear;

namespace sandbox {

constexpr int kMostSold = 30;  // at once

static void answer(World& world, const UserWearListRequest&, UserWearListResponse& reply) {
    reply.wears = closetOf(world);
    reply.equip_list = wornOf(world);
    reply.item_list = world.career().items;
    reply.selected_retirement_num_at_once = kMostSold;
    reply.wear_count_max = {kMostWears, kMostWears, kMostWears};  // one for each part of the outfit
}

// The player with what his coaches teach him.
static Ref<SSvPlayerDetail> shown(World& world, int64_t player) {
    return coached(world.career(), *world.player(player), world.master());
}

static void answer(World& world, const WearEquipRequest& request, WearEquipResponse& reply) {
    const Piece& piece = pieceOf(world, request.wear_id);
    reply.removed_player = takeOff(world, request.wear_id);
    putOn(world, *world.player(request.player_id), piece);
    reply.player_detail = shown(world, request.player_id);
    world.did(Deed::EquippedWear);
    reply.equip_list = wornOf(world);
}

static void answer(World& world, const WearRemoveRequest& request, WearRemoveResponse& reply) {
    takeOff(world, request.wear_id);
    reply.player_detail = shown(world, request.player_id);
    reply.equip_list = wornOf(world);
}

static void answer(World& world, const WearAllRemoveRequest& request, WearAllRemoveResponse& reply) {
    // takeOff() empties a place in this list, and doesn't remove it.
    for (auto& piece : world.player(request.player_id)->wears)
        if (!piece.empty()) takeOff(world, piece[GameDef::WEAR_VALUE_TYPE_UNIQ_ID]);
    reply.player_detail = shown(world, request.player_id);
}

static void answer(World& world, const WearSelectRemoveRequest& request, WearSelectRemoveResponse& reply) {
    for (int64_t piece : request.wear_id) takeOff(world, piece);
    reply.equip_list = wornOf(world);
}

// Removes pieces from the club for good. Players who wear them take them off.
static void giveAway(World& world, const Array<int64_t>& pieces) {
    auto& owned = world.career().wears;
    for (int64_t id : pieces) {
        takeOff(world, id);
        const Piece* piece = &pieceOf(world, id);  // always lies in `owned`: an unknown piece is refused
        owned.removeAt(int(piece - owned.begin()));
    }
}

// Each piece that is used up is worth a level.
static void answer(World& world, const WearImproveRequest& request, WearImproveResponse& reply) {
    // No reference, since giveAway() moves the pieces in their list. A copy shares the values, so the user's own piece changes.
    Piece piece = pieceOf(world, request.wear_id);
    auto& kind = rowOf(world, piece);

    for (int64_t material : request.material_wear_ids)
        if (material == request.wear_id || rowOf(world, pieceOf(world, material)).id != kind.id)
            refuse("WEAR_IMPROVE_OTHER_WEAR", "この素材は使えません。");

    piece[GameDef::WEAR_VALUE_TYPE_LEVEL] += request.material_wear_ids.size();
    if (piece[GameDef::WEAR_VALUE_TYPE_LEVEL] > kind.lv_max) refuse("WEAR_IMPROVE_MAX", "これ以上改良できません。");

    giveAway(world, request.material_wear_ids);
    world.did(Deed::ImprovedWear);

    if (auto wearer = wearerOf(world, request.wear_id)) {
        putOn(world, *wearer, piece);  // again, since what he wears is a copy that still has the old level
        reply.player_detail = shown(world, wearer->uniq_id);
    }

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
    showPurse(world, reply);
}

// Lists the set to which a piece belongs, and says which of its pieces the club has.
static void answer(World& world, const WearSetEffectInfoRequest& request, WearSetEffectInfoResponse& reply) {
    auto& rows = world.master().c3->Wear;
    auto* asked = rows.find([&](auto& row) { return row->id == request.wear_base_id; });
    for (auto& row : rows) {
        if (!asked || !row->group_id || row->group_id != (*asked)->group_id) continue;
        auto part = New<SSvWearHoldInfo>();
        part->wear_id = row->id;
        part->hold_flg =
            world.career().wears.find([&](auto& piece) { return piece[GameDef::WEAR_VALUE_TYPE_WEAR_ID] == row->id; }) != nullptr;
        reply.hold_wear.add(part);
    }
}

ANSWERS(TeamCalls, WearCalls)

}  // namespace sandbox
