// Any number of prizes that have just been received.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "scenes/shop/Received.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::ItemGetMultiAll {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mGetInfoTxt, text("mission_panel_reward_get_info"));
    ELEMENT(Label, mInfoTxt);
    ELEMENT(List<Shared::GivenPrize>, mScrollRect, columns(4));
    ELEMENT(Button, mOkBtnPi, text("common_ok"), filled);
    ELEMENT(Button, mCloseBtnPi, text("common_close"), filled, wayOut);

    void Dress() override {
        using namespace engine::kit;
        put(Shared::rewardSheet(node(), mTitleTxt), mGetInfoTxt, mScrollRect, mInfoTxt, mOkBtnPi, mCloseBtnPi);
        for (auto* words : {&mGetInfoTxt, &mInfoTxt}) (*words)->SetStyle(text(24, kSoft, kCenter));
    }

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        if (mPlaySe) Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
    }
    bool mPlaySe = true;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& dialog = *mBuilder->mPrizeDialog;
        mView->mTitleTxt->SetText(dialog.name);
        if (mBuilder->mIsSpecialReward) mView->mTitleTxt->SetText("★ " + dialog.name + " ★");
        mView->mInfoTxt->SetText(dialog.info);
        mView->mGetInfoTxt->SetActive(mBuilder->mShowGetInfo);
        mView->mPlaySe = mBuilder->mPlaySe;
        mView->mScrollRect.Show(dialog.cell_list, bind(this, &Scene::Fill));
        mView->mOkBtnPi->SetActive(!mBuilder->mUseCloseBtn);
        mView->mCloseBtnPi->SetActive(mBuilder->mUseCloseBtn);
        NextBtn()->onClick = bind(this, &Scene::Close);
    }

    void Fill(Shared::GivenPrize& cell, HttpRequest::SSvPrizeDialogCell&, int index) {
        auto icon = IconOf(*mBuilder, index, mBuilder->mIsWearTouchable);
        icon.mIsWearTapDetail = mBuilder->mIsWearTapDetail;
        cell.Show(icon);

        // The cells that are seen at first come in one after the other, but only when they are filled for the first time.
        constexpr int kSeenAtOnce = 12;
        bool isFirstTime = index == mDealt;  // the list fills its cells in order
        if (!isFirstTime || index >= kSeenAtOnce) return;
        ++mDealt;
        Shared::LandInTurn(cell.node(), index);
    }

    Button* NextBtn() const { return mBuilder->mUseCloseBtn ? mView->mCloseBtnPi.get() : mView->mOkBtnPi.get(); }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(NextBtn()); }

    void OnBack2PreviousScene() override {
        Screen::OnBack2PreviousScene();
        mBuilder->mOnBackCb();
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnViewHideCb();
        mBuilder->mOnCloseClickedCb();
    }

    int mDealt = 0;  // how many cells have come in
};

SCREEN("Prefabs/Home/win_reward_acquisition_flexible")

}  // namespace
}  // namespace Palvo::Scenes::ItemGetMultiAll
