// All about a piece of equipment, and the combo that it belongs to.
#include "scenes/town/Town.h"

#include "engine/ui/Kit.h"
#include "model/ext/Prizes.h"
#include "shell/Webview.h"
#include "ui/Moves.h"
#include "widgets/Icons.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::EquipmentDetail {
namespace {

using namespace Town;

// Fills a window with two tabs for one piece of equipment: its own data, and the combo it counts
// towards. Show fills both tabs at once and levels their heights; after that, SelectTab only
// switches which one is active. The builder's mBuild tells whether the piece stands in the town:
// without it there are no remaining matches to show, no automatic switch and nothing to send. A
// change of the switch isn't sent when it is tapped but on leaving, and the reply goes into the
// town model.
struct EqTab : Component {
    ELEMENT(EquipmentIcon, mEqIcon, span(1), tall(150));
    ELEMENT(Label, mEqInfo);
    ELEMENT(Label, mCostLbl, text("stadium_cost"));
    ELEMENT(Label, mEqCost);
    ELEMENT(Label, mTermLbl, text("eq_add_detail_consume_time_ttl"));
    ELEMENT(Label, mEqTerm);
    ELEMENT(Label, mCoinLbl, text("eq_add_detail_setup_fee_ttl"));
    ELEMENT(Label, mEqCoin);
    ELEMENT(Toggle, mAutoSetToggle, text("eq_auto_set"), entry);
    ELEMENT(Label, mRest, note);  // for how many more matches it lasts
};

// On dark ground, where the light blue of an active combo can be read.
struct ComboName : Component, OwnLook {
    ELEMENT(Label, mNameTxt);
    void Dress() override;
};

// ShowComboTab sets all of this once; mComboOccurring is seen only while the combo is active.
struct ComboTab : Component {
    ELEMENT(ComboName, mComboName);
    ELEMENT(Label, mComboInfo);
    ELEMENT(EquipmentIcon[4], mComboIcons, span(.25f), tall(130));
    ELEMENT(Label, mComboOccurring, text("eq_detail_combo_active"));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mEqName, heading);
    ELEMENT(Shared::RadioBtn, mRadio2Btn);
    ELEMENT(EqTab, mEqTab);
    ELEMENT(ComboTab, mComboTab);
    ELEMENT(Button, mBtnOk, text("eq_detail_item_get"));
    ELEMENT(Button, mBtnCancel, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    const Kind& kind() const { return KindOf(mBuilder->mType); }

    void Show() override {
        ShowEqTab(*mView->mEqTab);
        ShowComboTab(*mView->mComboTab);
        // Needs both tabs filled and not yet hidden, so it comes before SelectTab switches one of
        // them off.
        KeepHeight();
        int tab = int(mBuilder->mTabType);
        mView->mRadio2Btn->SetBtns({T("eq_detail_tab_eq"), T("eq_detail_tab_combo")}, bind(this, &Scene::SelectTab), tab);
        SelectTab(tab);
        mView->mBtnCancel->onClick = bind(this, &Scene::Close);
        // Worked out once and copied into the handler, which therefore needs nothing of this scene
        // when it runs.
        String url = HttpRequest::UrlItemGet(kind().prizeType, mBuilder->mId);
        mView->mBtnOk->onClick = unbound([url] {
            if (!url.empty()) Webview::Show(url);  // without a page, the button stays and does nothing
        });
    }

    // Both tabs take the same room, so that the window stays as it is.
    void KeepHeight() {
        // The texts have only just been set, so the layout has to settle before the heights are
        // read. With 420 and 510, both tabs get 510.
        engine::Layout::settle();
        Node* tabs[] = {mView->mEqTab.node(), mView->mComboTab.node()};
        float highest = std::max(tabs[0]->rect().height, tabs[1]->rect().height);
        for (Node* tab : tabs) engine::kit::room(*tab, {.height = highest, .minHeight = highest, .growX = 1});
    }

    void SelectTab(int tab) {
        mView->mEqTab->SetActive(TabType(tab) == TabType::Eq);
        mView->mComboTab->SetActive(TabType(tab) == TabType::Combo);
        if (TabType(tab) != TabType::Combo) return;

        // The icons fade in when the tab is seen for the first time.
        if (std::exchange(mHasShownCombo, true)) return;
        for (auto& icon : mView->mComboTab->mComboIcons)
            if (icon.node()->active()) DaskExtensions::AlphaIn01(*icon.node());
    }

    void ShowEqTab(EqTab& tab) {
        Thing thing = ThingOf(mBuilder->mType, mBuilder->mId);
        auto& placed = mBuilder->mBuild;  // none for a piece that doesn't stand in the town yet
        mView->mEqName->SetText(thing.name);
        tab.mEqIcon->UpdateContents(kind().icon(mBuilder->mId), kNoCaption, mBuilder->mHasComboMark);
        tab.mEqInfo->SetText(thing.info);
        tab.mEqCost->SetText(LocalizedNumberFormat(thing.cost));
        tab.mEqTerm->SetText(T("eq_detail_term_value", thing.life));
        tab.mEqCoin->SetText(LocalizedNumberFormat(thing.coin));
        tab.mRest->SetText(placed ? T("eq_detail_term_comfirim", placed->rest_life) : String(""));
        tab.mAutoSetToggle->SetActive(bool(placed));
        // Set without notifying, as this is the stored state and not a tap. An untouched switch
        // then equals auto_flag on the way out, and no request is made.
        tab.mAutoSetToggle->SetIsOnWithoutNotify(placed && placed->auto_flag == 1);
    }

    void ShowComboTab(ComboTab& tab) {
        Facility facility = mBuilder->mModel->Get(mBuilder->mType);
        ComboInfo combo = FindComboWith(mBuilder->mType, mBuilder->mId);
        // Which combo the piece belongs to comes from the lookup, but whether it is active depends
        // on the town. A piece can thus show a combo that isn't active.
        bool isActive = facility.comboIds.contains(combo.id);
        // An id of 0 stands for no combo.
        tab.mComboName->mNameTxt->SetText(combo.id ? combo.name : T("eq_detail_no_combo"));
        tab.mComboName->mNameTxt->SetColor(isActive ? palette::kBoostOnDark : palette::kWhite);
        tab.mComboInfo->SetText(combo.info);
        tab.mComboOccurring->SetActive(isActive);
        // The caption and the tap depend on whether that one member is placed, while isActive is
        // the same for all icons.
        FillSlots(tab.mComboIcons, combo.members, bind(this, [this, facility, isActive](EquipmentIcon& icon, int& id) {
            bool isPlaced = facility.HasBuild(id);
            icon.UpdateContents(kind().icon(id), T(isPlaced ? "eq_detail_eq_set" : "eq_detail_eq_not_set"), isActive);
            icon.SetInteractable(isPlaced);
        }));
    }

    // The switch is sent on the way out, if it has changed.
    void OnBack2PreviousScene() override {
        auto& placed = mBuilder->mBuild;
        int flag = mView->mEqTab->mAutoSetToggle->isOn();
        // A piece that isn't placed has no flag to send. If auto_flag is 1 and the switch is now
        // off, flag is 0 and a request follows; if it is still on, the screen closes at once.
        if (!placed || flag == placed->auto_flag) return Screen::OnBack2PreviousScene();
        // Leaving waits for the reply, so the model has taken it in before the previous screen
        // returns.
        auto leave = [this](auto reply) {
            mBuilder->mModel->SetResponse(reply);
            Screen::OnBack2PreviousScene();
        };
        // The same equipment can stand in the town more than once, so its place in the list goes
        // along with the id.
        int id = placed->equipment_id;
        int index = placed->list_idx;
        if (mBuilder->mType == Type::Stadium)
            AddIndependentJob(ByMode<Api::TownEquipmentStadiumAutoFlagSetRequest>::Create({id, index, flag}), leave);
        else AddIndependentJob(ByMode<Api::TownEquipmentClubhouseAutoFlagSetRequest>::Create({id, index, flag}), leave);
    }

    // Set on the first visit to the combo tab and not reset. If the window opens on that tab, the
    // call in Show already uses up the fade.
    bool mHasShownCombo = false;
};

// ---- Looks

void ComboName::Dress() {
    using namespace engine::kit;
    row(plate(node(), kNavy), {.x = 16, .y = 8});
    say(mNameTxt, 30);
    room(*mNameTxt.node(), {.width = 300, .growX = 1});
}

SCREEN("Prefabs/Town/town_stadium_facility_autoreuse_details")

}  // namespace
}  // namespace Palvo::Scenes::EquipmentDetail
