// Runs every test in a process of its own, JOBS at a time: much of the system's state is class-wide.
#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

extern "C" void __sanitizer_print_stack_trace();
extern "C" const char* __asan_default_options() { return "detect_stack_use_after_return=0"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libSDL2\nleak:libEGL\nleak:libGL\nleak:_dri.so\nleak:libgallium\nleak:libdbus\n";
}

namespace {

constexpr unsigned kSeconds = 20;  // a test that needs more calls alarm() itself

struct Printer : testing::EmptyTestEventListener {
    void OnTestPartResult(const testing::TestPartResult& r) override {
        if (!r.passed()) printf("%s:%d: %s\n", r.file_name() ? r.file_name() : "?", r.line_number(), r.message());
    }
};

struct Running {
    std::string name;
    FILE* output;
    std::string home;
};

void onAlarm(int) {
    signal(SIGALRM, SIG_DFL);
    alarm(5);
    fprintf(stderr, "The time limit is over; it was here:\n");
    __sanitizer_print_stack_trace();
    _exit(1);
}

[[noreturn]] void runHere(const Running& test) {
    setpgid(0, 0);
    dup2(fileno(test.output), STDOUT_FILENO);
    dup2(fileno(test.output), STDERR_FILENO);
    setvbuf(stdout, nullptr, _IOLBF, 0);
    for (const char* name : {"HOME", "XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME", "XDG_STATE_HOME", "XDG_RUNTIME_DIR", "TMPDIR"})
        setenv(name, test.home.c_str(), 1);
    signal(SIGALRM, onAlarm);
    alarm(kSeconds);
    testing::GTEST_FLAG(filter) = test.name;
    int failed = RUN_ALL_TESTS();
    // Nothing here has a reason to be skipped: what a test needs is installed.
    exit(failed || testing::UnitTest::GetInstance()->skipped_test_count() > 0);
}

Running start(const std::string& name) {
    std::string home = std::filesystem::temp_directory_path() / "test-XXXXXX";
    if (!mkdtemp(home.data())) perror("mkdtemp"), exit(1);
    return {name, tmpfile(), home};
}

bool finish(const Running& test, int status) {
    bool passed = WIFEXITED(status) && WEXITSTATUS(status) == 0;
    if (!passed) {
        printf("\nFAILED %s\n", test.name.c_str());
        rewind(test.output);
        char buffer[65536];
        while (size_t n = fread(buffer, 1, sizeof buffer, test.output)) fwrite(buffer, 1, n, stdout);
        if (WIFSIGNALED(status)) printf("ended by signal %d (%s)\n", WTERMSIG(status), strsignal(WTERMSIG(status)));
        fflush(stdout);
    }
    fclose(test.output);
    std::filesystem::remove_all(test.home);
    return passed;
}

std::vector<std::string> testsNamed(const std::string& part) {
    std::vector<std::string> names;
    auto& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        auto& suite = *all.GetTestSuite(i);
        for (int j = 0; j < suite.total_test_count(); ++j) {
            std::string name = std::string(suite.name()) + "." + suite.GetTestInfo(j)->name();
            if (name.find(part) != name.npos) names.push_back(name);
        }
    }
    return names;
}

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    delete listeners.Release(listeners.default_result_printer());
    listeners.Append(new Printer);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);

    const char* jobs = getenv("JOBS");
    size_t limit = jobs ? std::max(1, atoi(jobs)) : 1;
    std::map<pid_t, Running> running;
    int passed = 0, failed = 0;
    auto wait = [&] {
        int status;
        pid_t pid = waitpid(-1, &status, 0);
        kill(-pid, SIGKILL);  // whatever the test started and left
        ++(finish(running.at(pid), status) ? passed : failed);
        running.erase(pid);
    };
    for (auto& name : testsNamed(argc > 1 ? argv[1] : "")) {
        if (running.size() == limit) wait();
        Running test = start(name);
        fflush(stdout);
        pid_t pid = fork();
        if (pid < 0) perror("fork"), exit(1);
        if (pid == 0) runHere(test);
        running.emplace(pid, test);
    }
    while (!running.empty()) wait();
    if (passed + failed == 0) printf("no test has this name\n");
    printf("%d passed, %d failed\n", passed, failed);
    return failed || !passed;
}
