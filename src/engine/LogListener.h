#pragma once

#include "engine/Log.h"

namespace engine {

void setVerbose(bool isVerbose);  // unless it is verbose, the terminal gets only warnings and errors

// Hears every line, on the thread that logs it; the terminal or the sink gets it as well. The listener must not log itself.
void setLogListener(std::function<void(LogLevel, const std::string&)> listener);

// The last 50 lines, the oldest first, also those that the terminal didn't get. A signal handler may call it.
void eachKeptLine(void (*take)(const char* line));

}  // namespace engine
