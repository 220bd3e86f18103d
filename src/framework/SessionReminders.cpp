#include "framework/SessionReminders.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/device/Notification.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <map>
#include <vector>

namespace RORUR::SessionReminders {
namespace {

using engine::Notification;

constexpr const char* kUnit = "palvo-reminder-";

struct Reminder {
    String message;
    int64_t due;  // in Unix milliseconds
};
std::map<int, Reminder> gKept;
bool gIsOn = false, gHasOldTimers = false;

// Runs a program, without a shell. Its own complaints stay unseen, since we warn of a failure ourselves.
bool run(const std::vector<String>& command) {
    std::vector<char*> words;
    for (auto& word : command) words.push_back(const_cast<char*>(word.c_str()));
    words.push_back(nullptr);
    pid_t child;
    int status;
    posix_spawn_file_actions_t quietly;
    posix_spawn_file_actions_init(&quietly);
    posix_spawn_file_actions_addopen(&quietly, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    bool isStarted = posix_spawnp(&child, words[0], &quietly, nullptr, words.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&quietly);
    return isStarted && waitpid(child, &status, 0) == child && status == 0;
}

// Stops the timers that the last run of the game has made. This run calls it once it hears from the server what to remind of, or
// the same would be told twice. Until then they stay, since the game may be closed before that.
void stopOldTimers() {
    if (std::exchange(gHasOldTimers, false)) run({"systemctl", "--user", "--no-block", "stop", String(kUnit) + "*.timer"});
}

// When the reminder is due, the session starts busctl, which asks the desktop to show it.
bool startTimer(int id, const Reminder& reminder) {
    constexpr const char *kName = Notification::kName, *kService = Notification::kService;
    Notification notification(reminder.message);
    String icon = notification.icon.replace("$", "$$");  // or the session would fill in its variables
    String text = notification.text.replace("$", "$$");
    int64_t dueSecond = reminder.due / 1000;
    return run({"systemd-run", "--user", "--quiet", "--collect", Format::text("--unit={0}{1}", kUnit, id),
        Format::text("--on-calendar=@{0}", dueSecond), "busctl", "--user", "--", "call", kService, Notification::kPath, kService,
        "Notify", Notification::kTypes, kName, "0", icon, kName, text, "0", "0", "-1"});
}

}  // namespace

void Begin() {
    gIsOn = true;
    gHasOldTimers = true;
}

void Keep(int id, const String& message, int64_t unixMilliseconds) {
    stopOldTimers();
    if (gIsOn) gKept[id] = {message, unixMilliseconds};
}

void Forget(int id) {
    stopOldTimers();
    gKept.erase(id);
}

void HandOver() {
    for (auto& [id, reminder] : std::exchange(gKept, {}))
        if (reminder.due > Clock::wallMilliseconds() && !startTimer(id, reminder))
            logWarning("this desktop session gave no timer: reminder ", id, " ends with the game");
}

}  // namespace RORUR::SessionReminders
