/*
 * Draws a label on a rounded plate that hugs the text, and adds the margins to what the label asks
 * of the layout. An empty text has no plate and takes no height.
 */
#include "widgets/Tag.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

#include <algorithm>

WIDGET(Tag)

void Tag::Draw(engine::DrawList& list) const {
    if (text().empty()) return;
    Rect area = node().rect();
    Vec2 inside = {area.width - 2 * mMargin.x, area.height - 2 * mMargin.y};
    auto layout = engine::layoutText(text(), style(), inside);
    float width = std::min(layout.size.x + 2 * mMargin.x, area.width);
    int column = int(style().align) % 3;  // of TextAlign: 0 is left, 1 the middle, 2 right
    // In an area 100 wide, a plate of 60 starts at 0, 20 or 40 for left, middle and right.
    float left = area.x + (area.width - width) * float(column) / 2;
    list.fill({left, area.y, width, area.height}, mPlate, mRadius);
    // The text was laid out for the whole inner width, so it starts from the area's margin and not
    // from the plate's.
    list.text(layout, {area.x + mMargin.x, area.y + mMargin.y}, mTint);
}

engine::Extent Tag::Width() const {
    engine::Extent inner = Label::Width();
    if (text().empty()) return inner;
    return {.min = inner.min + 2 * mMargin.x, .preferred = inner.preferred + 2 * mMargin.x};
}

engine::Extent Tag::Height(float width) const {
    return {.preferred = text().empty() ? 0 : preferredHeight(width - 2 * mMargin.x) + 2 * mMargin.y};
}

// `other` must be a Tag, as the cast isn't checked.
void Tag::CopyFrom(const Component& other) {
    Label::CopyFrom(other);
    auto& from = static_cast<const Tag&>(other);
    mPlate = from.mPlate;
    mMargin = from.mMargin;
    mRadius = from.mRadius;
}
