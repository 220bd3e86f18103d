#pragma once

#include "engine/Geometry.h"

namespace engine {

// How finely the cameras draw on the screen. It follows the driver, unless the settings "graphics.samples" and
// "graphics.pixels" say otherwise. Known once Graphics is open.
struct Quality {
    bool software = false;                    // the processor does the drawing
    int samples = 4;                          // for each pixel
    int pixels = 0;                           // the most of the 3D picture, which is stretched under the UI; 0 is any number
    int shaderLevel = 33, renderTargets = 8;  // of the driver; 33 is OpenGL 3.3

    static Quality& current();
    static void detect();
    Vec2 sizeFor(Vec2 screen) const;
};

// From level 30 on, every driver has half-float textures and draws on them.
bool IsHardwareSupportPostProcessing();
bool IsHardwareSupportVignetteMask();

// What the cameras have drawn since it was last reset; for budgets.
struct DrawCount {
    int calls = 0, triangles = 0;
    static DrawCount& current();
};

}  // namespace engine
