#pragma once

#include "engine/Format.h"

#include <functional>

// logError is our own fault and fails a test that did not expect it; logWarning is for what the system logs and goes on.
// Secrets are never logged. The arguments are put one after the other.
namespace engine {

enum class LogLevel { Info, Warning, Error };

void log(LogLevel level, std::initializer_list<Format::Argument> parts);
// The sink gets all lines in place of the terminal. Without a sink, the terminal gets them again.
void setLogSink(std::function<void(LogLevel, const std::string&)> sink);

// Runs f; what it throws is logged with the place, and false returned.
template <class F>
bool guarded(F&& f);

void logCurrentException();

}  // namespace engine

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
