/*
 * Lays the words out on each call and puts them into the draw list, with best fit in place of
 * wrapping.
 */
#include "widgets/DrawnText.h"

#include "engine/Draw.h"

namespace Palvo::Scenes::Shared {

void drawLine(engine::DrawList& list, const String& text, const Rect& area, float size, Color color, TextAlign align) {
    TextStyle style;
    style.size = style.maxSize = size;
    // Words of size 30 shrink to 18 at the least.
    style.minSize = size * .6f;
    style.bestFit = true;
    style.wrap = false;
    style.style = FontStyle::Bold;
    style.color = color;
    style.align = align;

    constexpr Color kUntinted = {1, 1, 1, 1};  // the style has the colour
    list.text(engine::layoutText(text, style, {area.width, area.height}), {area.x, area.y}, kUntinted);
}

}  // namespace Palvo::Scenes::Shared
