/*
 * Draws a centred row of dots, one for each page, with the current one painted again in the accent
 * colour. CreateCursor has to come before SetCursor, which checks its index against the count set
 * there.
 */
#include "widgets/CursorSet.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"

namespace Palvo::Scenes::Shared {

constexpr float kDot = 16;
constexpr float kStep = 32;   // from one dot to the next
constexpr float kFade = .3f;  // seconds
constexpr Color kOn = palette::kAccent, kOff = palette::kLine;

void CursorSet::CreateCursor(int num) {
    mCount = num;
    mIndex = 0;
    // Both extents depend on the count.
    engine::Layout::changed(node());
}

void CursorSet::SetCursor(int idx) {
    if (idx < 0 || idx >= mCount) return;
    mIndex = idx;
    // Also set when the index stays the same, so the fade starts again.
    mChangedAt = Clock::time();
}

void CursorSet::Draw(engine::DrawList& list) const {
    Vec2 center = node().rect().center();
    float dot = std::min(kDot, node().rect().height * .7f);  // smaller dots also stand closer together
    float lit = mFadesIn ? std::min(float(Clock::time() - mChangedAt) / kFade, 1.f) : 1;
    for (int i = 0; i < mCount; ++i) {
        // Three dots in a height of 40 are 16 wide and lie at -32, 0 and 32 from the middle. In a
        // height of 10 they are 7 wide and 14 apart.
        float x = center.x + (float(i) - float(mCount - 1) / 2) * dot * kStep / kDot;
        Rect place = {x - dot / 2, center.y - dot / 2, dot, dot};
        list.fill(place, kOff, dot / 2);
        if (i == mIndex) list.fill(place, palette::faded(kOn, lit), dot / 2);
    }
}

engine::Extent CursorSet::Width() const { return {.preferred = float(mCount) * kStep, .flexible = 1}; }
engine::Extent CursorSet::Height(float) const { return {.preferred = mCount > 0 ? kStep : 0}; }

}  // namespace Palvo::Scenes::Shared

WIDGET(Palvo::Scenes::Shared::CursorSet)
