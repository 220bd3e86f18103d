/*
 * Answers questions about a player by looking up his uniq_id in the lists of the reply, and
 * changes the list of players after a sale or an update. CanSell builds on CanMove, which itself
 * asks the rental, national and deck checks, so a change to one of these reaches both.
 */
#include "model/features/PlayerListModel.h"

#include "api/Player.h"
#include "api/Prize.h"
#include "model/ext/Cards.h"
#include "model/ext/Growth.h"
#include "model/ext/Players.h"

namespace Palvo {

using namespace HttpRequest;

bool PlayerListModel::IsRental(const Player& player) const {
    return SSvExt::IsRental(player) || Data->rental_list.contains(player->uniq_id);
}
bool PlayerListModel::IsINTLC(const Player& player) const { return Data->player_uid_list_in_national.contains(player->uniq_id); }
bool PlayerListModel::IsTROVEX(const Player& player) const { return Data->player_uid_list_in_trovex.contains(player->uniq_id); }
bool PlayerListModel::IsOrganized(const Player& player) const {
    return KeptPlayers(Data).contains(player->uniq_id) || !DecksOf(player).empty();
}
bool PlayerListModel::IsNew(const Player& player) const { return Data->new_player_u_ids.contains(player->uniq_id); }
bool PlayerListModel::IsPreset(const Player& player) const { return Data->preset_player_uid_list.contains(player->uniq_id); }

bool PlayerListModel::CanMove(const Player& player) const {
    // IsTROVEX and IsPreset have no say in this.
    return !ExtIsTransferTraining(player) && !IsRorizirodi(player) && !IsRental(player) && !IsINTLC(player) &&
           !IsOrganized(player);
}

// The lock f_lock stops only the sale: a locked player can still move, and enhancement has a lock
// of its own.
bool PlayerListModel::CanSell(const Player& player) const { return player->f_lock != 1 && CanMove(player); }

bool PlayerListModel::CanEnhance(const Player& player) const {
    return !player->f_lock_enha && ExtHasEnhancement(player, Data->item_list, PosCoin(Data, IsZIzav(player)));
}

Array<int> PlayerListModel::DecksOf(const Player& player) const {
    // Gives the deck_idx of the decks, not their places in the list. It is empty for a player in
    // no deck, which IsOrganized relies on.
    return Data->deck_player_info_list.where([&](auto& deck) { return deck->player_uid_list.contains(player->uniq_id); })
        .map([](auto& deck) { return deck->deck_idx; });
}

void PlayerListModel::Remove(const Array<Player>& players) {
    Data->player_detail_list = Data->player_detail_list.where([&](auto& one) { return !players.contains(one); });
}

void PlayerListModel::Replace(const Player& player) {
    // `one` is a reference, so the entry itself is replaced and keeps its place. A player who
    // isn't in the list isn't added.
    for (auto& one : Data->player_detail_list)
        if (one->uniq_id == player->uniq_id) one = player;
}

}  // namespace Palvo
