#pragma once

#include "engine/Callback.h"
#include "engine/String.h"

// Rewards for playing the maker's other games.
struct PellaWebExtentions {
    static void OpenPellaWebOfferWall(const Callback<>& closed);
    static void OnMsgRevCallback(const String& msg_url);  // an offer that is chosen opens in the browser
    static String GetOfferWallUrl();                      // the signed address for this account; empty when there are no offers
};
