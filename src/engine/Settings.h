#pragma once

#include "engine/String.h"

// What an installation sets for itself, such as its keys: lines "name = value" in the file "settings" of its
// configuration folder. Never written by the program.
class Settings {
public:
    static String Get(const String& name, const String& missing = "");
};
