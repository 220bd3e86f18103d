#pragma once

#include "engine/Draw.h"
#include "engine/Font.h"

namespace engine {

// One texture of coverage for all that the user interface draws without pictures. When it is full a new one is begun;
// what was drawn from the old one keeps it alive. All measures are in pixels.
class Atlas {
public:
    static constexpr int kSize = 2048;

    // Where something stands, and how it lies about its origin.
    struct Spot {
        int16_t x = 0, y = 0, width = 0, height = 0, left = 0, bottom = 0;
    };
    static Spot glyph(uint32_t shape, float size, int quarter);  // shifted right by quarters of a pixel
    // Upper left corner of a rounded area, or of its border when that has a width; with one more pixel on every side.
    static Spot corner(float radius, float width);
    // The same of an area that fades out from `blur` inside to `blur` outside its edge.
    static Spot shadow(float radius, float blur);
    static constexpr float kSolid = 1.5f;  // x and y of a covered place
    static const Ref<Texture>& texture();  // ask after the spots: they may begin a new one
};

}  // namespace engine
