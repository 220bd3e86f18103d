#pragma once

#include "api/Deck.h"

namespace Palvo::Scenes::Organization {

// Hands a deck on: one screen lets the user choose it and stores it here, another screen takes it and clears mDirty.
struct DeckSelectionData : Object {
    Ref<HttpRequest::SSvTeamDeckData> mData;
    bool mDirty = false;

    void StoreData(const Ref<HttpRequest::SSvTeamDeckData>& deck) {
        mData = deck;
        mDirty = true;
    }
};

}  // namespace Palvo::Scenes::Organization
