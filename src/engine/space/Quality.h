#pragma once

#include "engine/Geometry.h"

namespace engine {

// How finely the cameras draw. It follows the driver and, without a graphics card, the frames a second that are reached, unless
// the settings "graphics.samples" and "graphics.pixels" say otherwise. Known once Graphics is open.
struct Quality {
    bool software = false;  // true when the processor does the drawing
    int samples = 4;        // for each pixel
    int pixels = 0;         // the 3D picture has no more, and is stretched over a larger screen; 0: it is as large as the screen
    int shaderLevel = 33;   // what the driver can do; 33 is OpenGL 3.3
    int renderTargets = 8;  // how many the driver can draw into at once

    static Quality& current();
    static void detect();
    Vec2 sizeFor(Vec2 screen) const;

    // Tells how long the processor has drawn at a frame with a 3D picture. The picture becomes smaller while there are fewer than
    // 30 frames a second, and larger again once there is time for it.
    void Follow(float seconds);

private:
    bool mFollows = false;  // whether the size of the picture depends on the frames a second
    int mFrames = 0;        // drawn since the size was last judged
    float mSeconds = 0;     // how long the processor has drawn at these frames
};

// From shader level 30 on, every driver has half-float textures and draws on them. Post-processing also asks for two targets.
bool IsHardwareSupportPostProcessing();
bool IsHardwareSupportVignetteMask();

// What the cameras have drawn since it was last reset; for budgets.
struct DrawCount {
    int calls = 0, triangles = 0;
    static DrawCount& current();
};

}  // namespace engine
