// What a gacha gives beside the players: a bonus for each draw, which is called a step, and others for all draws together.
#include "api/ColorDef.h"
#include "api/Gacha.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/open/Gacha.h"
#include "shell/scene/Screen.h"
#include "ui/Moves.h"
#include "widgets/MultiIcon.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::Gacha::BonusInfo {
namespace {

using namespace HttpRequest;

// One row of either list: FillStep() and FillTotal() both write it through Set(), so a change to
// its look or its parts shows in the steps and in the totals alike.
struct GachaBonusCell : Component, OwnLook {
    ELEMENT(Label, mInfoText);
    ELEMENT(Label, mInfoNumText);
    ELEMENT(Shared::MultiIcon2[3], mBonusIcons);
    ELEMENT(Tag, mCoverGo, text("gacha_bonus_obtained"));

    void Dress() override;

    // Leaves the colour of mInfoText alone, because the two lists colour it by different rules.
    // Each caller sets it right after this call.
    void Set(const String& info, const String& detail, const Array<Ref<SSvPrizeDialogCell>>& prizes, bool isObtained) {
        mInfoText->SetText(info);
        mInfoNumText->SetText(detail);
        FillSlots(mBonusIcons, prizes, [](Shared::MultiIcon2& icon, SSvPrizeDialogCell& cell) { icon.SetUp(Ref(&cell)); });
        mCoverGo->SetActive(isObtained);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Shared::RadioBtn, mTabs);
    ELEMENT(Label, mInfoTxt, note);
    ELEMENT(List<GachaBonusCell>, mStepList);
    ELEMENT(List<GachaBonusCell>, mTotalList);
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // The values serve as indices: STEP is 0 and TOTAL is 1, which is also the order of the titles
    // given to SetBtns() and of the lists in SelectTab(). A change of order here has to be made in
    // those two places as well.
    enum Tab { STEP, TOTAL };

    void Show() override {
        auto& gacha = *mBuilder->mGacha;
        // Has to come before ShowNote(), since measuring leaves the last note it tried in
        // mInfoTxt.
        KeepHeight();

        bool hasBoth = gacha.gacha_step_bonus_list && gacha.gacha_total_bonus_list;
        bool hasOnlyTotal = gacha.gacha_total_bonus_list && !gacha.gacha_step_bonus_list;
        // With both lists the steps come first. The totals open the window only when they are
        // alone, and without either list this is STEP too.
        Tab first = hasOnlyTotal ? TOTAL : STEP;

        // The title and the tabs stand in for each other: with both lists the tabs carry the two
        // titles, otherwise the single title names the one list.
        mView->mTitleTxt->SetActive(!hasBoth);
        mView->mTitleTxt->SetText(first == STEP ? gacha.step_bonus_title : gacha.total_bonus_title);
        mView->mTabs->SetActive(hasBoth);
        mView->mTabs->mDissolves = false;  // SelectTab() fades from one list to the other
        if (hasBoth) mView->mTabs->SetBtns({gacha.step_bonus_title, gacha.total_bonus_title}, bind(this, &Scene::SelectTab));

        // Both lists are filled now, even the one that stays hidden, so SelectTab() only has to
        // swap them.
        ShowSteps();
        mView->mTotalList.Show(gacha.gacha_total_bonus_list, unbound(FillTotal));
        ShowNote(first);
        mView->mStepList->SetActive(first == STEP);
        mView->mTotalList->SetActive(first == TOTAL);
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    // The longer note makes room for both, so that the window stays as it is.
    void KeepHeight() {
        auto& gacha = *mBuilder->mGacha;
        float highest = 0;
        for (auto& note : {gacha.step_bonus_info, gacha.total_bonus_info}) {
            mView->mInfoTxt->SetText(note);
            // The height is read on the next line, so the new text must be laid out first.
            // Otherwise the measure would belong to the text before it.
            engine::Layout::settle();
            highest = std::max(highest, mView->mInfoTxt.node()->rect().height);
        }
        // With notes 60 and 90 high, both get 90, and the lists below don't move when the tab
        // changes.
        engine::kit::room(*mView->mInfoTxt.node(), {.height = highest, .minHeight = highest, .growX = 1});
    }

    // Begins with the first step that is still to come.
    void ShowSteps() {
        // Steps with neither prizes nor a bonus title are left out. The index below is counted in
        // this shorter array, the same one the list shows: if step 2 of 5 is left out and 1 and 3
        // are obtained, the list holds 1, 3, 4, 5 and begins at index 2, which is step 4. When all
        // are obtained, it begins at 0.
        auto steps = mBuilder->mGacha->gacha_step_bonus_list.where(
            [](auto& step) { return !step->prize_list.empty() || !step->bonus_title.empty(); });
        auto* next = steps.find([](auto& step) { return !step->is_get; });
        mView->mStepList.Show(steps, unbound(FillStep), next ? int(next - steps.begin()) : 0);
    }

    void ShowNote(int tab) {
        auto& gacha = *mBuilder->mGacha;
        mView->mInfoTxt->SetText(tab == STEP ? gacha.step_bonus_info : gacha.total_bonus_info);
    }

    // Both lists are kept, so each stays where it was scrolled to.
    void SelectTab(int tab) {
        ShowNote(tab);
        Node* lists[] = {mView->mStepList.node(), mView->mTotalList.node()};
        // The first list gives way to the second. For tab 1 that is lists[0] to lists[1], and 1 -
        // tab finds the other one only as long as there are two tabs.
        DaskExtensions::GiveWay(*lists[1 - tab], *lists[tab]);
    }

    static void FillStep(GachaBonusCell& cell, SSvGachaStepBonus& step) {
        // A step may be listed for its prizes alone. Without a title the percentage is dropped
        // too, so that it never stands there by itself.
        String special = step.bonus_title.empty() ? String("") : step.bonus_title + "  " + step.bonus_percent_text;
        cell.Set(step.step_text, special, step.prize_list, step.is_get == 1);
        cell.mInfoText->SetColor(palette::kInk);
    }

    static void FillTotal(GachaBonusCell& cell, SSvGachaTotalBonus& total) {
        cell.Set(total.remain_info1, total.remain_info2, total.prize_list, total.is_get == 1);
        cell.mInfoText->SetColor(ColorDef::GetTextColor(total.is_get == 1));
    }
};

// ---- Looks

void GachaBonusCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = 20, .right = 16, .y = 10}, 10, kLeft);
    room(node(), {.width = 560, .height = 120, .growX = 1});
    Node& texts = column(box(node()), {}, 2, kLeft);
    put(texts, mInfoText, mInfoNumText);
    // The box for the texts is made after the other parts, so it is moved to the front of the row.
    texts.SetSiblingIndex(0);
    room(texts, {.width = 100, .growX = 1});
    say(mInfoText, 30, kInk, kLeft);
    say(mInfoNumText, 24, kBonus, kLeft);
    for (int i = 0; i < 3; ++i) sized(mBonusIcons[i], 90, 100);
    say(mCoverGo, 22);
    sized(mCoverGo, 130, 40);
    mCoverGo->SetPlate(kGood);
    // Puts the tag between the texts and the icons. This counts on the texts being at 0 already:
    // moved earlier, the tag would be pushed on to 2.
    mCoverGo.node()->SetSiblingIndex(1);
}

SCREEN("Prefabs/HumanResources/win_scout_bonus_list")

}  // namespace
}  // namespace Palvo::Scenes::Gacha::BonusInfo
