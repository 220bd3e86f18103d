#include "sandbox/server/rules/Wear.h"

#include "sandbox/server/Answers.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

void fillCloset(Career& career, const Master& master) {
    career.wears = Array<Piece>(0);
    for (auto& row : master.c3->Wear)
        for (int copy = 0; copy < 2; ++copy)
            career.wears.add({++career.last_uid, row->id, copy, copy && row->rarity > 3 ? 1 : 0});
}

const Common::SSvWear& rowOf(World& world, const Piece& piece) {
    return world.master().wear(int(piece[GameDef::WEAR_VALUE_TYPE_WEAR_ID]));
}

Piece& pieceOf(World& world, int64_t uniqId) {
    auto* piece = world.career().wears.find([&](auto& p) { return p[GameDef::WEAR_VALUE_TYPE_UNIQ_ID] == uniqId; });
    if (!piece) refuse("DATA_NOT_EXIST", "このウェアは持っていません。");
    return *piece;
}

Array<Array<Piece>> closetOf(World& world) {
    Array<Array<Piece>> parts = {Array<Piece>(0), Array<Piece>(0), Array<Piece>(0)};
    for (auto& piece : world.career().wears) parts[rowOf(world, piece).part - 1].add(piece);
    return parts;
}

static bool isWorn(const SSvPlayerDetail& player, int64_t uniqId) {
    return player.wears.find([&](auto& piece) { return piece.get(0) == uniqId; }) != nullptr;
}

Ref<SSvPlayerDetail> wearerOf(World& world, int64_t uniqId) {
    auto* player = world.career().players.find([&](auto& p) { return isWorn(*p, uniqId); });
    return player ? *player : nullptr;
}

Array<Ref<SSvWearEquip>> wornOf(World& world) {
    Array<Ref<SSvWearEquip>> worn(0);
    for (auto& player : world.career().players)
        for (auto& piece : player->wears) {
            if (piece.empty()) continue;
            worn.add(New<SSvWearEquip>());
            worn.last()->wear_uid = piece[0];
            worn.last()->player_uid = player->uniq_id;
            worn.last()->player_name = player->name;
            worn.last()->player_pos_id = player->pos_id;
        }
    return worn;
}

void putOn(World& world, SSvPlayerDetail& player, const Piece& piece) { player.wears[rowOf(world, piece).part - 1] = piece; }

void takeOff(SSvPlayerDetail& player, int64_t uniqId) {
    for (auto& piece : player.wears)
        if (piece.get(0) == uniqId) piece = Piece(0);
}

}  // namespace sandbox
