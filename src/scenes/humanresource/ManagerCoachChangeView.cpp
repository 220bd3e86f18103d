/*
 * Lays out the page for changing a manager or assistant, and switches its radar chart for a
 * sentence when the chart must stay hidden. Dress stacks the tabs, the two panels to compare, the
 * chart and the list. CoverRadar later decides which of the two things in the chart's card is
 * seen.
 */
#include "scenes/humanresource/ManagerCoachChangeView.h"

#include "engine/ui/Kit.h"

namespace Palvo::Scenes::ManagerCoachChange {

using namespace engine::kit;

// Exactly one of the two is active after each call, so neither shows through the other.
void View::CoverRadar(const String& reason) {
    mEvalRader->SetActive(reason.empty());
    mEvalRaderDisableCoverTxt->SetActive(!reason.empty());
    mEvalRaderDisableCoverTxt->SetText(reason);
}

// ---- Looks

void View::Dress() {
    // Inside this method kPanel is a height, and hides any kit constant of that name.
    constexpr float kPanel = 176, kArrow = 22, kRadar = 304, kNoGap = 0;
    Node& all = DressPage();
    put(row(box(all)), mTabs, mGuideBtn);
    room(*mTabs.node(), {.width = 500, .growX = 1});
    face(mGuideBtn, "question", 64);

    Node& panels = put(row(box(all), {}, kNoGap), mCurManagerPanel);
    Node& arrow = box(panels);
    paint(arrow, kWhite, {.fill = kNothing, .icon = "chevron-right", .iconShare = 1, .iconColor = kGold});  // without a ground
    room(arrow, {.width = kArrow, .height = kArrow});
    put(panels, mNewManagerPanel);
    for (auto* panel : {&mCurManagerPanel, &mNewManagerPanel})
        room(*panel->node(), {.width = 340, .height = kPanel, .minWidth = 340, .minHeight = kPanel, .growX = 1});

    // Chart and sentence both fill this card, whose height is fixed, so the list below does not
    // jump when they are exchanged.
    Node& chart = card(box(all));
    put(chart, mEvalRader, mEvalRaderDisableCoverTxt);
    room(chart, {.width = 700, .height = kRadar, .minHeight = kRadar, .growX = 1});
    mEvalRader.node()->Fill(4);
    mEvalRaderDisableCoverTxt.node()->Fill(kMargin);
    mEvalRaderDisableCoverTxt->SetStyle(text(28, kSpecial, kCenter, kBold));

    put(all, mManagerList, mRemoveBtn, mContextMenuForManager);
    room(*mRemoveBtn.node(), {.width = 700, .height = 72, .growX = 1});
}

}  // namespace Palvo::Scenes::ManagerCoachChange
