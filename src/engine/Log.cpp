#include "engine/Log.h"

#include "engine/Clock.h"
#include "engine/ErrorCount.h"
#include "engine/LogListener.h"
#include "engine/Object.h"

#include <atomic>
#include <cstdio>
#include <mutex>

namespace engine {
namespace {

std::mutex gLock;  // workers log too
std::function<void(LogLevel, const std::string&)> gSink, gListener;
std::atomic<bool> gVerbose = false;
std::atomic<int> gErrors = 0, gExceptions = 0;

}  // namespace

void log(LogLevel level, std::initializer_list<Format::Argument> parts) {
    std::string line;
    for (auto& part : parts) line += part.plain();
    if (level == LogLevel::Error) ++gErrors;
    std::lock_guard lock(gLock);
    if (gListener) gListener(level, line);
    if (gSink) return gSink(level, line);
    if (level == LogLevel::Info && !gVerbose) return;
    static constexpr const char* kNames[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%9.3f %s%s\n", Clock::realTime(), kNames[int(level)], line.c_str());
}

void setVerbose(bool isVerbose) { gVerbose = isVerbose; }
int errorCount() { return gErrors; }
int exceptionCount() { return gExceptions; }

void setLogSink(std::function<void(LogLevel, const std::string&)> sink) {
    std::lock_guard lock(gLock);
    gSink = std::move(sink);
}

void setLogListener(std::function<void(LogLevel, const std::string&)> listener) {
    std::lock_guard lock(gLock);
    gListener = std::move(listener);
}

void logCurrentException() {
    ++gExceptions;
    try {
        throw;
    } catch (const NoneError& e) {
        logError(e.what(), e.backtrace());
    } catch (const std::exception& e) {
        logError(e.what());
    } catch (...) {
        logError("an unknown exception");
    }
}

}  // namespace engine
