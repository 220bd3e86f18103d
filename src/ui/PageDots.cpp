/*
 * Draws a centred row of dots from the count and index that Set() stores; the size it asks for
 * depends on the count alone.
 */
#include "ui/PageDots.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"

WIDGET(PageDots)

static constexpr float kDot = 14, kPitch = 28;

void PageDots::Set(int count, int current) {
    mCurrent = current;
    // Moving to another page alters no size, so only a new count needs a layout.
    if (count == std::exchange(mCount, count)) return;
    engine::Layout::changed(node());
}

void PageDots::Draw(engine::DrawList& list) const {
    Vec2 center = node().rect().center();
    for (int i = 0; i < mCount; ++i) {
        // Three dots lie at -28, 0 and 28 from the centre.
        float x = center.x + (float(i) - float(mCount - 1) / 2) * kPitch;
        list.fill({x - kDot / 2, center.y - kDot / 2, kDot, kDot}, Color::hex(i == mCurrent ? 0x2F6FE0 : 0xC3CCD8), kDot / 2);
    }
}

engine::Extent PageDots::Width() const { return {-1, float(mCount) * kPitch, 1}; }
engine::Extent PageDots::Height(float) const { return {-1, mCount > 0 ? kPitch : 0, -1}; }
