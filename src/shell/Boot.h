#pragma once

#include "engine/String.h"

namespace Palvo {

// Makes the managers that stay for as long as the game runs, and the root of the user interface; then opens the first scene.
void Boot(const String& firstScene = "Init");

// What the options ask for; to be called when they change.
void ApplyOptions();  // all of it, and the frame rate
void ApplyScreenResolution();
void ApplyVolumes();

}  // namespace Palvo
