// Runs every test in a process of its own, JOBS at a time: much of the system's state is class-wide.
#include "engine/Files.h"
#include "sandbox/server/World.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/statvfs.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>
#include <cerrno>
#include <csignal>
#include <ctime>
#include <filesystem>
#include <map>
#include <sstream>

extern "C" {
[[gnu::weak]] void __sanitizer_print_stack_trace();
// The leak checker misreads the thread-local storage of the graphics driver, and then crashes now and then.
// Fetching new memory took a good part of the time of each test. So freed memory is held back from use for 32 MB instead of 256,
// and that of finished functions for 64 KB of each size instead of 1 MB.
const char* __asan_default_options() {
    return "handle_abort=1:intercept_tls_get_addr=0:quarantine_size_mb=32:max_uar_stack_size_log=16";
}
const char* __lsan_default_suppressions() { return "leak:libgallium"; }  // the graphics driver never frees some of its tables
const char* __ubsan_default_options() { return "print_stacktrace=1"; }
// What a library keeps to itself is no leak, as long as the library stays.
int dlclose(void*) { return 0; }
}

namespace {

constexpr long kSlow = 3;                // everybody waits for these
constexpr int kMostWork = 300;           // seconds of the processor that a test may take, however busy the machine is
constexpr unsigned kBetweenLooks = 300;  // seconds on the wall between two looks whether a test still works
constexpr int kLeastWork = 10;           // seconds of the processor that one which works gets or waits for between two looks
constexpr int kMostWanted = 3600;        // seconds of the processor that a test may get and wait for, in all
constexpr int kPassed = 42;              // not 0: a test may have ended the process itself

struct Running {
    std::string name, home;
    FILE* output;
};

struct Listener : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { watchLog(); }
    void OnTestEnd(const testing::TestInfo&) override { checkExpectedErrors(); }
    void OnTestPartResult(const testing::TestPartResult& r) override {
        if (!r.passed()) printf("%s:%d: %s\n", r.file_name() ? r.file_name() : "?", r.line_number(), r.message());
    }
};

double gWanted = 0;  // secondsWanted() at the last look

[[noreturn]] void giveUp(int) {
    signal(SIGALRM, SIG_DFL);
    alarm(5);
    fprintf(stderr, "It takes too long. It is here:\n");
    if (__sanitizer_print_stack_trace) __sanitizer_print_stack_trace();
    _exit(1);
}

// Seconds for which the test had the processor, and for which its main thread waited for it because others had it. On a busy machine,
// a test may wait fifty times as long as it works. A signal handler calls this, so nothing here may allocate memory.
double secondsWanted() {
    int before = errno;
    char text[100] = "";  // the nanoseconds that the main thread has worked, and those that it has waited
    int file = open("/proc/self/schedstat", O_RDONLY | O_CLOEXEC);
    ssize_t length = read(file, text, sizeof text - 1);
    close(file);
    errno = before;

    char* rest = text;
    if (length > 0) strtoull(text, &rest, 10);
    auto waited = double(strtoull(rest, nullptr, 10));
    return double(clock()) / CLOCKS_PER_SEC + waited / 1e9;
}

void lookWhetherItWorks(int signal) {
    double wanted = secondsWanted();
    bool isResting = wanted - gWanted < kLeastWork;
    // On a busy machine, one that asks again and again for what never comes also waits for the processor most of the time.
    bool asksInVain = wanted > kMostWanted;
    if (isResting || asksInVain) giveUp(signal);
    gWanted = wanted;
    alarm(kBetweenLooks);
}

// One that works too much is ended by the processor's clock, one that rests too long by that on the wall.
void limitTime() {
    signal(SIGALRM, lookWhetherItWorks);
    alarm(kBetweenLooks);
    signal(SIGPROF, giveUp);
    itimerval work = {.it_value = {.tv_sec = kMostWork}};
    setitimer(ITIMER_PROF, &work, nullptr);
}

[[noreturn]] void run(const Running& test) {
    setpgid(0, 0);
    for (int end : {SIGINT, SIGTERM}) signal(end, SIG_DFL);
    dup2(fileno(test.output), STDOUT_FILENO);
    dup2(fileno(test.output), STDERR_FILENO);
    setvbuf(stdout, nullptr, _IOLBF, 0);
    for (auto name : {"HOME", "TMPDIR", "XDG_CACHE_HOME", "XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_STATE_HOME"})
        setenv(name, test.home.c_str(), 1);
    // No country: in some, the game first asks for the player's age. LANGUAGE would count besides LANG.
    setenv("LANG", "C", 1);
    unsetenv("LANGUAGE");
    setenv("PALVO_NEW_CLUB", "grown", 0);
    files::write(files::configFolder() + "/preferences", "language_\ti0\n");  // Japanese
    sandbox::World::stopClocks();
    limitTime();
    testing::GTEST_FLAG(filter) = test.name;
    testing::GTEST_FLAG(catch_exceptions) = false;  // so that the trace shows who threw
    bool passed = RUN_ALL_TESTS() == 0 && testing::UnitTest::GetInstance()->successful_test_count() == 1;
    exit(passed ? kPassed : 1);
}

// Leaves out the test runner's own calls, and the dump of memory around an address.
void printOutput(FILE* output) {
    std::string text(ftell(output), 0);
    rewind(output);
    text.resize(fread(text.data(), 1, text.size(), output));
    std::istringstream lines(text);
    bool inRunner = false, inDump = false;
    for (std::string line; getline(lines, line);) {
        bool isCall = line.starts_with("    #");
        inRunner &= isCall;
        inDump = line.starts_with("Shadow bytes") || (inDump && !line.starts_with("=="));
        if (!inRunner && !inDump) puts(line.c_str());
        inRunner |= isCall && line.find("::TestBody()") != line.npos;
    }
}

bool finish(const Running& test, int status) {
    bool passed = WIFEXITED(status) && WEXITSTATUS(status) == kPassed;
    if (!passed) {
        printf("\nFAILED %s\n", test.name.c_str());
        fseek(test.output, 0, SEEK_END);
        printOutput(test.output);
        if (WIFEXITED(status) && WEXITSTATUS(status) != 1) printf("ended with code %d\n", WEXITSTATUS(status));
        if (WIFSIGNALED(status)) printf("ended by signal %d: %s\n", WTERMSIG(status), strsignal(WTERMSIG(status)));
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

volatile std::sig_atomic_t gIsInterrupted = 0;

void noteInterruptions() {
    struct sigaction note = {};  // without SA_RESTART, so that wait4() returns
    note.sa_handler = [](int) { gIsInterrupted = 1; };
    for (int end : {SIGINT, SIGTERM}) sigaction(end, &note, nullptr);
}

// Leaves neither processes nor files.
[[noreturn]] void endEarly(const std::map<pid_t, Running>& running) {
    for (auto& [pid, test] : running) {
        kill(pid, SIGKILL);
        kill(-pid, SIGKILL);  // whatever the test has started
        waitpid(pid, nullptr, 0);
        std::error_code error;
        std::filesystem::remove_all(test.home, error);
    }
    exit(128 + SIGINT);
}

// Where tests have their homes. The server waits for the disk after each call, which took a third of the time of many tests; what
// lies in memory needs no wait.
std::filesystem::path folderOfHomes(size_t jobs) {
    constexpr const char* kInMemory = "/dev/shm";
    constexpr size_t kLargestHome = 256 << 20;  // bytes
    struct statvfs memory;
    bool isThere = statvfs(kInMemory, &memory) == 0 && access(kInMemory, W_OK) == 0;
    bool isFit = isThere && !(memory.f_flag & ST_NOEXEC) && memory.f_bavail * memory.f_frsize > jobs * kLargestHome;
    return isFit && !getenv("TMPDIR") ? kInMemory : std::filesystem::temp_directory_path();
}

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    delete listeners.Release(listeners.default_result_printer());
    listeners.Append(new Listener);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    // Half of the work of a test that draws was to compile shaders, the same ones as all others. Now the next tests find them here.
    auto program = std::filesystem::read_symlink("/proc/self/exe");
    setenv("MESA_SHADER_CACHE_DIR", (program.parent_path() / "shaders").c_str(), 0);
    setenv("LP_NUM_THREADS", "1", 0);  // of the software renderer: the tests themselves already run side by side

    noteInterruptions();
    std::map<pid_t, Running> running;
    int passed = 0, failed = 0;
    auto wait = [&] {
        int status;
        rusage used;
        pid_t pid;
        // As the first process of a container, the runner also gets what tests have started and left.
        do pid = wait4(-1, &status, 0, &used);
        while (pid > 0 && !running.contains(pid));
        if (gIsInterrupted) endEarly(running);
        long seconds = used.ru_utime.tv_sec + used.ru_stime.tv_sec;
        if (seconds >= kSlow) printf("slow: %s took %ld CPU seconds\n", running.at(pid).name.c_str(), seconds);
        kill(-pid, SIGKILL);  // whatever the test started and left
        ++(finish(running.at(pid), status) ? passed : failed);
        running.erase(pid);
    };

    const char* jobs = getenv("JOBS");
    size_t limit = std::max(1, jobs ? atoi(jobs) : 1);
    auto homes = folderOfHomes(limit);
    for (auto& name : testsNamed(argc > 1 ? argv[1] : "")) {
        if (running.size() == limit) wait();
        Running test{name, homes / "test-XXXXXX", tmpfile()};
        if (!test.output || !mkdtemp(test.home.data())) {
            perror("no room for temporary files");
            return 1;
        }
        fflush(stdout);

        pid_t pid = fork();
        if (pid < 0) {
            perror("fork");
            return 1;
        }
        if (pid == 0) run(test);
        running.emplace(pid, test);
    }

    while (!running.empty()) wait();
    if (passed + failed == 0) puts("no test has this name");
    printf("%d passed, %d failed\n", passed, failed);
    return failed || !passed;
}
