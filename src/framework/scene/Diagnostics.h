#pragma once

#include "engine/String.h"

// Helpers for finding out what scenes have done.
namespace RORUR::Scene {

// The djb2 hash of a text, as UTF-16, or of a number's bytes.
uint32_t calcHash(const String& text);
uint32_t calcHash(uint32_t number);

// Remembers the latest calls that raised or lowered the number of a layer, and logs them if the number falls below 0.
struct LogCash {
    static void LayerAdd(int layerID, const String& name);
    static void LayerDec(int layerID, const String& name);
    static void AssertSet(const String& name);  // logs the latest calls
};

}  // namespace RORUR::Scene
