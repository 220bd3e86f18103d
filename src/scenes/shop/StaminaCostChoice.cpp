// How many of one drink to use.
#include "api/ByMode.h"
#include "api/Prize.h"
#include "model/ext/Prizes.h"
#include "model/features/Models.h"
#include "model/open/Shop.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::StaminaDialog::CostChoice {
namespace {

constexpr int LONG_PRESS_UPDATE_FRAME = 3;  // while a button is held, the number changes every third frame

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText);
    ELEMENT(Button, mDownBtn, say(""), icon("minus"), span(.25f));
    ELEMENT(Label, mNumText, large, span(.5f));
    ELEMENT(Button, mUpBtn, say(""), icon("plus"), span(.25f));
    ELEMENT(Label, mResultText);
    ELEMENT(Button, mOKBtnPi, text("dialog_ok"), filled);
    ELEMENT(Button, mCancelBtnPi, text("dialog_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // UseItems() of the dialog behind this window notifies these observers once the server has
        // accepted the drinks.
        mBuilder->mModel->Observers += bind(this, &Scene::Close);  // the drinks have been used
        mView->mTitleText->SetText(T("common_recover_choice_used_item_title", GetItemName(mBuilder->mUseItem->item_info)));
        SetStep(*mView->mDownBtn, -1);
        SetStep(*mView->mUpBtn, 1);
        // OK only hands the number over and leaves this window open. The callback's owner asks for
        // a confirmation first, so the user can still come back and choose another number.
        mView->mOKBtnPi->onClick = bind(this, [this] { mBuilder->mClickOKBtnCb(mUseItemNum); });
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
        // Also fills the texts and sets the three buttons, so it has to be called even though the
        // field already starts at 1.
        SetUseItemNum(1);
    }

    void SetStep(Button& button, int step) {
        button.onClick = bind(this, [this, step] { SetUseItemNum(mUseItemNum + step); });
        auto& finger = EventListener::Get(button.node());
        finger.mOnLongPress = bind(this, [this, step] { mView->StartRoutine(Repeat(step)); });
        // Both buttons share this flag. Letting go clears it, and that is what ends the loop in
        // Repeat().
        finger.mOnPress = bind(this, [this](bool down) { mIsHeld = down; });
    }

    // The first change comes at frame 3, the next at 6, and so on.
    Routine Repeat(int step) {
        for (int frame = 1; mIsHeld; ++frame) {
            co_await nextFrame();
            bool isDue = frame % LONG_PRESS_UPDATE_FRAME == 0;
            // The finger may have been lifted during the wait, so the flag is checked again before
            // the number changes.
            if (!isDue || !mIsHeld) continue;
            int before = mUseItemNum;
            SetUseItemNum(before + step);
            if (mUseItemNum == before) break;  // there are no more, or no fewer
        }
    }

    void SetUseItemNum(int num) {
        auto& item = *mBuilder->mUseItem;
        // Example: with a maximum of 120, 70 now and 20 per drink, the room is 50 and 2 drinks
        // fit. Owning 5 doesn't help, so the most is 2.
        int room = mBuilder->mModel->ItemInfo->max_recovery_num - mBuilder->mNowEn;
        // Energy can be above the maximum, and then the room counts as 0. A drink that adds
        // nothing fits 0 times, which also avoids a division by zero.
        int fitting = item.add_en > 0 ? std::max(room, 0) / item.add_en : 0;
        int most = std::min(fitting, item.item_info->num);
        if (!GameMode::isMainCareer()) most = std::min(most, 1);  // the second career's request has no count
        // The upper limit is applied last and so wins over the 1: with a most of 2, asking for 3
        // gives 2 and asking for 0 gives 1.
        mUseItemNum = std::min(std::max(num, 1), most);           // 0 only if not even one fits

        mView->mNumText->SetText(T("common_recover_choice_used_item_num", mUseItemNum));
        mView->mResultText->SetText(
            T("common_recover_choice_result", mBuilder->mNowEn, mBuilder->mNowEn + mUseItemNum * item.add_en));
        mView->mDownBtn->SetInteractable(mUseItemNum > 1);
        mView->mUpBtn->SetInteractable(mUseItemNum < most);
        mView->mOKBtnPi->SetInteractable(mUseItemNum > 0);
    }

    int mUseItemNum = 1;
    bool mIsHeld = false;
};

SCREEN("Prefabs/Home/win_recovery_item_costchoice")

}  // namespace
}  // namespace Palvo::Scenes::StaminaDialog::CostChoice
