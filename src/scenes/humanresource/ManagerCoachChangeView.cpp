#include "scenes/humanresource/ManagerCoachChangeView.h"

#include "engine/ui/Kit.h"

namespace Palvo::Scenes::ManagerCoachChange {

using namespace engine::kit;

void View::Dress() {
    constexpr float kPanel = 176, kArrow = 22, kHeight = 2 * kPanel + kArrow;
    Node& all = DressPage();
    put(row(box(all)), mTabs, mGuideBtn);
    room(*mTabs.node(), 500, -1, 1);
    face(mGuideBtn, "question", 64);

    Node& comparison = row(box(all), {}, 10);
    Node& panels = put(column(box(comparison), {}, 0), mCurManagerPanel);
    room(panels, 340, kHeight, 0).SetMin({340, kHeight});
    Node& arrow = box(panels);
    paint(arrow, kWhite, {.fill = kNothing, .icon = "chevron-down", .iconShare = 1, .iconColor = kGold});
    room(arrow, kArrow, kArrow);
    put(panels, mNewManagerPanel);
    for (auto* panel : {&mCurManagerPanel, &mNewManagerPanel}) sized(*panel, 340, kPanel);

    room(put(card(box(comparison)), mEvalRader, mEvalRaderDisableCoverTxt), 340, kHeight, 1);
    mEvalRader.node()->Fill(4);
    mEvalRaderDisableCoverTxt.node()->Fill(kMargin);
    mEvalRaderDisableCoverTxt->SetStyle(text(28, kSpecial, kCenter, true));

    put(all, mManagerList, mRemoveBtn);
    room(*mRemoveBtn.node(), 700, 72, 1);
}

void View::CoverRadar(const String& reason) {
    mEvalRader->SetActive(reason.empty());
    mEvalRaderDisableCoverTxt->SetActive(!reason.empty());
    mEvalRaderDisableCoverTxt->SetText(reason);
}

}  // namespace Palvo::Scenes::ManagerCoachChange
