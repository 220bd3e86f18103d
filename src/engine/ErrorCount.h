#pragma once

namespace engine {

// How often logError has been called, on any thread. Unattended runs fail by it.
int errorCount();
int exceptionCount();  // those of them that were uncaught exceptions

}  // namespace engine
