/*
 * Shows a change as a strip whose looks come from Dress, while Set fills in the words and decides
 * on each call which pieces are seen.
 */
#include "widgets/Change.h"

#include "engine/ui/Kit.h"

WIDGET(Palvo::Scenes::Shared::Change)

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

Node& Change::PaintArrow(Node& arrow) {
    paint(arrow, kNothing, {.icon = "angle-double-right", .iconShare = 1, .iconColor = kGold}).SetCatchesRays(false);
    return arrow;
}

void Change::Dress() {
    // The height of 60 is a line of 44 with 8 above and 8 below.
    constexpr float kHeight = 60, kLine = 44, kNarrowest = 120;
    row(plate(node(), kNavy), {.x = 20, .y = 8});
    room(node(), {.width = 1, .height = kHeight, .growX = 1, .growY = 0});
    say(mTitle, 24, kSoft, kLeft, kRegular);
    say(mBefore, 28, kWhite, kRight, kRegular);
    say(mAfter, 30, kGold, kLeft);
    // Of the pieces in the row only the caption takes up spare width, which pushes the values to
    // the right.
    room(*mTitle.node(), {.width = 1, .height = kLine, .growX = 1});
    room(*mBefore.node(), {.height = kLine, .minWidth = kNarrowest, .minHeight = kLine});
    room(*mAfter.node(), {.height = kLine, .minWidth = kNarrowest, .minHeight = kLine});
    PaintArrow(*mArrow.node());
    sized(mArrow, kLine, kLine);
}

void Change::Set(const String& caption, const String& before, const String& after) {
    mTitle->SetText(caption);
    mTitle->SetActive(!caption.empty());
    mBefore->SetText(before);
    mBefore->SetActive(!before.empty());
    mArrow->SetActive(!before.empty());
    mAfter->SetText(after);
    // Equal values are white: 70 to 70 is white, 70 to 72 gold. Without an old value, a new one is
    // gold.
    mAfter->SetColor(before == after ? kWhite : kGold);
}

}  // namespace Palvo::Scenes::Shared
