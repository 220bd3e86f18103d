#pragma once

#include <string>
#include <string_view>

// Master data for a test. Tables are given as `{"Item": [{…}], …}`, whatever their document; the others are empty.
void useMaster(std::string_view tables);
void useWholeMaster();                         // that of the local game server
bool load(int type, const std::string& json);  // what BaseData says to a document
