#pragma once

#include "engine/Draw.h"
#include "engine/Font.h"

namespace engine {

// One texture with the shapes of all that the user interface draws without pictures: it tells how much of each pixel a shape
// covers. When it is full a new one is begun; what was drawn from the old one keeps it alive. All measures are in pixels.
class Atlas {
public:
    static constexpr int kSize = 2048;

    struct Spot {
        int16_t x = 0, y = 0, width = 0, height = 0;  // where a shape stands in the texture
        int16_t left = 0, bottom = 0;                 // where the shape begins, as seen from its origin
    };
    // `shape` is a packed GlyphId. `quarter` shifts the glyph to the right by so many quarters of a pixel.
    static Spot glyph(uint32_t shape, float size, int quarter);
    // The upper left corner of a rounded area. With a `width`, only its border. All corners have one more pixel on every side.
    static Spot corner(float radius, float width);
    // The upper left corner of an area that fades out, from `blur` inside its edge to `blur` outside.
    static Spot shadow(float radius, float blur);
    static constexpr float kSolid = 1.5f;  // the x and y of a place that is fully covered
    static const Ref<Texture>& texture();  // ask for it after the spots, since a spot may begin a new one
};

}  // namespace engine
