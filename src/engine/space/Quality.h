#pragma once

#include "engine/Geometry.h"

namespace engine {

// How finely the cameras draw what changes with each frame. It follows the driver and, without a graphics card, the frames that are reached,
// unless the settings "graphics.samples" and "graphics.pixels" say otherwise. Known once Graphics is open.
struct Quality {
    bool software = false;  // true when the processor does the drawing
    int samples = 4;        // for each pixel
    int pixels = 0;         // how many the 3D picture may have before it is stretched under the UI; 0 for any number
    int shaderLevel = 33;   // what the driver can do; 33 is OpenGL 3.3
    int renderTargets = 8;  // how many the driver can draw into at once

    static Quality& current();
    static void detect();
    Vec2 sizeFor(Vec2 screen) const;

    // Tells how long the processor has drawn at a frame with a 3D picture. The picture becomes smaller while there are fewer than
    // 30 frames a second, and larger again once there is time for it.
    void Follow(float seconds);

private:
    bool mFollows = false;
    int mFrames = 0;
    float mSeconds = 0;  // how long these frames took together
};

// Both ask for shader level 30: from there on, every driver has half-float textures and draws on them.
bool IsHardwareSupportPostProcessing();
bool IsHardwareSupportVignetteMask();

// What the cameras have drawn since it was last reset; for budgets.
struct DrawCount {
    int calls = 0, triangles = 0;
    static DrawCount& current();
};

}  // namespace engine
