#include "engine/device/Device.h"

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Log.h"

#include <SDL.h>

#include <cstdlib>
#include <filesystem>

namespace engine {

static Device* gReplacement = nullptr;

Device& Device::get() {
    static Device here;
    return gReplacement ? *gReplacement : here;
}

void Device::replace(Device* device) { gReplacement = device; }

// Without a shell, which could take a part of the address for a command.
bool Device::openAddress(const String& address) { return SDL_OpenURL(address.c_str()) == 0; }

bool Device::copy(const String& text) { return SDL_SetClipboardText(text.c_str()) == 0; }
void Device::keepAwake(bool on) {
    if (on) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}
void Device::askForCamera(const Callback<bool>& answered) { answered(true); }  // nobody is asked here

String Device::locale() {
    SDL_Locale* all = SDL_GetPreferredLocales();
    String name = all && all->language ? all->language : "en";
    if (all && all->country) name = name + "_" + all->country;
    SDL_free(all);
    return name;
}

// The folder's name is in the user's language. The desktop keeps it in a file, as XDG_PICTURES_DIR="$HOME/Bilder".
static String picturesFolder() {
    constexpr std::string_view kKey = "XDG_PICTURES_DIR=";
    String home = std::getenv("HOME");
    auto folders = files::read(std::filesystem::path(files::configFolder()).parent_path() / "user-dirs.dirs");
    for (auto& line : String(folders.value_or("")).split("\n"))
        if (line.startsWith(kKey)) return line.substr(int(kKey.size())).replace("\"", "").replace("$HOME", home);
    return home + "/Pictures";
}

String Device::keepPicture(const String& path) {
    auto picture = files::read(std::string(path));
    String copy = picturesFolder() + "/palvo " + DateTime::local(Clock::wallMilliseconds()).text("yyyy-MM-dd HH.mm.ss") + ".png";
    bool isKept = picture && files::write(std::string(copy), *picture);
    return isKept ? copy : String();
}

bool openUrl(const String& address) {
    String small = address.lower();
    bool isPage = small.startsWith("http://") || small.startsWith("https://");
    if (!isPage || !Device::get().openAddress(address)) {
        std::string_view shown = address.view();
        shown = shown.substr(0, shown.find('?'));  // what follows a "?" may be secret, and is not logged
        logWarning("can't open the address \"", shown, "\"");
        return false;
    }
    return true;
}

}  // namespace engine
