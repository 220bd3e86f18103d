// A player as large as the screen.
#include "model/open/Players.h"

#include "api/Player.h"
#include "chara3d/Rotation.h"
#include "chara3d/Sim3DChara.h"
#include "scenes/players/PlayerStage.h"
#include "shell/Context.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::PlayerZoom {
namespace {

using namespace Base::Sim3D;

struct View : DaskExtensions::ViewBase {
    ELEMENT(PlayerHead, mHead);
    ELEMENT(PlayerStage, mStage);
    ELEMENT(Button, mBtnSwitch, text("player_zoom_switch_btn"));
};

// Load queues the motion bundles, and Show then fills the view and puts the figure on the stage.
// The callbacks in ShowFigure work on mChara and mTurn, so both are set before any tap or drag can
// reach them.
class Scene : public Screen<Builder, View> {
    void Load() override {
        if (!Context2::IsCurrentBgStarChallengeBg()) SetSceneBG(AbName::PlayerDetail::ZoomBg());
        for (auto& name : mBuilder->mMdlSetting->BundleNames()) AddJob(name);
    }

    void Show() override {
        mView->mHead->Show(mBuilder->mDetail);
        mView->mStage->Show(mBuilder->mDetail);
        mView->mStage->FillPage();
        // A face set in the builder replaces the one that Show has just put on the card, so this
        // has to come after it.
        if (auto& face = mBuilder->mRorizIrodiPlayerTex) mView->mHead->mPlayerIcon->SetRorizIrodiPlayerTex(face);
        ShowFigure();
    }

    void ShowFigure() {
        mChara = Present(*mView->mStage->m3dModelViewport, mBuilder->mMdlSetting);
        mTurn = mChara->node().AddComponent<Sim3DChara_Rotation>();
        auto& touch = EventListener::Get(mView->mStage->m3dModelViewport->node());
        // A tap plays the next motion of a series, or a random one if the player has no series.
        touch.mOnClick = bind(this, [this] {
            if (!takesTaps()) return;
            if (series()) mChara->NextMotion();
            else mChara->SetRandomMotion();
        });
        touch.mOnDrag = bind(this, [this](EventListener::DragState, PointerEvent& drag) {
            // The sign is turned round: a drag of 10 to the right adds -10.
            if (takesTaps()) mTurn->Add(-drag.delta.x);
        });
        mView->mBtnSwitch->onClick = bind(this, [this] {
            if (takesTaps()) mTurn->Reverse();
        });
    }

    // The motions that a player shows one after the other, if he has any. While the first one lasts, taps do nothing.
    MotionBundlePlayerDetail* series() const { return dynamic_cast<MotionBundlePlayerDetail*>(&*mBuilder->mMdlSetting->Motions); }
    // Without a series the answer is yes at once. With one, the body motion is tested before it is
    // read, so taps also do nothing while there is none.
    bool takesTaps() const { return !series() || (mChara->bodyMotion() && series()->CanNext(mChara->bodyMotion()->motion())); }

    void OnBack2PreviousScene() override {
        Screen::OnBack2PreviousScene();
        mBuilder->mCloseCb();
    }

    Handle<Sim3DChara> mChara;
    Handle<Sim3DChara_Rotation> mTurn;
};

SCREEN("Prefabs/HumanResources/player_viewer_new", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::PlayerZoom
