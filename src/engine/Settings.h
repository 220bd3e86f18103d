#pragma once

#include "engine/String.h"

namespace engine {

// What this client is told from outside: server addresses, keys, trusted authorities. Read from files of lines
// "name = value", "#" begins a comment; the last one that names a setting holds. Environment variables of the form
// PALVO_SERVER_ROOT hold over the files.
bool readSettings(const std::string& path);
void setSetting(const String& name, const String& value);
String setting(const String& name, const String& missing = "");

}  // namespace engine
