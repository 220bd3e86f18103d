#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"

class Node;

namespace Palvo::Scenes::Gacha {

inline constexpr float kTutorialTapWait = .7f;  // seconds after which the tutorial goes on without a tap

// Waits until the user has tapped the target, and lets him tap nothing else. `onClick` is the callback of that tap.
Routine LeadTo(Node* target, Callback<>* onClick);

}  // namespace Palvo::Scenes::Gacha
