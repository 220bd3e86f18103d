// Reminders come through the desktop's own notifications, while the game runs.
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Map.h"
#include "engine/Routine.h"
#include "engine/device/Device.h"
#include "engine/device/Notification.h"

#include <systemd/sd-bus.h>

namespace engine {

static Map<int, RunningRoutine> gReminders;

// The game stays on the desktop's bus from its first reminder on: GNOME drops what comes from a program that has left the bus.
// Where there is none, this returns nullptr.
static sd_bus* desktopBus() {
    static sd_bus* bus = nullptr;

    // Takes what has arrived since the last reminder, and with it the news that the bus has ended. By now it may run again.
    while (bus && sd_bus_process(bus, nullptr) > 0) continue;
    if (bus && sd_bus_is_open(bus) > 0) return bus;

    bus = sd_bus_close_unref(bus);
    sd_bus_open_user(&bus);
    return bus;
}

// Returns whether the desktop has been told. Nobody waits for its answer.
static bool show(const Notification& notification) {
    constexpr const char *kService = Notification::kService, *kName = Notification::kName;
    sd_bus* bus = desktopBus();
    if (!bus) return false;

    int result = sd_bus_call_method_async(bus, nullptr, kService, Notification::kPath, kService, "Notify", nullptr, nullptr,
        Notification::kTypes, kName, 0u, notification.icon.c_str(), kName, notification.text.c_str(), 0, 0, -1);
    return result >= 0 && sd_bus_flush(bus) >= 0;
}

// The wall clock tells when the message is due, since frames don't count the time that a computer sleeps.
static Routine showWhenDue(String message, int64_t due) {
    co_await until([due] { return Clock::wallMilliseconds() >= due; });
    if (!show(Notification(message))) logWarning("this computer shows no notifications: ", message);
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
