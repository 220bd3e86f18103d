#pragma once

#include "engine/Format.h"

#include <functional>

// The log, for any thread. Secrets are never logged. Who watches it finds more in LogListener.h and ErrorCount.h.
namespace engine {

enum class LogLevel { Info, Warning, Error };

void log(LogLevel level, std::initializer_list<Format::Argument> parts);
// The sink gets all lines in place of the terminal. Without a sink, the terminal gets them again.
void setLogSink(std::function<void(LogLevel, const std::string&)> sink);

// Runs f; what it throws is logged with the place, and false returned.
template <class F>
bool guarded(F&& f);

void logCurrentException();  // for a catch block

}  // namespace engine

// All three put their arguments one after the other. logError is for a fault of our own, and fails a test that didn't expect it;
// logWarning is for what the game survives by design.
template <class... A>
void logInfo(const A&... parts) {
    engine::log(engine::LogLevel::Info, {parts...});
}
template <class... A>
void logWarning(const A&... parts) {
    engine::log(engine::LogLevel::Warning, {parts...});
}
template <class... A>
void logError(const A&... parts) {
    engine::log(engine::LogLevel::Error, {parts...});
}

template <class F>
bool engine::guarded(F&& f) {
    try {
        f();
        return true;
    } catch (...) {
        logCurrentException();
        return false;
    }
}
