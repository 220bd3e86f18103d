#pragma once

#include "engine/Routine.h"

namespace engine {

// Tells a watcher, while it lives, that the routine has thrown, and what.
void watchFailure(Task& task, Object& watcher, void (*failed)(Object& watcher, const String& message));

}  // namespace engine
