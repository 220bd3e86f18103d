#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"

class Node;

namespace Palvo::Scenes::Gacha {

inline constexpr float kTutorialTapWait = .7f;

// Nothing but this can be tapped, until it is: `onClick` is what its tap calls.
Routine LeadTo(Node* target, Callback<>* onClick);

}  // namespace Palvo::Scenes::Gacha
