// Turns the return addresses of a NoneError into functions and source lines.
#include "engine/Object.h"

#include <dlfcn.h>
#include <unistd.h>

#include <cstdio>
#include <map>
#include <mutex>
#include <sstream>

namespace {

constexpr int kOwnFrames = 1;  // the constructor of NoneError

std::string outputOf(const std::string& command) {
    FILE* pipe = popen(command.c_str(), "r");
    if (!pipe) return "";
    std::string output;
    char buffer[4096];
    while (size_t size = std::fread(buffer, 1, sizeof buffer, pipe)) output.append(buffer, size);
    pclose(pipe);
    return output;
}

// As offsets into the program's file. Frames of shared libraries are left out.
std::string offsetsOf(void* const* places, int count) {
    Dl_info program, frame;
    if (!dladdr(reinterpret_cast<void*>(&offsetsOf), &program)) return "";
    std::ostringstream offsets;
    for (int i = kOwnFrames; i < count; ++i) {
        if (!dladdr(places[i], &frame) || frame.dli_fbase != program.dli_fbase) continue;
        // A return address lies just behind its call.
        offsets << " 0x" << std::hex << static_cast<char*>(places[i]) - static_cast<char*>(program.dli_fbase) - 1;
    }
    return offsets.str();
}

std::string symbolize(const std::string& offsets) {
    std::istringstream lines(outputOf("llvm-symbolizer-16 --pretty-print --relativenames --obj=/proc/" +
                                      std::to_string(getpid()) + "/exe" + offsets + " </dev/null 2>/dev/null"));
    std::string text;
    for (std::string line; getline(lines, line);)
        if (!line.empty() && line.find("/include/c++/") == line.npos) text += "\n    " + line;
    return text.empty() ? "\n    at" + offsets : text;
}

}  // namespace

std::string NoneError::backtrace() const {
    // The symbolizer takes a moment, and a fault in OnFrame repeats in every frame.
    static std::mutex lock;
    static auto& known = *new std::map<std::string, std::string>;
    std::string offsets = offsetsOf(mPlaces, mCount);
    std::lock_guard guard(lock);
    auto [entry, isNew] = known.try_emplace(offsets);
    if (isNew) entry->second = symbolize(offsets);
    return entry->second;
}
