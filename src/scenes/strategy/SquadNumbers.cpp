/*
 * Answers questions about decks, players and numbers from the data that the state's model holds,
 * without changing that data. ConflictsOf builds on the others: DeckOf settles which deck is being
 * edited, and WearerIn tells for each deck who has the number. PlayerOf then turns such an id into
 * a player.
 */
#include "scenes/strategy/SquadNumbers.h"

#include "api/Deck.h"
#include "api/Player.h"
#include "api/Team.h"
#include "model/features/Models.h"

namespace Palvo::Scenes::SquadNumbers {

using namespace HttpRequest;

bool HasDecks(const SquadNumberState& state) { return !state.mModel->Data->decks.empty(); }

Ref<SSvDecks> DeckOf(const SquadNumberState& state) {
    auto& data = *state.mModel->Data;
    // A chosen deck id of 0 means that none was picked, and the active deck stands in.
    int index = state.mSelectDeckId ? state.mSelectDeckId : data.active_deck_idx;
    if (auto* deck = data.decks.find([&](auto& one) { return one->deck_idx == index; })) return *deck;
    auto squad = New<SSvDecks>();
    squad->player_detail_list = data.player_detail_list;
    squad->player_number_list = data.player_number_list;
    return squad;
}

int64_t WearerIn(const SSvDecks& deck, int number) {
    auto* shirt = deck.player_number_list.find([&](auto& one) { return one->number == number; });
    return shirt ? (*shirt)->uniq_id : 0;
}

Ref<SSvPlayerDetail> PlayerOf(const SquadNumberState& state, int64_t uid) {
    auto& data = *state.mModel->Data;
    // The players of a single squad come in a list of their own.
    auto& all = HasDecks(state) ? data.all_player_detail_list : data.player_detail_list;
    auto* player = all.find([&](auto& one) { return one->uniq_id == uid; });
    return player ? *player : nullptr;
}

Array<Ref<SSvDecks>> ConflictsOf(const SquadNumberState& state, int64_t uid) {
    // The edited deck is looked up once, as the lambda is made, and not again for each deck.
    return state.mModel->Data->decks.where([&, edited = DeckOf(state)](auto& deck) {
        int64_t wearer = WearerIn(*deck, state.mNum);
        return deck != edited && wearer && wearer != uid;
    });
}

}  // namespace Palvo::Scenes::SquadNumbers
