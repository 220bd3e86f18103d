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

    // Both the program's name and the title. By the name "palvo", GNOME would find the game's entry in the menu, and would take
    // the notification for the game's own: it removes those as soon as their sender ends, and busctl ends at once.
    static constexpr const char* kName = "PALVO";

    explicit Notification(const String& message);

    String icon;  // the path of a picture
    String text;  // desktops read it as markup, so that a "<" of the message is "&lt;" here
};

}  // namespace engine
