/*
 * Hands out the current Device, built in or replaced, and opens web pages through it.
 */
#include "engine/Device.h"

#include "engine/Log.h"

#include <SDL.h>

namespace engine {

// Not owned: it must stay alive until another replaces it.
static Device* gReplaced = nullptr;

bool Device::openAddress(const String& address) { return SDL_OpenURL(address.c_str()) == 0; }

Device& Device::get() {
    static Device here;
    return gReplaced ? *gReplaced : here;
}

void Device::replace(Device* device) { gReplaced = device; }

bool openUrl(const String& address) {
    String small = address.lower();
    bool isPage = small.startsWith("http://") || small.startsWith("https://");
    if (!isPage || !Device::get().openAddress(address)) {
        logWarning("can't open the address \"", address, "\"");
        return false;
    }
    return true;
}

}  // namespace engine
