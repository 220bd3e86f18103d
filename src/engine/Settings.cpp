/*
 * Looks a setting up in three places, the strongest first: what Set() was given, then an
 * environment variable, then the settings files. The files are loaded on first use, and Read()
 * lays further ones over them. One lock guards both maps, and the public functions take it, not
 * the helpers.
 */
#include "engine/Settings.h"

#include "engine/Array.h"
#include "engine/Files.h"
#include "engine/Log.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <mutex>

namespace {

// Plain texts and a lock: the threads of workers and of the local game server ask too.
std::mutex gLock;
using Values = std::map<std::string, std::string, std::less<>>;
Values gChosen;  // what Set was given in this run

void take(Values& values, const std::string& text) {
    for (auto& line : String(text).split("\n")) {
        int equals = line.indexOf("=");
        // Skips lines with no name before the "=".
        if (equals <= 0 || line.startsWith("#")) continue;
        String name = line.substr(0, equals).trim();
        values[std::string(name)] = line.substr(equals + 1).trim();
    }
}

Values& settings() {
    static Values values = [] {
        Values made;
        take(made, files::read(files::configFolder() + "/settings").value_or(""));
        // Read second, so its entries replace those of the same name from the config folder.
        if (const char* path = std::getenv("PALVO_SETTINGS")) take(made, files::read(path).value_or(""));
        return made;
    }();
    return values;
}

std::string variableOf(const String& name) {
    // "net.port" becomes PALVO_NET_PORT.
    std::string variable = "PALVO_" + std::string(name.upper());
    std::ranges::replace(variable, '.', '_');
    return variable;
}

}  // namespace

bool Settings::Read(const std::string& path) {
    // Read before locking, so that a slow disk holds up no other thread.
    auto text = files::read(path);
    if (!text) logWarning("no settings in ", path);
    std::lock_guard lock(gLock);
    take(settings(), text.value_or(""));
    return text.has_value();
}

void Settings::Set(const String& name, const String& value) {
    std::lock_guard lock(gLock);
    gChosen[std::string(name)] = value;
}

String Settings::Get(const String& name, const String& missing) {
    std::lock_guard lock(gLock);
    if (auto chosen = gChosen.find(name.view()); chosen != gChosen.end()) return String(chosen->second);
    // A variable that is set but empty still hides the files.
    if (const char* value = std::getenv(variableOf(name).c_str())) return value;
    auto at = settings().find(name.view());
    return at == settings().end() ? missing : String(at->second);
}
