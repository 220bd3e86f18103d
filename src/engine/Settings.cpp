#include "engine/Settings.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Map.h"

#include <cstdlib>

namespace engine {
namespace {

Map<String, String>& settings() {
    static auto all = Map<String, String>::shared();
    return all;
}

}  // namespace

bool readSettings(const std::string& path) {
    auto text = files::read(path);
    if (!text) {
        logWarning("no settings in ", path);
        return false;
    }
    for (auto& line : String(*text).split("\n")) {
        String whole = line.trim();
        int equals = whole.indexOf("=");
        if (equals > 0 && !whole.startsWith("#")) setSetting(whole.substr(0, equals).trim(), whole.substr(equals + 1).trim());
    }
    return true;
}

void setSetting(const String& name, const String& value) { settings()[name] = value; }

String setting(const String& name, const String& missing) {
    std::string variable = std::string("PALVO_") + std::string(name.upper());
    for (char& c : variable) if (c == '.') c = '_';
    if (const char* value = std::getenv(variable.c_str())) return value;
    return settings().get(name, missing);
}

}  // namespace engine
