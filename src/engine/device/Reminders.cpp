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
static sd_bus* gBus = nullptr;

static void joinBus() {
    // Takes what has arrived since the last reminder, and with it the news that the bus has ended. By now it may run again.
    while (gBus && sd_bus_process(gBus, nullptr) > 0) continue;
    if (gBus && sd_bus_is_open(gBus) > 0) return;

    gBus = sd_bus_close_unref(gBus);
    sd_bus_open_user(&gBus);
}

// Nobody waits for an answer.
static void show(const Notification& notification) {
    constexpr const char *kService = Notification::kService, *kName = Notification::kName;
    joinBus();
    if (gBus)
        sd_bus_call_method_async(gBus, nullptr, kService, Notification::kPath, kService, "Notify", nullptr, nullptr,
            Notification::kTypes, kName, 0u, notification.icon.c_str(), kName, notification.text.c_str(), 0, 0, -1);
}

// Whether the bus has let the game in and taken all that it was given, or has ended.
static bool isSent() {
    uint64_t left = 0;
    sd_bus_get_n_queued_write(gBus, &left);
    bool isLetIn = sd_bus_is_ready(gBus) != 0;  // once its answer has been read; left unread, it would end the connection later
    return (isLetIn && left == 0) || sd_bus_process(gBus, nullptr) < 0;
}

// The wall clock tells when the message is due, since frames don't count the time that a computer sleeps. The game also goes on while
// the bus takes the message, however long that lasts.
static Routine showWhenDue(String message, int64_t due) {
    co_await until([due] { return Clock::wallMilliseconds() >= due; });
    show(Notification(message));
    while (!isSent()) co_await nextFrame();
    if (sd_bus_is_open(gBus) <= 0) logWarning("this computer shows no notifications: ", message);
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
