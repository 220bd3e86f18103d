// The odds of a scout, and what is to be known about them.
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "model/open/Gacha.h"
#include "scenes/gacha/RateRows.h"
#include "shell/scene/Screen.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::GachaProvisionPercentage {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("gacha_label_provision_percentage"));
    ELEMENT(Shared::RadioBtn, mTabPi);
    ELEMENT(Label, mExplanation, text("gacha_provision_explanation"), note);
    ELEMENT(List<GachaPercentageCellMix>, mScroll);
    ELEMENT(Label, mCautionText, text("gacha_caution_text"));
    ELEMENT(Button, mBtnConfirmPi, text("common_close"), wayOut);
};

// A fix frame is the draw of several that is sure to bring a good player.
void addRows(Array<DataObj>& rows, const SSvGachaProvisionPercentage& lineup, bool isFixFrame = false) {
    constexpr int kLowestRarity = 3;  // bronze
    rows.add({DataObj::TitleTxt, T(isFixFrame ? "gacha_per_fix_frame" : "gacha_per_normal_frame")});
    AddRates(rows, lineup, kLowestRarity);
}

class Scene : public Screen<Builder, View> {
    enum TabIndex { PROVISION, CAUTION };

    void Show() override {
        auto& lineups = mBuilder->mResponse->provision_percentage;
        Array<DataObj> rows(0);
        bool hasFixFrame = lineups.size() > 1;  // its odds come first
        if (!lineups.empty()) addRows(rows, *lineups[0], hasFixFrame);
        if (hasFixFrame) {
            rows.add({DataObj::Space});
            addRows(rows, *lineups[1]);
        }
        mView->mScroll->spacing = 4;
        mView->mScroll.Show(rows, [](GachaPercentageCellMix& cell, DataObj& row) { cell.UpdateView(row); });

        // The text under the key "caution" names the tab of the odds, and the other way round.
        mView->mTabPi->SetBtns({T("gacha_caution_tab"), T("gacha_provision_tab")}, bind(this, &Scene::SelectTab));
        SelectTab(PROVISION);

        mView->mBtnConfirmPi->onClick = bind(this, &Scene::Close);
    }

    void SelectTab(int tab) {
        mView->mExplanation->SetActive(tab == PROVISION);
        mView->mScroll->SetActive(tab == PROVISION);
        mView->mCautionText->SetActive(tab == CAUTION);
    }
};

SCREEN("Prefabs/HumanResources/win_gacha_provision_percentage")

}  // namespace
}  // namespace Palvo::Scenes::GachaProvisionPercentage
