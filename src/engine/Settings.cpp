#include "engine/Settings.h"

#include "engine/Files.h"
#include "engine/Map.h"

static Map<String, String> load() {
    Map<String, String> values;
    for (auto& line : String(files::read(files::configFolder() + "/settings").value_or("")).split("\n")) {
        int equals = line.indexOf("=");
        if (equals > 0 && !line.startsWith("#")) values[line.substr(0, equals).trim()] = line.substr(equals + 1).trim();
    }
    return values;
}

String Settings::Get(const String& name, const String& missing) {
    static const Map<String, String> values = load();
    return values.get(name, missing);
}
