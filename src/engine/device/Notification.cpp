/*
 * Builds a reminder's icon path and escaped text.
 */
#include "engine/device/Notification.h"

#include "engine/Files.h"

namespace engine {

// "&" is replaced first, or "<" would end up as "&amp;lt;".
Notification::Notification(const String& message)
    : icon(files::contentFolder() + "/resources/Icon/palvo.png"),
      text(message.replace("&", "&amp;").replace("<", "&lt;").replace(">", "&gt;")) {}

}  // namespace engine
