// Windows about an agent: himself, his players, and their odds.
#include "api/Gacha.h"
#include "api/Player.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "model/open/Development.h"
#include "scenes/gacha/RateRows.h"
#include "scenes/secondcareer/Agents.h"
#include "widgets/RadioBtn.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using namespace Agents;

namespace ZIzavAgentDetails {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(AgentContents, mAgent);
    ELEMENT(Button, mBkBtn, text("common_back"), wayOut);
};

// An agent who doesn't take the paid currency gets only his portrait, texts and period. One who
// does also gets the caution and the two buttons, and if the user is on the way back from a
// player, the list of players opens again on top.
class Scene : public Screen<Builder, View> {
    void Show() override {
        Agent agent = mBuilder->mSSvZMAgentInfo;
        AgentContents& panel = *mView->mAgent;
        // Switches off the optional parts of the panel, so the setters, which switch them on
        // again, have to come after it.
        panel.Show(agent);
        panel.SetCharacteristicTitle(T("player_scout_characteristic"));
        panel.SetPeriod(T("scout_agent_period_txt"), agent->str_term);
        panel.node().GetComponent<Image>()->SetShape({});  // the window is white already
        mView->mBkBtn->onClick = bind(this, &Scene::Close);
        // The buttons and the caution stay hidden here, and the list isn't opened again either,
        // even if mBackScene is set.
        if (!IsPaid(agent)) return;
        panel.SetCaution(T("scout_contract_caution"));
        // The agent is a local variable, so the second callback captures it by value. A reference
        // would dangle once Show has returned.
        panel.SetButtons(
            bind(this, &Scene::OnScoutContent), bind(this, [this, agent] { OpenProvisionPercentage(*this, agent); }));
        panel.mContentsListBtn->SetText(T("human_rsrc_zizav_scout_content"));
        panel.mEmissionRateBtn->SetText(T("human_rsrc_zizav_emission_rate"));
        if (mBuilder->mBackScene) LineupWindow()->AddScene();  // the user comes back from one of the players
    }

    // Makes the builder of the list from what the details builder remembers. When Show opens it
    // directly, it uses the stored list and sends no request. When OnScoutContent uses it,
    // OpenLineup overwrites the list with the reply, and only the tab and the callbacks taken from
    // here still matter.
    Ref<ZIzavLineup::Builder> LineupWindow() {
        auto window = New<ZIzavLineup::Builder>();
        window->mCautionText = mBuilder->mSSvZMAgentInfo->caution_txt;
        window->scout_list = mBuilder->mBackLineup_list;
        window->mBackSceneCb = mBuilder->mOnClickedCb;
        window->mTabDat = mBuilder->mTabDat;
        window->mTabSaveDelegate = mBuilder->mContentListTab;  // a callback, too
        return window;
    }

    // Opens the list of players, and keeps it for the way back from one of them. Some screens then open this window again with
    // the same builder. Others make a new one, so they are given the list, too.
    void OnScoutContent() {
        auto window = LineupWindow();
        // The list can be stored only in this callback: window->scout_list holds the server's
        // players once the reply has come, not when OpenLineup returns. The callback captures the
        // builder as `details`, so it doesn't reach through the scene.
        OpenLineup(*this, mBuilder->mSSvZMAgentInfo, window, unbound([details = mBuilder, window] {
            details->mBackLineup_list = window->scout_list;
            details->mBackLineup_listSave(details->mBackLineup_list);
        }));
    }
};

SCREEN("Prefabs/HumanResources/win_zizav_agent_details")

}  // namespace
}  // namespace ZIzavAgentDetails

namespace ZIzavLineup {
namespace {

// The index is the number of the tab, so the order must match the captions given to SetBtns: tab 0
// is Gold with rarity 5, tab 2 is Bronze with rarity 3. A player of another rarity appears on no
// tab.
constexpr int kRarities[] = {5, 4, 3};  // of the players on each tab

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("scout_agent_lineup_note_title"));
    ELEMENT(Label, mWarningWord, note);
    ELEMENT(Shared::RadioBtn, mTabPi);
    ELEMENT(List<PlayerDetailShield>, mLineupList, text("player_scout_no_item"), columns(4), tall(600), icon("user"));
    ELEMENT(Button, mCloseBtn, text("scout_agent_changed_window_btn"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The remembered tab is used as an index into kRarities, so it is first brought into
        // range: 7 becomes 2, and -1 becomes 0.
        int tab = std::clamp(mBuilder->mTabDat, 0, int(std::size(kRarities)) - 1);
        mView->mWarningWord->SetText(mBuilder->mCautionText);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        mView->mTabPi->SetBtns({T("sort_win_rarity_Gold"), T("sort_win_rarity_Silver"), T("sort_win_rarity_Bronze")},
            bind(this, &Scene::SelectTab), tab);
        // Fills the list for the tab the window opens with. This also reports that tab through
        // mTabSaveDelegate, before the user has chosen one.
        SelectTab(tab);
    }

    // scout_list keeps the players of all rarities, so a change of tab needs only this filter and
    // no new request.
    void SelectTab(int tab) {
        auto players = mBuilder->scout_list.where([tab](auto& player) { return player->rarity == kRarities[tab]; });
        mView->mLineupList.Show(players, bind(this, [this](PlayerDetailShield& card, SSvPlayerDetailDisplay& player) {
            card.PopulateData(Ref(&player));
            // The tap comes after this function has returned, so the callback keeps a Ref to the
            // player and not the reference it was given.
            Callback<> open = bind(this, [this, player = Ref(&player)] { OpenPlayer(player); });
            card.mOnClick = open;
            card.mOnLongPress = open;
        }));
        // Remembered in this builder, and reported to whoever supplied the delegate, since this
        // builder isn't the one the details window makes for the next opening.
        mBuilder->mTabDat = tab;
        mBuilder->mTabSaveDelegate(tab);
    }

    // Changes the scene, where the other windows here are added with AddScene. That is why the
    // list and the tab are kept in builders and handed to callbacks: the way back has to build the
    // window again.
    void OpenPlayer(const Ref<SSvPlayerDetailDisplay>& player) {
        auto hub = New<AthleteDevelopmentTop2pt2::DetailDisplayBuilder>();
        hub->mPlayerDetailDisp = player;
        hub->mUniformSettingGroup.mDefault = UniformSetting::Home(player);
        mBuilder->mBackSceneCb();  // tells the screen below that the user will come back to this list
        hub->ChangeScene();
    }
};

SCREEN("Prefabs/HumanResources/win_zizav_content_list")

}  // namespace
}  // namespace ZIzavLineup

namespace ZIzavScoutProvisionPercentage {
namespace {

using GachaProvisionPercentage::AddRates, GachaProvisionPercentage::DataObj, GachaProvisionPercentage::GachaPercentageCellMix;

constexpr Color kFeatured = Color::hex(0xFF1792);

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("scout_agent_title"));
    ELEMENT(Label, mExplanation, text("scout_explanation"), note);
    ELEMENT(Label, mProvisionPercentage, text("scout_label_provision_percentage"));
    ELEMENT(List<GachaPercentageCellMix>, mScroll);
    ELEMENT(Button, mBtnConfirmPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        constexpr int kLowestRarity = 1;
        Array<DataObj> rows(0);
        // Only the first entry of the reply is shown. If there is none, `rows` stays empty and the
        // window opens with an empty list.
        if (auto lineup = mBuilder->mProvisionPercentage->provision_percentage.get(0)) AddRates(rows, *lineup, kLowestRarity);
        mView->mScroll->spacing = 4;
        mView->mScroll.Show(rows, [](GachaPercentageCellMix& cell, DataObj& row) { cell.UpdateView(row, kFeatured); });
        mView->mBtnConfirmPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/HumanResources/win_gacha_provision_percentage")

}  // namespace
}  // namespace ZIzavScoutProvisionPercentage
}  // namespace Palvo::Scenes
