#pragma once

#include "engine/String.h"

namespace RORUR::Common::NativePlugin {

struct Clipboard {
    static void SetTextToClipboard(const String& text);
};

struct DeviceInfo {
    static String GetDeviceLocale();  // "ja_JP"
    static String GetDeviceRegion() { return GetDeviceCountryCode(); }
    static String GetDeviceCountryCode();  // "JP"; empty when nobody knows
};

struct Memory {
    static int UseMemory();  // how much the game uses, in KiB
    static int TotalMemory();
    static int FreeMemory();
};

}  // namespace RORUR::Common::NativePlugin
