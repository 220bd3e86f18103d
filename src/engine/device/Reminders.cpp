// Reminders come through the desktop's own notifications, while the game runs.
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Map.h"
#include "engine/Routine.h"
#include "engine/device/Device.h"

#include <systemd/sd-bus.h>

namespace engine {

static Map<int, RunningRoutine> gReminders;

// The message is the title of a notification, since the text below a title may be read as markup. Nobody waits for an answer.
static void show(const String& message) {
    constexpr const char *kService = "org.freedesktop.Notifications", *kPath = "/org/freedesktop/Notifications";
    sd_bus* bus = nullptr;
    int result = sd_bus_open_user(&bus);
    // Notify takes the program's name, the notification to replace, an icon, the title, the text, no actions and hints, and how
    // long it is shown: -1 is as long as usual.
    if (result >= 0)
        result = sd_bus_call_method_async(bus, nullptr, kService, kPath, kService, "Notify", nullptr, nullptr, "susssasa{sv}i",
            "palvo", 0u, "", message.c_str(), "", 0, 0, -1);
    if (result < 0) logWarning("this computer shows no notifications: ", message);
    sd_bus_flush_close_unref(bus);
}

// The wall clock tells when the message is due, since frames don't count the time that a computer sleeps.
static Routine showWhenDue(String message, int64_t due) {
    co_await until([due] { return Clock::wallMilliseconds() >= due; });
    show(message);
}

void Device::remind(int id, const String& message, int64_t unixMilliseconds) {
    forget(id);
    Ref<Task> task = showWhenDue(message, unixMilliseconds).release();
    gReminders[id] = RunningRoutine(task);  // so that forget() can end it
    task->start();
}

void Device::forget(int id) {
    gReminders.get(id).Stop();
    gReminders.remove(id);
}

}  // namespace engine
