#pragma once

#include "engine/String.h"

// What an installation tells its client: server addresses, keys, trusted authorities. Lines "name = value"; "#" begins a
// comment. The file "settings" of the configuration folder is read first, then the one that the environment variable
// PALVO_SETTINGS names; a later file holds over an earlier one, and a variable such as PALVO_HTTP_AUTHORITY over all. The
// program never writes them. Any thread may ask.
class Settings {
public:
    static String Get(const String& name, const String& missing = "");
    static void Set(const String& name, const String& value);  // holds over files and variables, until the game ends
    static bool Read(const std::string& path);
};
