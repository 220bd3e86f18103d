// Turns the places of a NoneError or a crash into offsets in the program's file, and these into functions and source lines.
#include "engine/Backtrace.h"

#include "engine/Files.h"
#include "engine/LogListener.h"
#include "engine/Object.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <filesystem>
#include <map>
#include <mutex>
#include <sstream>

namespace {

constexpr int kOwnFrames = 1;  // the constructor of NoneError
// The tool's name ends with the version of the compiler.
const std::string kSymbolizer = "llvm-symbolizer-" + std::to_string(__clang_major__) + " --pretty-print --relativenames --obj=";

std::string outputOf(const std::string& command) {
    FILE* pipe = popen(command.c_str(), "r");
    if (!pipe) return "";
    std::string output;
    char buffer[4096];
    while (size_t size = std::fread(buffer, 1, sizeof buffer, pipe)) output.append(buffer, size);
    pclose(pipe);
    return output;
}

// Where a place of the stack lies in the program's file; 0 when it lies in a shared library.
size_t offsetOf(void* place) {
    Dl_info program, frame;
    if (!dladdr(reinterpret_cast<void*>(&offsetOf), &program)) return 0;  // this function lies in the program itself
    if (!dladdr(place, &frame) || frame.dli_fbase != program.dli_fbase) return 0;
    return size_t(static_cast<char*>(place) - static_cast<char*>(program.dli_fbase));
}

std::string offsetsOf(void* const* places, int count) {
    std::ostringstream offsets;
    for (int i = kOwnFrames; i < count; ++i)
        if (size_t offset = offsetOf(places[i])) offsets << " 0x" << std::hex << offset - 1;  // the place is just behind the call
    return offsets.str();
}

// The functions and lines at these offsets, without those of the standard library, which tell nothing.
std::string symbolize(const std::string& offsets) {
    std::string program = "/proc/" + std::to_string(getpid()) + "/exe";  // /proc/self would be the symbolizer's own
    std::istringstream lines(outputOf(kSymbolizer + program + offsets + " </dev/null 2>/dev/null"));
    std::string text;
    for (std::string line; getline(lines, line);)
        if (!line.empty() && line.find("/include/c++/") == line.npos) text += "\n    " + line;
    return text.empty() ? "\n    at" + offsets : text;
}

// ---- Crashes. The heap may be broken or locked by then, so nothing here may use it.

void print(std::string_view text) { [[maybe_unused]] ssize_t written = write(STDERR_FILENO, text.data(), text.size()); }

void printLine(const char* line) {
    print(line);
    print("\n");
}

// The command that names source lines, without its offsets. It is never destroyed, since the game may also crash while it ends.
std::string& gSymbolizer = *new std::string;

void report(int signal) {
    constexpr int kFault = 2;  // the frame that crashed, above this function and what the kernel returns to
    void* places[64];
    int count = backtrace(places, std::size(places));

    print("\nA crash: ");
    printLine(sigdescr_np(signal));
    printLine("The log before it:");
    engine::eachKeptLine(printLine);
    printLine("Where it happened, and the command that names the lines:");
    backtrace_symbols_fd(places + kFault, count - kFault, STDERR_FILENO);

    print(gSymbolizer);
    for (int i = kFault; i < count; ++i) {
        size_t offset = offsetOf(places[i]);
        if (!offset) continue;
        if (i > kFault) --offset;  // the place of a caller is just behind its call
        char digits[16];
        print(" 0x");
        print({digits, std::to_chars(digits, std::end(digits), offset, 16).ptr});
    }
    print("\n");

    raise(signal);  // ends the program, since the handler holds only once
}

[[noreturn]] void endByException() {
    if (std::current_exception()) engine::logCurrentException();
    std::abort();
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

void engine::reportCrashes() {
    void* place;
    ::backtrace(&place, 1);  // the first call loads a library, which would be too late in a crash
    std::string program = std::filesystem::read_symlink("/proc/self/exe");
    gSymbolizer = kSymbolizer + files::shellWord(program);

    // With a stack of its own, the handler can tell of an endless recursion too.
    static char stack[64 << 10];
    stack_t own = {.ss_sp = stack, .ss_size = sizeof stack};
    sigaltstack(&own, nullptr);

    struct sigaction action = {};
    action.sa_handler = report;
    action.sa_flags = SA_ONSTACK | SA_RESETHAND;
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
    std::set_terminate(endByException);
}
