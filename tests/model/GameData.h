#pragma once

#include <string>
#include <string_view>

// Master data for a test. Tables are given as `{"Item": [{…}], …}`, whatever their document; the others are empty.
void useMaster(std::string_view tables);
void useWholeMaster();                         // takes the master data of the local game server
bool load(int type, const std::string& json);  // gives BaseData a document; returns what it says to that
