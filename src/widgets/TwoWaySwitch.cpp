/*
 * Keeps two buttons of which at most one is marked. A tap moves no mark by itself: it passes the
 * side to mOnChosen, and the colours change when SetSide is called. The owner can thus refuse a
 * choice by leaving SetSide out.
 */
#include "widgets/TwoWaySwitch.h"

#include "engine/ui/Kit.h"
#include "ui/Afterimage.h"

WIDGET(Palvo::Scenes::Shared::TwoWaySwitch)

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

void TwoWaySwitch::OnCreate() {
    for (int side : {0, 1})
        mSides[side]->onClick = bind(this, [this, side] {
            // Starts before mOnChosen, because the owner may replace the old content in that call.
            if (side != mSide && mDissolves) DaskExtensions::DissolveScreen();
            if (side != mSide || mTellsAgain) mOnChosen(side);
        });
}

void TwoWaySwitch::SetTexts(const String& left, const String& right) {
    mSwitchesOff = false;
    mSides[0]->SetText(left);
    mSides[1]->SetText(right);
}

void TwoWaySwitch::SetOffAndOn(const String& off, const String& on) {
    SetTexts(off, on);
    // Has to follow SetTexts, which clears the flag. The colours take it into account at the next
    // SetSide.
    mSwitchesOff = true;
}

void TwoWaySwitch::SetSide(int side) {
    mSide = side;
    for (int i : {0, 1}) {
        bool isChosen = i == side;
        // After SetOffAndOn, side 0 gets white words on a faint ground when chosen, while side 1
        // still turns gold.
        bool isOff = isChosen && mSwitchesOff && i == 0;
        mSides[i].node()->GetComponent<Image>()->SetColor(isOff ? kFaint : isChosen ? kGold : kTrough);
        mSides[i]->label()->SetColor(isOff ? kWhite : isChosen ? kInk : kFaint);
    }
}

void TwoWaySwitch::SetEnable(bool enabled) {
    for (auto& side : mSides) side->SetInteractable(enabled);
}

void TwoWaySwitch::Dress() {
    row(plate(node(), kTrough), {.x = 4, .y = 4}, 4);
    for (auto& side : mSides) {
        room(*side.node(), {.width = 64, .height = 58, .minWidth = 64, .minHeight = 58, .growX = 1, .growY = 0});
        side.node()->GetComponent<Image>()->SetShape({.radius = 11});
        side.node()->GetComponent<LayoutGroup>()->SetPadding({.x = 6});
    }
}

}  // namespace Palvo::Scenes::Shared
