// Shows the gear that a match has brought.
#include "scenes/wear/WearViews.h"

#include "model/ext/Wear.h"
#include "shell/auto/Flow.h"
#include "shell/auto/Rewards.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::Wear::GetConfirm {
namespace {

constexpr int ITEM_MAX = 3;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("dialog_accessory_get_title"), triumph);
    ELEMENT(Label, mWarningTxt, span(1));  // says where the gear has gone
    ELEMENT(WearDetailShield[ITEM_MAX], mIcon_Accessory, span(.3f));
    ELEMENT(Label, mDetailConfirmTxt, text("dialog_accessory_get_info"), note);
    ELEMENT(Button, mConfirmBtnPi, text("common_ok"));

    void AnimInEnd() override {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
        ViewBase::AnimInEnd();
    }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The gear has been seen, so the list of prizes at the end of an automatic run may show it.
        AutoScheduling::EnableDisplayPrizes(AutoScheduling::DisplaySceneType::WearDialog);
        mView->mWarningTxt->SetText(
            T(mBuilder->isSendPresentbox ? "dialog_accessory_get_subtitle_box" : "dialog_accessory_get_subtitle"));
        const HttpRequest::WearEquips noneWorn = {};
        FillSlots(mView->mIcon_Accessory, HttpRequest::all_cl_wear_data_list(mBuilder->mWears, noneWorn, kNobody),
            [](WearDetailShield& card, ClWearData& wear) { card.PopulateData(Ref(&wear)); });
        mView->mConfirmBtnPi->onClick = bind(this, &Scene::Close);
    }

    // However the window closes, the page of the match's result then goes on.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->skipCb); }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mConfirmBtnPi); }
};

SCREEN("Prefabs/EventMatch/win_mevent_item_detail")

}  // namespace
}  // namespace Palvo::Scenes::Wear::GetConfirm
