#pragma once

#include "engine/Routine.h"

// Ends when the package, and what it needs, is loaded or can't be had.
Routine LoadAbPackage(String name);
