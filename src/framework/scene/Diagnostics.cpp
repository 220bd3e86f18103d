/*
 * Hashes texts and numbers through one shared step, and keeps raised and lowered layers in two
 * separate logs of five calls each, which are printed together.
 */
#include "framework/scene/Diagnostics.h"

#include "engine/Log.h"

#include <deque>

namespace RORUR::Scene {
namespace {

constexpr uint32_t kFirstHash = 5381;
constexpr size_t kKept = 5;

// Overflow wraps modulo 2^32, as unsigned arithmetic does.
uint32_t hashed(uint32_t hash, uint32_t unit) { return hash * 33 + unit; }

struct LayerData {
    int mLayerId;
    String mName;
};
std::deque<LayerData> logDat_IncLayer, logDat_DecLayer;

void record(std::deque<LayerData>& log, const LayerData& data) {
    log.push_back(data);
    if (log.size() > kKept) log.pop_front();
}

void tell(const char* title, const std::deque<LayerData>& log) {
    std::string all;
    for (auto& data : log) all += Format::text("{0}, {1};  ", data.mLayerId, data.mName).view();
    logWarning(title, " : <color=red>", all, "</color>");
}

}  // namespace

uint32_t calcHash(const String& text) {
    uint32_t hash = kFirstHash;
    for (char32_t point : Format::codePoints(text)) {
        // 0xD7C0 is 0xD800 less 0x10000 >> 10, so U+1F600 is hashed as 0xD83D, then 0xDE00.
        if (point < 0x10000) hash = hashed(hash, point);
        else hash = hashed(hashed(hash, 0xD7C0 + (point >> 10)), 0xDC00 + (point & 0x3FF));  // a surrogate pair
    }
    return hash;
}

uint32_t calcHash(uint32_t number) {
    uint32_t hash = kFirstHash;
    // The lowest byte goes first and zero bytes count too: 1 is hashed as 1, 0, 0, 0.
    for (int shift = 0; shift < 32; shift += 8) hash = hashed(hash, number >> shift & 0xFF);
    return hash;
}

void LogCash::LayerAdd(int layerID, const String& name) { record(logDat_IncLayer, {layerID, name}); }

void LogCash::LayerDec(int layerID, const String& name) {
    // Recorded before the check, so that the call that went below 0 is printed too.
    record(logDat_DecLayer, {layerID, name});
    if (layerID < 0) AssertSet(name);
}

void LogCash::AssertSet(const String& name) {
    logWarning("レイヤー異常:", name);
    tell("加算", logDat_IncLayer);
    tell("減算", logDat_DecLayer);
}

}  // namespace RORUR::Scene
