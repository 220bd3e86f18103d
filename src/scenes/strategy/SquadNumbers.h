#pragma once

#include "model/open/SquadNumbers.h"

namespace Palvo::HttpRequest {
struct SSvDecks;
}

// What the screens for squad numbers ask of their model.
namespace Palvo::Scenes::SquadNumbers {

// The deck that is being edited. The second career and a national team have a single squad, which counts as their only deck.
Ref<HttpRequest::SSvDecks> DeckOf(const SquadNumberState& state);
bool HasDecks(const SquadNumberState& state);
int64_t WearerIn(const HttpRequest::SSvDecks& deck, int number);  // 0 when nobody wears it
Ref<HttpRequest::SSvPlayerDetail> PlayerOf(const SquadNumberState& state, int64_t uid);

// The other decks in which somebody else than this player wears the number that he is to get.
Array<Ref<HttpRequest::SSvDecks>> ConflictsOf(const SquadNumberState& state, int64_t uid);

// For another of these screens, which goes on with the same state.
template <class Builder>
Ref<Builder> builderWith(const SquadNumberState& state) {
    auto next = New<Builder>();
    static_cast<SquadNumberState&>(*next) = state;
    return next;
}

}  // namespace Palvo::Scenes::SquadNumbers
