/*
 * Answers questions about the device through the engine and about memory through Linux, and copies
 * text to the clipboard.
 */
#include "framework/NativePlugin.h"

#include "engine/Log.h"
#include "engine/device/Device.h"

#include <unistd.h>

#include <fstream>

namespace RORUR::Common::NativePlugin {

using engine::Device;

void Clipboard::SetTextToClipboard(const String& text) {
    if (!Device::get().copy(text)) logWarning("nothing can be copied here");
}

String DeviceInfo::GetDeviceCountryCode() {
    String locale = Device::get().locale();
    // The part after the last underscore counts, so "zh_Hant_TW" gives "TW".
    return locale.contains("_") ? locale.substr(locale.lastIndexOf("_") + 1) : "";
}

String DeviceInfo::GetDeviceLocale() { return Device::get().locale(); }

// With pages of 4096 bytes, 1000 pages give 4000. The cap keeps the cast to int from overflowing.
static int kibibytes(long pages) { return int(std::min<long>(pages * (sysconf(_SC_PAGESIZE) / 1024), INT32_MAX)); }

int Memory::TotalMemory() { return kibibytes(sysconf(_SC_PHYS_PAGES)); }
int Memory::FreeMemory() { return kibibytes(sysconf(_SC_AVPHYS_PAGES)); }

int Memory::UseMemory() {
    int all = 0, resident = 0;  // pages
    // If this can't be read, the result is 0.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return kibibytes(resident);
}

}  // namespace RORUR::Common::NativePlugin
