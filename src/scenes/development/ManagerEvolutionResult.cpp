// Presents a player who has become a manager.
#include "model/open/Training.h"

#include "api/Player.h"
#include "chara3d/MdlSetting.h"
#include "scenes/development/Metamorphosis.h"
#include "scenes/development/ResultStage.h"
#include "shell/scene/Screen.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::AthleteDevManagerEvolution::Result {
namespace {

using namespace Palvo::Base::Sim3D;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mEvol, text("evolve_manager"), triumph);
    ELEMENT(ResultStage, m3dModelViewport, tall(560), span(1));
    ELEMENT(Metamorphosis<ManagerDetailShield>, mCards);
    ELEMENT(Button, mBtnClose, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        mPlayer = MdlSettingPlayer(mBuilder->mPlayerDetail, mBuilder->mUniformSetting);
        // The player goes through the stage's loader. The manager is set up separately below
        // because he needs a different set of motions.
        ResultStage::Load(*this, mPlayer);
        mManager = MdlSettingManager(mBuilder->mPlayerDetail->hc_id);
        // Set before BundleNames() is asked, so that the list can take these motions into account.
        mManager->Motions = New<MotionBundle>(MotionBundleType::Evol);
        for (auto& name : mManager->BundleNames()) AddJob(name);  // ResultStage::Load() would load its sounds again
    }

    void Show() override {
        auto& player = mBuilder->mPlayerDetail;
        auto& cards = *mView->mCards;
        cards.mBefore->PopulateData(player);
        cards.mBefore->SetTouchable(false);
        // Built from the player's own manager fields, in the same way as in the confirmation, so
        // both windows show the same manager for the same player.
        cards.mAfter->PopulateData(New<ClManagerData>(player->hc_id, player->hc_assistant));
        cards.mAfter->mOnClick = mBuilder->mDetailCb;
        cards.mAfter->mOnLongPress = mBuilder->mDetailCb;
        cards.mBeforeTxt->SetText(T("headcoach_evolve_player"));
        cards.mAfterTxt->SetText(T("headcoach_evolve_after_evolve"));
        mView->mBtnClose->onClick = bind(this, &Scene::Close);

        constexpr auto kEffect = ResultStage::Effect::Manager;
        auto& stage = *mView->m3dModelViewport;
        // With mAnimSkip the stage starts with the manager alone, at the point where the effect is
        // over. Otherwise it turns the player's figure into the manager's, which needs both.
        if (mBuilder->mAnimSkip) stage.Play(mManager, kEffect, ResultStage::kEffectIsOver);
        else stage.Transform(mPlayer, mManager, kEffect);
    }

    // The opener's mcb is handed over here, while the close button calls Close() without it.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mcb); }

    // Both are filled in Load() and used in Show(). The player's figure is loaded even when the
    // change is skipped.
    ResultStage::Figure mPlayer, mManager;
};

SCREEN("prefabs/AthleteDevelopment/win_promote_manager_result")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevManagerEvolution::Result
