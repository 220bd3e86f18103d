/*
 * Draws a finished text layout with up to three effects. The slant is a transform around all the
 * drawing, the outline is four shifted copies drawn first, and the gradation replaces the plain
 * drawing of the letters with one that computes the colours at each glyph's corners.
 */
#include "engine/ui/TextEffects.h"

#include "engine/Draw.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

float radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

Affine turn(float degrees) {
    float cos = std::cos(radians(degrees));
    float sin = std::sin(radians(degrees));
    return {{cos, sin}, {-sin, cos}, {}};
}

Affine widen(float scale) { return {{scale, 0}, {0, 1}, {}}; }

void drawGlyph(engine::DrawList& list, const TextGlyph& glyph, Vec2 corner, const Color (&colors)[4]) {
    Vec2 low = corner + Vec2{glyph.place.x, glyph.place.y};
    Vec2 high = low + Vec2{glyph.place.width, glyph.place.height};
    list.glyph(glyph, {low, {low.x, high.y}, high, {high.x, low.y}}, colors);
}

void drawOutline(engine::DrawList& list, const TextLayout& layout, Vec2 corner, float alpha, const TextEffects::Outline& line) {
    for (Vec2 side : {Vec2{1, 1}, Vec2{-1, 1}, Vec2{1, -1}, Vec2{-1, -1}}) {
        for (const TextGlyph& glyph : layout.glyphs) {
            Color color = line.color;
            // The glyph's own alpha and the label's both count, so the outline follows either when
            // it fades.
            color.a = line.alphaBehind(glyph.color.a * alpha);
            drawGlyph(list, glyph, corner + side * line.distance, {color, color, color, color});
        }
    }
}

void drawGraded(engine::DrawList& list, const TextLayout& layout, Vec2 corner, Color tint, const TextEffects::Gradation& grade) {
    bool isHorizontal = grade.type == grade.Horizontal;
    // Where a glyph begins and ends in the direction of the gradation.
    auto startOf = [isHorizontal](const Rect& place) { return isHorizontal ? place.x : place.y; };
    auto endOf = [isHorizontal](const Rect& place) { return isHorizontal ? place.right() : place.top(); };

    float least = INFINITY, most = -INFINITY;
    for (const TextGlyph& glyph : layout.glyphs) {
        least = std::min(least, startOf(glyph.place));
        most = std::max(most, endOf(glyph.place));
    }
    // At least 1, so that glyphs without any extent don't cause a division by zero.
    float length = std::max(most - least, 1.f);

    for (const TextGlyph& glyph : layout.glyphs) {
        // In a text from 0 to 200, a glyph from 50 to 100 gets the shares 0.25 and 0.5. The tint
        // comes after the blend, so it still fades letters whose colour is overridden.
        Color first = grade.at((startOf(glyph.place) - least) / length, glyph.color) * tint;
        Color last = grade.at((endOf(glyph.place) - least) / length, glyph.color) * tint;
        // Lower left, upper left, upper right, lower right.
        if (isHorizontal) drawGlyph(list, glyph, corner, {first, first, last, last});
        else drawGlyph(list, glyph, corner, {first, last, last, first});
    }
}

}  // namespace

// The copies overlap, so behind a fading text they must fade faster than it does.
float TextEffects::Outline::alphaBehind(float letterAlpha) const {
    // With a colour alpha of 0.5, a letter at 0.5 gives 0.25 squared, 0.0625; a letter at 1 leaves
    // the 0.5 as it is.
    if (!fadesWithText || letterAlpha >= 1) return color.a;
    return std::pow(letterAlpha * color.a, 2.f);
}

Color TextEffects::Gradation::at(float share, Color letter) const {
    // With an offset of 0.25, shares up to 0.25 keep the first colour, and a share of 0.75 is
    // halfway to the second.
    float t = std::clamp(share - offset, 0.f, 1.f);
    Color c = {std::lerp(from.r, to.r, t), std::lerp(from.g, to.g, t), std::lerp(from.b, to.b, t), std::lerp(from.a, to.a, t)};
    if (blend == Add) return {letter.r + c.r, letter.g + c.g, letter.b + c.b, letter.a + c.a};
    return blend == Multiply ? letter * c : c;
}

Affine TextEffects::Italic::transform() const {
    float half = targetAngle / 2;
    // Indexed by the enum's value, so the order must stay that of Adjust.
    const float back[] = {0, half, -half, 90 - half, half - 90};  // by Adjust
    Affine diagonal = turn(italicRight ? -45 : 45);
    // So much that lines and upright strokes have the target angle between them.
    Affine stretch = widen(std::tan(radians(90 - half)));
    // For 60 degrees to the right, the turn by -45 puts lines at -45 and uprights at 45;
    // stretching by tan 60 brings them to -30 and 30. Type1 then turns by 30, so lines are level
    // again and uprights stand at 60.
    return turn(back[adjust]) * stretch * diagonal * widen(widthScale);  // done from right to left
}

void engine::drawText(DrawList& list, const TextLayout& layout, Vec2 corner, Color tint, const TextEffects& effects) {
    if (effects.italic) list.pushTransform(effects.italic->transform());
    // Before the letters, so that no copy covers a neighbouring letter.
    if (effects.outline) drawOutline(list, layout, corner, tint.a, *effects.outline);
    if (effects.gradation) drawGraded(list, layout, corner, tint, *effects.gradation);
    else list.text(layout, corner, tint);
    if (effects.italic) list.popTransform();
}
