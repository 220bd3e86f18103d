#pragma once

#include "engine/String.h"

#include <vector>

// Readable names of match sounds, for the developer's panel.
namespace DebugSeExtensions {

struct SePlayInfo {
    int index = 0;
    String se_name;
    float se_length = 0;  // seconds
    bool is_end = false;
};

// `length` keeps its value when the sound's own is not known.
String GetMatchSeNameFromId(int id, float& length);
String GetChantSeNameFromId(int id);
// A line a sound, the newest first; those that are over in grey.
String GetSeListInfo(const std::vector<SePlayInfo>& sounds, int firstNumber);

}  // namespace DebugSeExtensions
