#include "api/Menu.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "scenes/organization/PitchInput.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::OrganizationTop::BenchWindow {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, text("sc_org_top_bench_window"));
    ELEMENT(Label, mHintTxt, text("organization_top_bench_hint"));
    ELEMENT(Organization::PlayerPair, mPanels);
    ELEMENT(Organization::Field, mField);
    ELEMENT(Button, mSwitchBtn, text("organization_top_switch_btn"));
    ELEMENT(Button, mCloseBtn, text("organization_top_bench_hide_btn"), wayOut);
    ELEMENT(Organization::SelectMenu, mSelectMenu);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    LineUp& lineUp() const { return *mBuilder->mLineUp; }

    void Show() override {
        mInput = New<PitchInput>(
            mBuilder->mLineUp, PitchInput::Parts{mView->mField.get(), mView->mSelectMenu.get(), mView->mPanels.get(), true});
        mInput->Listen();
        if (!lineUp().rules().isEditable()) mView->mHintTxt->SetText(T("organization_top_bench_look_hint"));
        mView->mField->SwitchDisplay(Organization::FieldDisplayMode(mBuilder->mPlayerDispMode));
        mView->mSwitchBtn->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        lineUp().mRefreshBenchWindowDel = bind(mView.get(), [this] { RefreshView(); });
        RefreshView();
        if (mBuilder->mLastSelectPlayerDetail) mView->StartRoutine(Reselect());
        if (lineUp().mode() == DisplayMode::OrgTop) PlayGuideDrama();
    }

    void RefreshView() {
        mInput->RemoveContextMenu();
        mView->mField->SetBenchWindow(lineUp().bench(), lineUp().mModel, mInput->look());
        lineUp().MarkIcons(*mView->mField, lineUp().contents());
    }

    Routine Reselect() {
        co_await nextFrame();
        co_await until([this] { return !mView->isBlockerActive(); });
        mInput->Reselect(mBuilder->mLastSelectPlayerDetail);
    }

    void PlayGuideDrama() {
        auto& model = *lineUp().mModel;
        if (!model.HasGameGuide(Builder::kSceneId)) return;
        auto guide = model.GetGameGuide(Builder::kSceneId);
        model.ClearGameGuide(Builder::kSceneId);
        SetBackKeyType(Disable);
        mView->StartRoutine(PlayGuide(guide));
        mBuilder->mEndGuideCb();
    }

    void OnResumeScene() override { SetBackKeyType(Normal); }

    Ref<PitchInput> mInput;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = put(window(node()), mTitleTxt);
    say(mTitleTxt, 36);
    Node& glance = row(plate(box(sheet, "Glance"), kRaised));
    room(glance, {.height = 254, .minHeight = 254, .growX = 1});
    put(glance, mHintTxt, mPanels);
    mHintTxt->SetStyle(text(24, kSoft, kCenter));
    mPanels.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    mPanels.node()->Fill(0);
    mPanels.node()->GetComponent<LayoutGroup>()->SetPadding({.x = 8, .y = 8});
    put(sheet, mField);
    put(row(box(sheet)), mSwitchBtn, mCloseBtn);
    for (auto* button : {&mSwitchBtn, &mCloseBtn}) room(*button->node(), {.width = 200, .height = kControl, .growX = 1});
}

SCREEN("Prefabs/Organization/organization_benchlist")

}  // namespace
}  // namespace Palvo::Scenes::OrganizationTop::BenchWindow
