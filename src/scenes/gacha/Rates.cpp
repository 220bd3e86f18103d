#include "api/ColorDef.h"
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "model/open/Gacha.h"
#include "shell/scene/Screen.h"
#include "widgets/IconPos.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::GachaProvisionPercentage {
namespace {

using namespace HttpRequest;
using namespace palette;

constexpr const char* kRarityNames[] = {"sort_win_rarity_Common", "sort_win_rarity_Uncommon", "sort_win_rarity_Bronze",
    "sort_win_rarity_Silver", "sort_win_rarity_Gold"};
constexpr int kBronze = 3, kGolden = 5;

struct DataObj {
    enum Types { TitleTxt, PerLabel, PerCell_Index, PerCell_Athlete, Space } mType;
    String mLeft = "", mRight = "";
    Ref<SSvGachaPPPlayerData> mPlayer;
};

struct GachaPercentageCellMix : Component, OwnLook {
    ELEMENT(Shared::IconPos, m_posIcon);
    ELEMENT(Label, m_name);
    ELEMENT(Tag, mNewGo, text("gacha_new"));
    ELEMENT(Label, m_proportion);

    void Dress() override {
        using namespace engine::kit;
        room(row(plate(node(), kWhite, 8), {14, 14, 4, 4}, 10, kLeft), 560, 48, 1).SetMin({-1, 48});
        sized(m_posIcon, 70, 34);
        room(*m_name.node(), 100, -1, 1);
        say(m_name, 24, kInk, kLeft);
        sized(mNewGo, 62, 28);
        say(mNewGo, 18);
        mNewGo->SetPlate(kBad);
        say(m_proportion, 24, kInk, kRight);
    }

    void UpdateView(const DataObj& row) {
        constexpr Color kGrounds[] = {kNavy, kCream, kPale, kWhite, kNothing};
        node().GetComponent<Image>()->SetColor(kGrounds[row.mType]);
        Color ink = row.mPlayer                      ? ColorDef::GetTextColor(row.mPlayer->pickup == 1)
                    : row.mType == DataObj::TitleTxt ? kWhite
                                                     : kInk;
        m_name->SetText(row.mLeft);
        m_name->SetColor(ink);
        m_proportion->SetText(row.mRight);
        m_proportion->SetColor(ink);
        m_posIcon->SetActive(bool(row.mPlayer));
        if (row.mPlayer) m_posIcon->SetPosDetail(row.mPlayer->pos);
        mNewGo->SetActive(row.mPlayer && row.mPlayer->is_new == 1);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("gacha_label_provision_percentage"));
    ELEMENT(Shared::RadioBtn, mTabPi);
    ELEMENT(Label, mExplanation, text("gacha_provision_explanation"), note);
    ELEMENT(List<GachaPercentageCellMix>, mScroll);
    ELEMENT(Label, mCautionText, text("gacha_caution_text"));
    ELEMENT(Button, mBtnConfirmPi, text("common_close"), wayOut);
};

String percent(int thousandths) { return Format::text("{0}%", String(Format::number(Div1000(thousandths)))); }
String nameOf(int rarity) { return T(kRarityNames[std::clamp(rarity, 1, kGolden) - 1]); }

void addRows(Array<DataObj>& rows, const SSvGachaProvisionPercentage& lineup, bool isFixFrame) {
    rows.add({DataObj::TitleTxt, T(isFixFrame ? "gacha_per_fix_frame" : "gacha_per_normal_frame")});
    for (int rarity = kGolden; rarity >= kBronze; --rarity) {
        int rate = 0;
        for (auto& entry : lineup.rarity_list)
            if (entry->rarity == rarity) rate = entry->rate_total_m1000;
        rows.add({DataObj::PerLabel, nameOf(rarity), percent(rate)});
    }
    for (int i = lineup.rarity_list.size(); i-- > 0;) {
        auto& entry = *lineup.rarity_list[i];
        rows.add({DataObj::PerCell_Index, nameOf(entry.rarity), T("gacha_provision_amount", entry.player_list.size())});
        for (auto& player : entry.player_list)
            rows.add({DataObj::PerCell_Athlete, player->name, percent(player->rate_m1000), player});
    }
}

class Scene : public Screen<Builder, View> {
    enum TabIndex { PROVISION, CAUTION };

    void Show() override {
        auto& lineups = mBuilder->mResponse->provision_percentage;
        Array<DataObj> rows(0);
        if (!lineups.empty()) addRows(rows, *lineups[0], lineups.size() > 1);
        if (lineups.size() > 1) {
            rows.add({DataObj::Space});
            addRows(rows, *lineups[1], false);
        }
        mView->mScroll->spacing = 4;
        mView->mScroll.Show(rows, [](GachaPercentageCellMix& cell, DataObj& row) { cell.UpdateView(row); });
        // The keys are named the other way round.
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
