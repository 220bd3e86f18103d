#pragma once

#include "model/ext/Evaluation.h"

namespace Palvo {
class ClManagerData;
}

namespace Palvo::HttpRequest {
struct SSvParamaterBuff;

// What the assistant coach adds to players and teams, and the coaches of a deck.
inline namespace SSvExt {

using AcBuffFlgs = std::array<bool, 6>;  // for each axis of the radar, whether the assistant raises it

// Whether he is one of the assistant's pupils: his tactics, his position and his play style fit.
bool ExtIsChildrenPlayer(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& assistant);
// What this assistant would add to the player. The bonuses that the card has may be those of another one.
AcBuffs ExtCalcExtAcBuffs(const Ref<SSvPlayerDetail>& card, const Ref<ClManagerData>& assistant);

AcBuffFlgs ExtGetAcBuffFlgs4Player(const Ref<SSvPlayerDetail>& card);
// Without an assistant, the one of the deck counts.
AcBuffFlgs ExtGetAcBuffFlgs4Team(const Ref<SSvTeamDeckData>& deck, Ref<ClManagerData> assistant = {});
// The deck's radar, with a mark on each axis that the assistant raises.
EvaluateGraph team_evaluation(const Ref<SSvTeamDeckData>& deck, const Ref<ClManagerData>& assistant = {});

// The deck with this number, and its manager and assistant. Without such a deck, all are none.
Ref<SSvTeamDeckData> DeckOf(const Array<Ref<SSvTeamDeckData>>& decks, int deckIdx);
Ref<ClManagerData> ExtGetManagerData(const Ref<SSvTeamDeckData>& deck);
Ref<ClManagerData> ExtGetAssistantData(const Ref<SSvTeamDeckData>& deck);

// A player who doesn't fit his position well (`fit` below 1) gets less of a bonus. This is the full bonus, times 1000. It is
// kept in the record, so that a player who is moved again and again doesn't lose a bit of it each time.
int ExtGetInitBuffValue(SSvParamaterBuff& buff, float fit);
int ExtCalcParamVal(int valueM1000, float fit);  // what is left of the full bonus

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
