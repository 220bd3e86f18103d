#pragma once

#include "engine/Geometry.h"

namespace engine {
class DrawList;
}

// Rays of light around a point. They may begin at some distance from it, as if they came from behind what stands there.
struct LightRays {
    Color color;
    int count = 12;
    float turn = 0;  // in radians
    float reach = 0;
    float from = 0;     // how far from the point they begin
    float rim = 0;      // how much of the light is left at their ends
    bool adds = false;  // its light comes to what lies behind, instead of covering it
    void Draw(engine::DrawList& list, Vec2 middle) const;
};
