// What the benchmark loads. It comes with the program, so that no login is needed.
#pragma once

#include "common/JsonData.h"
#include "engine/Node.h"

namespace RORUR::Benchmark {

constexpr int kShadowPasses = 3;   // how often a mesh is drawn for its shadow: a soft one is several faint ones
constexpr int kTransparentFX = 1;  // the layer of smoke

// Loads a model to clone, and leaves it switched off. Returns none when it can't be read.
Node* loadModel(const String& name, Node& parent);
Node& cloneModel(const Node& source, Node& parent, Vec3 position);  // the copy is switched on, and moves if it has a motion
Ref<Common::Json::Data> loadPreset(const String& name);             // returns none, and warns, when there is no such preset

Color randomColor();

}  // namespace RORUR::Benchmark
