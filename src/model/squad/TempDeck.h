#pragma once

#include "model/FormationComboUtil.h"
#include "model/ext/TeamEvaluation.h"

namespace Palvo::HttpRequest {
struct SSvPosition;
}

namespace Palvo {

// A deck while its user arranges it. Its places are 1 to 11 on the pitch and 12 to 20 on the bench. It has cards of its own,
// so that nothing of this shows in other decks and lists.
class TempDeck : public Object {
public:
    using Card = Ref<HttpRequest::SSvPlayerDetail>;
    using Cards = Array<Card>;
    using Formation = Ref<HttpRequest::Common::SSvFormationBase>;

    TempDeck(const Ref<HttpRequest::SSvTeamDeckData>& deck, const Cards& squad);

    // The deck as the server has it, but for the tasks of the players, which ChangePlayer() passes on.
    Ref<HttpRequest::SSvTeamDeckData> ssvDeck;
    Array<Array<Ref<HttpRequest::SSvPosition>>> PosList;  // where its places lie, in plan A and in plan B

    // ---- Who plays

    const Cards& GetPlayerDetailList() const { return mCards; }  // one for each place; a free place has a card that `is_empty`
    Cards GetFieldDetails() const;                               // who stands on the pitch
    Card GetPlayerDetail(int64_t uid) const;                     // none for a player who isn't in the deck
    int GetPlayerPosIdx(int64_t uid) const;                      // 0 for a player who isn't in the deck
    Array<int64_t> GetUidList() const;                           // as the server takes it: one for each place, 0 for a free one
    bool IsChanged() const;                                      // whether the user has changed it since the server had it
    Formation GetFormation() const;

    // ---- What it is worth

    FormationComboUtil::ValidCombo GetValidFormationCombo() const;
    HttpRequest::TeamGraph CalcTeamEvalGraph() const;
    TempDeck With(int formationId, int tacticsId) const;  // the deck as it would be; 0 leaves what it has

    // ---- Changing it

    // Lets two players change places. One of them may be in reserve, but a free place can't be swapped. Whoever takes the place
    // of a starter also takes over his tasks: captain, kicks and key men.
    void ChangePlayer(const Card& one, const Card& other);
    // What ChangePlayer() would bring, while a finger drags: the other player as he would be, and the team.
    struct Trial {
        Card player;
        HttpRequest::TeamGraph team;
    };
    Trial TryPlayer(const Card& one, const Card& other) const;

    void PositionEdit(int64_t uid, const Ref<HttpRequest::SSvPosition>& position, int plan);  // `plan` 0 is plan A
    void UpdatePlayer(const Card& card);              // takes over that a player got better or wears something else
    Card CardAt(int posIdx, const Card& card) const;  // the player as he would be at this place; 0 is the reserve

private:
    bool canSwap(const Card& one, const Card& other) const;
    Card swap(const Card& one, const Card& other);  // returns the other card, as it is at its new place
    void updateBandieraBonuses();
    // The same as CardAt(), for a card whose bonuses still follow an old formation.
    Card moved(const Card& card, const Formation& oldFormation, int posIdx) const;

    Cards mCards;
    Array<int64_t> mRolls, mKeyMen;  // who has which task on the server
};

TempDeck::Card FreePlace(int posIdx);  // the card of a place that nobody has

}  // namespace Palvo
