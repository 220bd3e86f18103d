/*
 * Keeps a working copy of each deck by its index, beside the squad from which the cards of players
 * are taken. The newest object is the shared instance, which holds itself alive until another is
 * made or Destroy is called.
 */
#include "model/squad/OrganizationTempDeckData.h"

#include "api/Deck.h"
#include "api/Player.h"
#include "model/squad/TempDeck.h"

namespace Palvo {

static Ref<OrganizationTempDeckData> gInstance;

OrganizationTempDeckData::OrganizationTempDeckData(const Decks& decks, const Cards& squad) {
    UpdateDeck(decks, squad);
    gInstance = this;
}

const Ref<OrganizationTempDeckData>& OrganizationTempDeckData::Instance() { return gInstance; }
void OrganizationTempDeckData::Destroy() { gInstance = nullptr; }

Ref<TempDeck> OrganizationTempDeckData::GetTempDeck(int deckIdx) const { return mDecks.get(deckIdx); }

OrganizationTempDeckData::Cards OrganizationTempDeckData::GetAllPlayerDetailWithReserve(int deckIdx) const {
    auto deck = GetTempDeck(deckIdx);
    return mAllPlayers.map([&](auto& card) {
        // The deck is used unchecked, so deckIdx must be that of a deck held here.
        if (auto inDeck = deck->GetPlayerDetail(card->uniq_id)) return inDeck;

        // Who isn't in this deck is a reserve. If the server still has him at a place, he gets the card of a reserve.
        constexpr int kReserve = 0;
        bool isReserveOnServer = card->pos_idx < 1;
        return isReserveOnServer ? card : deck->CardAt(kReserve, card);
    });
}

void OrganizationTempDeckData::UpdateDeck(const Decks& decks, const Cards& squad) {
    // The squad comes first, because the new decks look up cards in it. Decks that are not in the
    // list stay as they are.
    if (squad) mAllPlayers = squad;
    for (auto& deck : decks) mDecks[deck->deck_idx] = New<TempDeck>(deck, mAllPlayers);
}

void OrganizationTempDeckData::UpdatePlayerDetailKeyLock(const Card& card) {
    auto lock = [&](const Card& one) {
        // Only the flag is written, so the card keeps its place and bonuses.
        if (one && one->uniq_id == card->uniq_id) one->f_lock = card->f_lock;
    };
    for (auto& [_, deck] : mDecks) lock(deck->GetPlayerDetail(card->uniq_id));
    for (auto& one : mAllPlayers) lock(one);
}

void OrganizationTempDeckData::UpdatePlayer(const Card& card) {
    // Each deck that has him works out the card anew for his place there, while the squad takes
    // the card as given.
    for (auto& [_, deck] : mDecks) deck->UpdatePlayer(card);
    for (auto& one : mAllPlayers)
        if (one->uniq_id == card->uniq_id) one = card;
}

}  // namespace Palvo
