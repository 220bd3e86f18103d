#pragma once

#include "api/Deck.h"

namespace Palvo::Scenes::Organization {

// A deck that is chosen on one screen for another, which clears the flag once it has taken it.
struct DeckSelectionData : Object {
    Ref<HttpRequest::SSvTeamDeckData> mData;
    bool mDirty = false;

    void StoreData(const Ref<HttpRequest::SSvTeamDeckData>& deck) {
        mData = deck;
        mDirty = true;
    }
};

}  // namespace Palvo::Scenes::Organization
