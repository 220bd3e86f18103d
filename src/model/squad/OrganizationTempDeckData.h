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

    // Makes these decks anew, as the server has them: what the user has tried in them is lost. Without a squad, the former one
    // stays.
    void UpdateDeck(const Decks& decks, const Cards& squad = {});

    // These two take over a change of one player, in all decks and in the squad.
    void UpdatePlayerDetailKeyLock(const Card& card);  // whether he is locked
    void UpdatePlayer(const Card& card);               // that he got better or wears something else

private:
    Map<int, Ref<TempDeck>> mDecks;
    Cards mAllPlayers;
};

}  // namespace Palvo
