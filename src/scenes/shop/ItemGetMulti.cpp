// Up to eight prizes that have just been received.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "scenes/shop/Received.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::ItemGetMulti {
namespace {

constexpr int PRIZE_VIEW_MAX = 8;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Shared::GivenPrize[PRIZE_VIEW_MAX], mRootTrans);
    ELEMENT(Nested<Button>, mCloseBtnPi, text("common_close"), filled, wayOut);

    void Dress() override;

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
    }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& dialog = *mBuilder->mPrizeDialog;
        mView->mTitleTxt->SetText(dialog.name);
        mView->mInfoTxt->SetText(dialog.info);
        FillSlots(mView->mRootTrans, dialog.cell_list, bind(this, &Scene::Fill));
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    void Fill(Shared::GivenPrize& slot, HttpRequest::SSvPrizeDialogCell&, int index) {
        slot.Show(IconOf(*mBuilder, index));
        Shared::LandInTurn(slot.node(), index);
    }

    // While the game goes on by itself, a screen below may close this window. If none does, CoAutoScheduling() closes it.
    bool AutoTapSet() override {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
        Close();
        return true;
    }
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mCloseBtnPi); }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnViewHideCb();
        mBuilder->mOnCloseClickedCb();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = Shared::rewardSheet(node(), mTitleTxt);
    Node& prizes = Shared::prizeTray(sheet, mInfoTxt);
    for (auto& prize : mRootTrans) put(prizes, prize);
    put(sheet, mCloseBtnPi);
}

SCREEN("Prefabs/Home/win_reward_acquisition")

}  // namespace
}  // namespace Palvo::Scenes::ItemGetMulti
