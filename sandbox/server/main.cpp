// Starts the local game server and then the given program as its client, and ends with it. Without a program it serves
// until it is interrupted.
#include "engine/Backtrace.h"
#include "engine/Log.h"
#include "engine/Prefs.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/host/FolderLock.h"
#include "sandbox/server/host/Links.h"
#include "sandbox/server/host/Server.h"
#include "sandbox/server/host/Words.h"

#include <SDL.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <filesystem>

// Runs the game, and returns its exit code as a shell would: 127 when it can't be started, 128 and the signal's number when a
// signal has ended it.
static int runGame(char** program, const sigset_t& blockedSignals) {
    pid_t client = fork();
    if (client == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);                        // the client ends with its server
        pthread_sigmask(SIG_UNBLOCK, &blockedSignals, nullptr);  // main() has blocked them for the server only
        execvp(program[0], program);
        perror(program[0]);
        _exit(127);
    }
    int status = 0;
    waitpid(client, &status, 0);
    if (WIFEXITED(status)) return WEXITSTATUS(status);

    int signal = WTERMSIG(status);
    bool isWanted = signal == SIGINT;  // from the keys of the terminal
    if (!isWanted) logError("the game was ended by a signal: ", strsignal(signal));
    return 128 + signal;
}

// Whether one of the options contains this.
static bool has(char** options, const char* part) {
    while (*options && !std::strstr(*options, part)) ++options;
    return *options;
}

// Lets links on this desktop open the game.
static void openByLinks(char** program) {
    namespace fs = std::filesystem;
    if (has(program, "--offscreen")) return;
    // Not every desktop starts a program in the folder that its entry names, so `env` changes to this one first.
    std::string folder = fs::current_path();
    std::string server = fs::read_symlink("/proc/self/exe");
    std::string game = fs::absolute(program[0]);
    sandbox::registerLinks({"env", "-C", folder, server, game});
}

static bool isOpenedByLink(char** program) { return has(program, "://") && !has(program, "--offscreen"); }

// Waits for one of the signals, while the server's own threads answer, and returns the exit code.
static int serveUntilStopped(const sandbox::Server& server, const sigset_t& signals) {
    std::printf("%s\ntrusted through %s\n", server.root().c_str(), server.authority().c_str());
    std::fflush(stdout);
    int signal = 0;
    return sigwait(&signals, &signal);  // 0, unless it can't wait
}

// Whoever has started the game from his desktop sees no terminal. If it runs already, its window comes to the front; otherwise
// another window tells him what is wrong.
static void tell(const std::exception& error, char** program) {
    std::fprintf(stderr, "The local game server cannot start: %s\n", error.what());
    if (!*program || has(program, "--offscreen")) return;
    bool isInUse = dynamic_cast<const sandbox::FolderInUse*>(&error);
    if (isInUse && sandbox::callGame()) return;

    String text = "ゲームを始められません。空き容量と、フォルダーの書き込み権限をご確認ください。";
    if (isInUse) text = "ゲームはもう動いています。";
    if (dynamic_cast<const sandbox::DamagedTable*>(&error))
        text = "ゲームを始められません。必要なファイルがないか、壊れています。";
    std::string said(sandbox::translated(text, Prefs::GetInt("language_", sandbox::kEnglish)));
    if (!isInUse) said += "\n\n" + std::string(error.what());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "PALVO", said.c_str(), nullptr);
}

int main(int argc, char** argv) try {
    engine::reportCrashes();
    // All threads of the server inherit this mask. Ctrl+C then ends only the game, and the server ends after it; without a game,
    // serveUntilStopped() waits for the signals. SIGTERM ends a server with a game at once, and so does SIGHUP, when the terminal is
    // closed. The game then gets a SIGTERM, by which it ends in order.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    if (argc == 1) sigaddset(&signals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);

    sandbox::Server server;
    // The game is a process of its own, which takes its settings from these variables.
    setenv("PALVO_SETTINGS", sandbox::tablePath("settings").c_str(), 1);
    setenv("PALVO_SERVER_ROOT", server.root().c_str(), 1);
    setenv("PALVO_CONSENT_ROOT", (server.root() + "consent").c_str(), 1);
    setenv("PALVO_SUPPORT_SITE", server.pages().c_str(), 1);
    setenv("PALVO_HTTP_AUTHORITY", server.authority().c_str(), 1);

    if (argc == 1) return serveUntilStopped(server, signals);
    openByLinks(argv + 1);
    return runGame(argv + 1, signals);
} catch (const std::exception& error) {
    bool isInUse = dynamic_cast<const sandbox::FolderInUse*>(&error);
    if (isInUse && isOpenedByLink(argv + 1)) {
        // This client needs no server: it only hands the link over to the game that runs already.
        setenv("PALVO_OTHER_RUNS", "1", 1);
        execvp(argv[1], argv + 1);
    }
    tell(error, argv + 1);
    return 1;
}
