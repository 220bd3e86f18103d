#pragma once

#include "engine/Array.h"
#include "engine/Routine.h"

// Ends when the package, and what it needs, is loaded or can't be had. It is one step of the loading bar.
Routine LoadAbPackage(String name);
Routine LoadAbPackages(Array<String> names);  // loads all in one step: each once, and none that the host lacks
void UnloadAbPackage(const String& name);
