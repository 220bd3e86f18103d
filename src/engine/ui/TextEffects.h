#pragma once

#include "engine/Geometry.h"

#include <optional>

struct TextLayout;

// What is done to the letters of a label after they are set.
struct TextEffects {
    // Four copies behind the text, one towards each corner.
    struct Outline {
        Color color = {0, 0, 0, .5f};
        Vec2 distance = {1, 1};
        bool fadesWithText = true;
        float alphaBehind(float letterAlpha) const;
    };
    // Colours that change over the whole text, from its left or lower edge.
    struct Gradation {
        enum Type : uint8_t { Horizontal, Vertical };
        enum Blend : uint8_t { Override, Add, Multiply };
        Type type = Horizontal;
        Blend blend = Multiply;
        Color from = {0, 0, 0, 1}, to;
        float offset = 0;  // the share of the text that comes before the first change
        Color at(float share, Color letter) const;
    };
    // Slants by stretching along a diagonal, so the letters grow as well. At 90 degrees nothing changes.
    struct Italic {
        enum Adjust : uint8_t { None, Type1, Type2, Type3, Type4 };  // how far the text is turned back afterwards
        Adjust adjust = Type1;
        bool italicRight = true;
        float targetAngle = 60, widthScale = 1;
        Affine transform() const;  // of places as seen from the label's pivot
    };

    std::optional<Outline> outline;
    std::optional<Gradation> gradation;
    std::optional<Italic> italic;
};

namespace engine {

class DrawList;

void drawText(DrawList& list, const TextLayout& layout, Vec2 corner, Color tint, const TextEffects& effects);

}  // namespace engine
