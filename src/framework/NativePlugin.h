#pragma once

#include "engine/String.h"

namespace RORUR::Common::NativePlugin {

struct Clipboard {
    static void SetTextToClipboard(const String& text);
};

struct DeviceInfo {
    static String GetDeviceCountryCode();  // "JP"; empty when nobody knows
};

struct Memory {
    static int UseMemory();  // of the game, in KiB
};

}  // namespace RORUR::Common::NativePlugin
