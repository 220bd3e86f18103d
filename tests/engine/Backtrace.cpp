/*
 * Lets a child process crash and checks what it leaves behind. endOf forks, sends the child's
 * error output to a temporary file and runs the act there with crash reports on; the parent waits
 * and returns the signal with the text. The cases then search that text.
 */
#include "engine/Backtrace.h"

#include "engine/Log.h"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>
#include <csignal>

namespace {

struct End {
    int signal;
    std::string output;
};

std::string contentOf(FILE* file) {
    std::string text;
    for (int c = fgetc(file); c != EOF; c = fgetc(file)) text += char(c);
    return text;
}

// How a program ends that does this.
End endOf(void (*act)()) {
    FILE* terminal = tmpfile();
    pid_t program = fork();
    if (program == 0) {
        dup2(fileno(terminal), STDERR_FILENO);
        engine::setLogSink(nullptr);
        engine::reportCrashes();
        act();
        // Leaves at once, without running the exit handlers that the child has inherited from the
        // test program.
        _exit(0);
    }

    int status = 0;
    waitpid(program, &status, 0);
    // Both processes share one file position, and the child's writing has left it at the end.
    rewind(terminal);
    End end{WIFSIGNALED(status) ? WTERMSIG(status) : 0, contentOf(terminal)};
    fclose(terminal);
    return end;
}

// Being volatile, the read can't be dropped although nobody uses its value.
void readNowhere() { (void)*static_cast<volatile int*>(nullptr); }
void fail() { throw std::runtime_error("nobody caught this"); }

}  // namespace

TEST(Crash, tellsTheLatestLinesAndItsPlace) {
    End end = endOf([] {
        for (int i = 1; i <= 60; ++i) logInfo("line ", i, ".");
        readNowhere();
    });

    EXPECT_EQ(end.signal, SIGSEGV);
    // Of the 60 lines the report holds the latest 50, so 11 is the first and 10 is gone.
    EXPECT_EQ(end.output.find("line 10."), end.output.npos);
    EXPECT_LT(end.output.find("line 11."), end.output.find("line 60."));

    // The report ends with a command that can be run as it stands and that turns the addresses
    // into places in the source.
    FILE* symbolizer = popen(end.output.substr(end.output.rfind("llvm-symbolizer")).c_str(), "r");
    std::string places = contentOf(symbolizer);
    pclose(symbolizer);
    EXPECT_TRUE(places.starts_with("(anonymous namespace)::readNowhere() at tests/engine/Backtrace.cpp:")) << places;
}

TEST(Crash, tellsTheExceptionThatNobodyCaught) {
    // An exception that leaves a noexcept function leads to std::terminate, and so to SIGABRT.
    End end = endOf([]() noexcept { fail(); });
    EXPECT_EQ(end.signal, SIGABRT);
    EXPECT_NE(end.output.find("error: nobody caught this"), end.output.npos);
}
