#pragma once

#include "engine/Map.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest

namespace Palvo {

class TempDeck;

// The user's decks and his squad while he arranges them. There is one as long as the screens for that are open.
class OrganizationTempDeckData : public Object {
public:
    using Card = Ref<HttpRequest::SSvPlayerDetail>;
    using Cards = Array<Card>;
    using Decks = Array<Ref<HttpRequest::SSvTeamDeckData>>;

    OrganizationTempDeckData(const Decks& decks, const Cards& squad);  // takes the place of the former one
    static const Ref<OrganizationTempDeckData>& Instance();
    static void Destroy();

    Ref<TempDeck> GetTempDeck(int deckIdx) const;
    const Cards& GetAllPlayerDetail() const { return mAllPlayers; }  // as the server has them
    Cards GetAllPlayerDetailWithReserve(int deckIdx) const;          // all players as this deck has them now

    // What the server answered; without a squad, the former one stays. What was tried in these decks is gone.
    void UpdateDeck(const Decks& decks, const Cards& squad = {});

    void UpdatePlayerDetailKeyLock(const Card& card);  // finds him wherever he is
    void UpdatePlayer(const Card& card);               // takes over that a player got better or wears something else

private:
    Map<int, Ref<TempDeck>> mDecks;
    Cards mAllPlayers;
};

}  // namespace Palvo
