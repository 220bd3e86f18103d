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

std::mutex gLock;                                             // workers log too
std::function<void(LogLevel, const std::string&)> gSink;      // gets the lines in place of the terminal
std::function<void(LogLevel, const std::string&)> gListener;  // gets every line, too
std::atomic<bool> gVerbose = false;
std::atomic<int> gErrors = 0, gExceptions = 0;

// The latest lines. A signal handler reads them without the lock, so the last byte of each row is always 0.
constexpr int kKeptLines = 50;
char gKept[kKeptLines][512];
int gOldest = 0;  // the row that the next line replaces

void keep(const std::string& line) {
    char* row = gKept[gOldest];
    size_t length = line.copy(row, sizeof gKept[0] - 1);
    row[length] = 0;
    gOldest = (gOldest + 1) % kKeptLines;
}

}  // namespace

void log(LogLevel level, std::initializer_list<Format::Argument> parts) {
    std::string line;
    for (auto& part : parts) line += part.plain();
    if (level == LogLevel::Error) ++gErrors;
    std::lock_guard lock(gLock);
    if (gListener) gListener(level, line);
    if (gSink) return gSink(level, line);

    static constexpr const char* kNames[] = {"", "warning: ", "error: "};
    char begin[32];
    std::snprintf(begin, sizeof begin, "%9.3f %s", Clock::realTime(), kNames[int(level)]);
    line.insert(0, begin);
    keep(line);
    if (level != LogLevel::Info || gVerbose) std::fprintf(stderr, "%s\n", line.c_str());
}

// ---- LogListener.h and ErrorCount.h

void eachKeptLine(void (*take)(const char* line)) {
    for (int i = 0; i < kKeptLines; ++i)
        if (const char* line = gKept[(gOldest + i) % kKeptLines]; *line) take(line);
}

void setVerbose(bool isVerbose) { gVerbose = isVerbose; }
int errorCount() { return gErrors; }
int exceptionCount() { return gExceptions; }

void setLogListener(std::function<void(LogLevel, const std::string&)> listener) {
    std::lock_guard lock(gLock);
    gListener = std::move(listener);
}

// ---- Log.h

void setLogSink(std::function<void(LogLevel, const std::string&)> sink) {
    std::lock_guard lock(gLock);
    gSink = std::move(sink);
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
