#pragma once

#include "engine/Log.h"

namespace engine {

void setVerbose(bool isVerbose);  // unless it is verbose, the terminal gets only warnings and errors

// Hears every line besides the terminal or the sink, on the thread that logs it. It must not log itself.
void setLogListener(std::function<void(LogLevel, const std::string&)> listener);

}  // namespace engine
