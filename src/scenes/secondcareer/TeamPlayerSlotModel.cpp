/*
 * Keeps the slots for players and answers questions about a player: whether he is in a slot, what
 * he costs, and whether the user accepts what moving him undoes. Players are matched by uniq_id,
 * so two objects for the same player count as one. Only the fallback in CostOf goes by position.
 */
#include "scenes/secondcareer/TeamPlayerSlotModel.h"

#include "api/Player.h"
#include "model/ext/Wear.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::ZIzavHumanResource {

using namespace HttpRequest;

void TeamPlayerSlotModel::addSlot(int number, bool isOpen, int medals, const Player& player) {
    auto slot = New<PlayerSlot>();
    slot->mSlot = number;
    slot->mIsUnlock = isOpen;
    slot->mUnlockMedal = medals;
    slot->mPlayerDetail = player;
    // An empty slot has no player, so he is tested before his id is read.
    slot->mIsINTLC = player && PlayerUidListInNational.contains(player->uniq_id);
    SlotList.add(slot);
}

bool TeamPlayerSlotModel::IsInSlot(const Player& player) const {
    return SlotList.find([&](auto& slot) { return slot->mPlayerDetail && slot->mPlayerDetail->uniq_id == player->uniq_id; });
}

// The costs go by the player's id. Where they have no ids, they stand in the same order as the players.
Ref<ZIzavHumanRsrc::SSvZMRentalCostFromKLD> TeamPlayerSlotModel::CostOf(const Player& player) const {
    if (auto* his = CostList.find([&](auto& cost) { return cost->uid == player->uniq_id; })) return *his;
    // A cost in his place that has an id belongs to another player, so the result is then null.
    auto beside = CostList.get(PlayerList.indexOf(player));
    return beside && !beside->uid ? beside : nullptr;
}

// Asks up to two questions, one after the other, and a refusal ends it without calling `agreed`.
// If neither applies, `agreed` is called without asking. The parameters are taken by value,
// because the routine can wait for an answer long after the caller has gone on.
Routine TeamPlayerSlotModel::WarnOfLosing(Player player, Callback<> agreed) {
    using Base = Palvo::Scene::Base;
    if (PresetPlayerUIds.contains(player->uniq_id) && !co_await Base::Confirm(T("preset_setting_kld_release_confirm_msg")))
        co_return;
    if (IsEquipWearEvenOne(player) && !co_await Base::Confirm(T("wear_quick_dialog_move_to_zizav"))) co_return;
    agreed();
}

}  // namespace Palvo::Scenes::ZIzavHumanResource
