#pragma once

namespace engine {

// How often logError has been called, on any thread. Unattended runs fail by it. Counted in Log.cpp.
int errorCount();
int exceptionCount();  // how many of them were uncaught exceptions

}  // namespace engine
