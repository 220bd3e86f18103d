#pragma once

#include "model/open/Page.h"

// What the shops ask and offer beside their goods.
namespace Palvo::Scenes {

// Both ask for a date of birth. The screen below receives it as the result; none when the user goes back.
namespace AgeVerification {
struct Result : Object { int year = 0, month = 0, day = 0; };
struct Args : Overlay<"AgeVerification"> { int year = 1970, month = 1, day = 1; };           // typed
}
namespace AgeVerificationWindow {
struct Builder : Overlay<"AgeVerificationWindow"> { int year = 0, month = 0, day = 0; };     // chosen, without the day
}

namespace PellaWeb { struct Builder : Page<"PellaWeb"> {}; }       // offers of the maker's other games

}  // namespace Palvo::Scenes
