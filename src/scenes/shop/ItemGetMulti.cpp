#include "api/GameDef.h"
#include "api/Prize.h"
#include "model/ClWearData.h"
#include "model/open/Shop.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes::ItemGetMulti {
namespace {

constexpr int PRIZE_VIEW_MAX = 8;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Shared::PrizeCell[PRIZE_VIEW_MAX], mRootTrans, span(.25f));
    ELEMENT(Nested<Button>, mCloseBtnPi, text("common_close"));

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
        int wears = 0;
        FillSlots(mView->mRootTrans, dialog.cell_list,
            bind(this, [this, &wears](Shared::PrizeCell& slot, HttpRequest::SSvPrizeDialogCell& cell) {
                bool isWear = cell.prize && cell.prize->type == PALVO::Server::Define::GameDef::PRIZE_TYPE_WEAR;
                slot.Show(cell, isWear ? mBuilder->mWearDataList.get(wears++) : nullptr);
            }));
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mCloseBtnPi); }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

SCREEN("Prefabs/Home/win_reward_acquisition")

}  // namespace
}  // namespace Palvo::Scenes::ItemGetMulti
