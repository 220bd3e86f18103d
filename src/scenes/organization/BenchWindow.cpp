// All nine places of the bench at once. Players change places here as they do on the pitch.
#include "api/Menu.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "scenes/organization/PitchInput.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::OrganizationTop::BenchWindow {
namespace {

// Who is chosen, and who would take his place. While nobody is chosen, a hint stands there.
struct Glance : Component, OwnLook {
    ELEMENT(Label, mHintTxt, text("organization_top_bench_hint"));
    ELEMENT(Organization::PlayerPair, mPanels);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("sc_org_top_bench_window"));
    ELEMENT(Glance, mGlance, top);
    ELEMENT(Organization::Field, mField);
    ELEMENT(Button, mSwitchBtn, text("organization_top_switch_btn"), plain);
    ELEMENT(Button, mCloseBtn, text("organization_top_bench_hide_btn"), wayOut);
    ELEMENT(Organization::SelectMenu, mSelectMenu);
};

class Scene : public Screen<Builder, View> {
    LineUp& lineUp() const { return *mBuilder->mLineUp; }

    void Show() override {
        PitchInput::Parts parts = {.field = mView->mField.get(),
            .menu = mView->mSelectMenu.get(),
            .panels = mView->mGlance->mPanels.get(),
            .isBenchWindow = true};
        mInput = New<PitchInput>(mBuilder->mLineUp, parts);

        // If a reserve is to be brought in, the user only chooses whose place he takes, and the screen below goes on with that once
        // this window has closed. He may change his mind at any time, so the buttons stay on. Otherwise he rearranges the bench, and
        // the buttons are off while he has a player in hand.
        if (lineUp().bringsInReserve()) {
            mInput->mOnChange = bind(this, [this](const LineUp::Card& player) {
                CloseWith(kNoResult, unbound([change = lineUp().mOnClickContextMenuChange, player] { change(player); }));
            });
            mView->mSelectMenu->StayAbove(*mView->mCloseBtn.node());
        } else {
            mInput->mEnableBtns = bind(this, [this](bool enable) {
                mView->mSwitchBtn->SetInteractable(enable);
                mView->mCloseBtn->SetInteractable(enable);
            });
        }
        mInput->Listen();

        if (!lineUp().rules().isEditable()) mView->mGlance->mHintTxt->SetText(T("organization_top_bench_look_hint"));
        mView->mField->SwitchDisplay(Organization::FieldDisplayMode(mBuilder->mPlayerDispMode));
        mView->mSwitchBtn->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);

        // Bound to the view: the screen below calls this also when the window has closed.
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
        co_await nextFrame();  // the window begins to come in, and takes no taps until it is there
        co_await until([this] { return !mView->isBlockerActive(); });
        mInput->Reselect(mBuilder->mLastSelectPlayerDetail);
    }

    void PlayGuideDrama() {
        auto& model = *lineUp().mModel;
        if (!model.HasGameGuide(Builder::kSceneId)) return;
        auto guide = model.GetGameGuide(Builder::kSceneId);
        model.ClearGameGuide(Builder::kSceneId);
        SetBackKeyType(Disable);
        mView->StartRoutine(PlayGuide(guide, ReportSeen::IfNeeded));
    }

    // The guide has closed.
    void OnResumeScene() override {
        SetBackKeyType(Normal);
        mBuilder->mEndGuideCb();  // the button that opens this window needs no badge any more
    }

    Ref<PitchInput> mInput;
};

// ---- Looks

void Glance::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel));
    room(node(), {.height = Organization::PlayerPair::kHeight, .minHeight = Organization::PlayerPair::kHeight, .growX = 1});
    mHintTxt->SetStyle(text(26, kFaint, kCenter));

    // The players lie over the hint.
    mPanels.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    mPanels.node()->Fill(0);
    mPanels.node()->GetComponent<LayoutGroup>()->SetPadding({.x = 8, .y = 8});
}

SCREEN("Prefabs/Organization/organization_benchlist")

}  // namespace
}  // namespace Palvo::Scenes::OrganizationTop::BenchWindow
