#include "engine/Settings.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Map.h"

#include <cstdlib>

static void take(Map<String, String>& values, const std::string& text) {
    for (auto& line : String(text).split("\n")) {
        int equals = line.indexOf("=");
        if (equals > 0 && !line.startsWith("#")) values[line.substr(0, equals).trim()] = line.substr(equals + 1).trim();
    }
}

static Map<String, String>& settings() {
    static Map<String, String> values = [] {
        auto made = Map<String, String>::shared();
        take(made, files::read(files::configFolder() + "/settings").value_or(""));
        return made;
    }();
    return values;
}

bool Settings::Read(const std::string& path) {
    auto text = files::read(path);
    if (text) take(settings(), *text);
    else logWarning("no settings in ", path);
    return text.has_value();
}

void Settings::Set(const String& name, const String& value) { settings()[name] = value; }

String Settings::Get(const String& name, const String& missing) {
    std::string variable = "PALVO_" + std::string(name.upper());
    for (char& c : variable) if (c == '.') c = '_';
    if (const char* value = std::getenv(variable.c_str())) return value;
    return settings().get(name, missing);
}
