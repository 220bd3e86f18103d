#pragma once

#include "engine/Geometry.h"

namespace engine {

// How finely the cameras draw on the screen. It follows the driver, unless the settings "graphics.samples" and
// "graphics.pixels" say otherwise. Known once Graphics is open.
struct Quality {
    bool software = false;  // the processor does the drawing
    int samples = 4;        // for each pixel
    int pixels = 0;         // the most of the 3D picture, which is stretched under the UI; 0 is any number

    static Quality& current();
    static void detect();
    Vec2 sizeFor(Vec2 screen) const;
};

// What the cameras have drawn since it was last reset; for budgets.
struct DrawCount {
    int calls = 0, triangles = 0;
    static DrawCount& current();
};

}  // namespace engine
