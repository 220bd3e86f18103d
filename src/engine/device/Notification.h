#pragma once

#include "engine/String.h"

namespace engine {

// A reminder as the desktop shows it. Its notification service has a call "Notify", which the game makes while it runs, and busctl
// once the game has ended. The call takes, by the types in kTypes: the program's name, which notification to replace, an icon, the
// title, the text, no actions, no hints, and how long to show it, where -1 is as long as usual.
struct Notification {
    static constexpr const char* kService = "org.freedesktop.Notifications";
    static constexpr const char* kPath = "/org/freedesktop/Notifications";
    static constexpr const char* kTypes = "susssasa{sv}i";

    // The program's name, and the title. The message isn't the title, since GNOME shows only one line of that.
    // "palvo" would lead GNOME to the game's entry in the menu. It removes what comes from a program that it has found there as
    // soon as the sender ends, and busctl ends at once.
    static constexpr const char* kName = "PALVO";

    explicit Notification(const String& message);

    String icon;  // the path of a picture
    String text;  // the message; desktops read it as markup, so "&lt;" stands for "<"
};

}  // namespace engine
