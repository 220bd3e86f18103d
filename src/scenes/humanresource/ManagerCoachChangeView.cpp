#include "scenes/humanresource/ManagerCoachChangeView.h"

#include "engine/ui/Kit.h"

namespace Palvo::Scenes::ManagerCoachChange {

using namespace engine::kit;

void View::Dress() {
    constexpr float kPanel = 176, kArrow = 22, kRadar = 304;
    Node& all = DressPage();
    put(row(box(all)), mTabs, mGuideBtn);
    room(*mTabs.node(), 500, -1, 1);
    face(mGuideBtn, "question", 64);

    Node& panels = put(row(box(all), {}, 0), mCurManagerPanel);
    Node& arrow = box(panels);
    paint(arrow, kWhite, {.fill = kNothing, .icon = "chevron-right", .iconShare = 1, .iconColor = kGold});
    room(arrow, kArrow, kArrow);
    put(panels, mNewManagerPanel);
    for (auto* panel : {&mCurManagerPanel, &mNewManagerPanel}) room(*panel->node(), 340, kPanel, 1).SetMin({340, kPanel});

    room(put(card(box(all)), mEvalRader, mEvalRaderDisableCoverTxt), 700, kRadar, 1).SetMin({-1, kRadar});
    mEvalRader.node()->Fill(4);
    mEvalRaderDisableCoverTxt.node()->Fill(kMargin);
    mEvalRaderDisableCoverTxt->SetStyle(text(28, kSpecial, kCenter, true));

    put(all, mManagerList, mRemoveBtn, mContextMenuForManager);
    room(*mRemoveBtn.node(), 700, 72, 1);
}

void View::CoverRadar(const String& reason) {
    mEvalRader->SetActive(reason.empty());
    mEvalRaderDisableCoverTxt->SetActive(!reason.empty());
    mEvalRaderDisableCoverTxt->SetText(reason);
}

}  // namespace Palvo::Scenes::ManagerCoachChange
