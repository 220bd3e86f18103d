// Lets the staff fill the line-up: with the bench or without it, from which players, and by strength or for a formation combo.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "engine/Prefs.h"
#include "model/open/Organization.h"
#include "model/open/Sort.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "shell/skit/Director.h"
#include "shell/skit/PointFor.h"
#include "ui/PickUp.h"
#include "widgets/sort/FilterView.h"

namespace Palvo::Scenes::Organization::AutoAssignDialog {

using PALVO::Server::Define::GameDef;

static constexpr const char* ORDER_AUTOSET_KEY = "team_order_autoset_target";

int Target() { return Prefs::GetInt(ORDER_AUTOSET_KEY, GameDef::TEAM_ORDER_SET_AUTO_TARGET_ALL); }
static void saveTarget(bool withBench) {
    int target = withBench ? GameDef::TEAM_ORDER_SET_AUTO_TARGET_ALL : GameDef::TEAM_ORDER_SET_AUTO_TARGET_EXCEPT_BENCH;
    Prefs::SetInt(ORDER_AUTOSET_KEY, target);
}

namespace {

struct View : SortWindow::FilterView {
    ELEMENT(Label, mTitleTxt, text("organization_top_auto_assign_title"));
    ELEMENT(Label, mDscptTxt, text("organization_top_auto_assign_dscpt"), top);
    ELEMENT(Toggle, mAllTgl, text("organization_top_aa_target_all"), top, entry);
    ELEMENT(Button, mExecFComboBtn, text("organization_top_aa_prioritize_2_fcombo_btn"), span(.5f), bottom);
    ELEMENT(Button, mExecAbilityBtn, text("organization_top_aa_prioritize_2_ability_btn"), span(.5f), bottom, filled);
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        if (mBuilder->mGuide) SetBackKeyType(Disable);

        SortWindow::Builder filter;
        filter.mList = mBuilder->mSceneMode;  // each kind of match has a filter of its own
        filter.mPlayerList = mBuilder->allPlayerDetails;
        mView->Show(filter);

        mView->mAllTgl->SetIsOnWithoutNotify(Target() == GameDef::TEAM_ORDER_SET_AUTO_TARGET_ALL);
        mView->mAllTgl->onValueChanged = unbound([](bool isOn) { saveTarget(isOn); });
        mView->mExecAbilityBtn->onClick = bind(this, [this] { Order(GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE); });
        mView->mExecFComboBtn->onClick = bind(this, [this] { Order(GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);

        if (auto& guide = mBuilder->mGuide)
            mView->StartRoutine(
                PlayGuide(guide, {.report = ReportSeen::IfNeeded, .hideMsgPanel = true}, bind(this, &Scene::OnCLRequest)));
    }

    // Closes the window, and lets the screen below send the order. Unless a guide leads the user, he confirms that first, and his
    // filter is kept.
    void Order(int orderType) {
        SetBackKeyType(Normal);  // the guide is over, and the user may still answer no
        if (mPointer) mPointer->Release();
        mPointer = nullptr;
        mBuilder->mActCb_Before();  // tells the screen below that the user has chosen

        Callback<> finish = bind(this, [this, orderType] {
            Callback<> send = unbound([act = mBuilder->mActCb, orderType] { act(orderType); });
            CloseWith(kNoResult, send);
        });
        bool isGuided = mBuilder->mGuide || mBuilder->mHasGuide;  // in this window, or on the way to it
        if (isGuided) return finish();
        QuickDialog2Btn(T("organization_top_auto_assign_w_check"), bind(this, [this, finish] {
            mView->Save();
            finish();
        }));
    }

    // The guide asks for the button of the combo: to be pointed at for a moment, or to be the only one that can be tapped. After any
    // other request it just goes on.
    void OnCLRequest(Palvo::Base::Drama::Director& director, int request, const Ref<HttpRequest::SSvSkitClFlagInfo>&) {
        bool isKnown = request == GameDef::SKIT_CL_FLAG_TEAM_ORDER_AUTO_COMBO;
        Node* target = isKnown ? mView->mExecFComboBtn.node() : Palvo::Base::Drama::LogUnknownRequest(request);
        bool forcesTap = mBuilder->mGuide->cl_flag == 1;
        if (!target || !forcesTap) return Palvo::Base::Drama::PointFor(director, target);
        mIsTapForced = true;
        director.CLRequestDone();
    }

    // The button is picked out only now that the guide has closed: until then, its texts must stay tappable.
    void OnResumeScene() override {
        if (mIsTapForced) mPointer = Util::UI::PickUpObject(mView->mExecFComboBtn->node());
        mIsTapForced = false;
    }

    Handle<Util::UI::Pointer> mPointer;
    bool mIsTapForced = false;
};

SCREEN("Prefabs/Organization/win_entrust_check_21")

}  // namespace

// ---- In the star challenge: there is no filter, but the weakest players can be asked for

namespace StarChallenge {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("organization_top_auto_assign_title"));
    ELEMENT(Label, mDscptTxt, text("organization_top_auto_assign_dscpt"), top);
    ELEMENT(Toggle, mAllTgl, text("organization_top_aa_target_all"), top, entry);
    ELEMENT(Toggle, mStamenTgl, text("organization_top_aa_target_except_bench"), top, entry);
    ELEMENT(Button, mFComboLowBtn, text("organization_top_aa_prioritize_2_star_fcombo_low_btn"), span(.5f), bottom);
    ELEMENT(Button, mAbilityLowBtn, text("organization_top_aa_prioritize_2_star_ability_low_btn"), span(.5f), bottom);
    ELEMENT(Button, mFComboHighBtn, text("organization_top_aa_prioritize_2_star_fcombo_high_btn"), span(.5f), bottom);
    ELEMENT(Button, mAbilityHighBtn, text("organization_top_aa_prioritize_2_star_ability_high_btn"), span(.5f), bottom, filled);
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        constexpr bool kWithBench = true;
        mView->mAllTgl->onValueChanged = bind(this, [this](bool) { ChooseTarget(kWithBench); });
        mView->mStamenTgl->onValueChanged = bind(this, [this](bool) { ChooseTarget(!kWithBench); });
        ChooseTarget(Target() == GameDef::TEAM_ORDER_SET_AUTO_TARGET_ALL);

        const struct {
            Button* button;
            int orderType;
        } choices[] = {{mView->mAbilityLowBtn, GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE_REVERSE},
            {mView->mAbilityHighBtn, GameDef::TEAM_ORDER_SET_AUTO_TYPE_TEAM_SCORE},
            {mView->mFComboLowBtn, GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO_REVERSE},
            {mView->mFComboHighBtn, GameDef::TEAM_ORDER_SET_AUTO_TYPE_FORMATION_COMBO}};
        for (auto& choice : choices)
            choice.button->onClick = bind(this, [this, orderType = choice.orderType] { Order(orderType); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    void ChooseTarget(bool withBench) {
        saveTarget(withBench);
        mView->mAllTgl->SetIsOnWithoutNotify(withBench);
        mView->mStamenTgl->SetIsOnWithoutNotify(!withBench);
    }

    // The screen below asks the user to confirm it.
    void Order(int orderType) {
        CloseWith(kNoResult, unbound([act = mBuilder->mActCb, orderType] { act(orderType); }));
    }
};

SCREEN("Prefabs/Organization/win_entrust_check_21_starchallenge")

}  // namespace
}  // namespace StarChallenge
}  // namespace Palvo::Scenes::Organization::AutoAssignDialog
