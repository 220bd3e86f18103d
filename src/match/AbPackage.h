#pragma once

#include "engine/Routine.h"

// Ends when the package, and what it needs, is loaded or can't be had. It is one step of the loading bar.
Routine LoadAbPackage(String name);
void UnloadAbPackage(const String& name);
