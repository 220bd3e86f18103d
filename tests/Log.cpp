/*
 * Listens to the engine's log during tests and turns unexpected errors into failures. watchLog()
 * installs onLine(), which keeps each line and compares errors with the texts given to
 * expectError(). checkExpectedErrors() then reports the texts that never came. As lines can arrive
 * from several threads, all access to the shared state holds its lock.
 */
#include "tests/Log.h"

#include "engine/Log.h"

#include <gtest/gtest.h>

#include <mutex>
#include <set>

using engine::LogLevel;

namespace {

struct Expected {
    std::string text;
    bool hasCome = false;
};

struct Watch {
    std::mutex lock;  // workers log too
    std::vector<Expected> expected;
    std::set<std::string> reported;  // a fault in OnFrame repeats in every frame
    std::string lines, complaints;
};

Watch& gWatch = *new Watch;  // destructors still log at exit

void onLine(LogLevel level, const std::string& line) {
    std::lock_guard lock(gWatch.lock);
    gWatch.lines += line + "\n";
    // Expected errors are kept here too, so takeComplaints() returns them as well.
    if (level != LogLevel::Info) gWatch.complaints += line + "\n";
    if (level != LogLevel::Error) {
        printf("%s%s\n", level == LogLevel::Warning ? "warning: " : "", line.c_str());
        return;
    }
    bool isExpected = false;
    // Goes on after a match: one line "disk full" fulfils both "disk" and "full".
    for (auto& error : gWatch.expected)
        if (line.find(error.text) != line.npos) isExpected = error.hasCome = true;
    // insert() tells whether the line is new, so an error that repeats word for word fails once.
    if (!isExpected && gWatch.reported.insert(line).second) ADD_FAILURE() << "logged an error: " << line;
}

}  // namespace

void expectError(std::string_view text) {
    std::lock_guard lock(gWatch.lock);
    gWatch.expected.push_back({std::string(text)});
}

std::string takeLog() {
    std::lock_guard lock(gWatch.lock);
    return std::exchange(gWatch.lines, {});
}

std::string takeComplaints() {
    std::lock_guard lock(gWatch.lock);
    return std::exchange(gWatch.complaints, {});
}

void watchLog() { engine::setLogSink(onLine); }

void checkExpectedErrors() {
    std::lock_guard lock(gWatch.lock);
    for (auto& error : gWatch.expected)
        if (!error.hasCome) ADD_FAILURE() << "an expected error was not logged: " << error.text;
}
