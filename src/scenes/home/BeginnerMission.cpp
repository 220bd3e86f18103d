// The mission that comes next: what it takes, what it brings, and how far all of them have come.
#include "api/Menu.h"
#include "api/Prize.h"
#include "model/HomeResponse.h"
#include "model/ext/Prizes.h"
#include "model/open/Home.h"
#include "scenes/home/Speech.h"
#include "shell/Destination.h"
#include "shell/scene/Screen.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes::Home::BeginnerMissonDialog {
namespace {

using RewardItem = HomeTop::SpeechMission_Progress::Item;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMissonDialogTitle, text("mission_beginner_title"));
    ELEMENT(Label, mConditionTxt);
    ELEMENT(Label, mNextText);
    ELEMENT(Label, mRewardTitleTxt, text("mission_beginner_reward"));
    // Four slots of a quarter each fill one row.
    ELEMENT(Shared::PrizeCell[4], mRewardItemsIcons, span(.25f));  // what this mission brings
    ELEMENT(Label, mProgressTxt, text("mission_detail_progress"));
    ELEMENT(Label, mProgressScore);
    ELEMENT(Slider, mProgressGauge, gauge);
    ELEMENT(Label, mPickupTitleTxt, text("mission_detail_reward"));
    // Three slots of .33 come to .99, so they still fit into one row.
    ELEMENT(RewardItem[3], mRewardPickupItems, span(.33f));  // what stands out among the rewards of all missions
    ELEMENT(Button, mNextSceneBtn);
    ELEMENT(Button, mCloseBtn, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Only the first mission of the list is shown; any others have to wait until it is no
        // longer at the front.
        auto mission = mBuilder->mResponseCache->mission_list.get(0);
        mView->SetActive(bool(mission));  // there always is one when the home screen opens this window
        if (!mission) return;

        mView->mConditionTxt->SetText(mission->name);
        mView->mNextText->SetText(mission->info);
        // Prizes and wear share the same four slots.
        FillSlots(
            mView->mRewardItemsIcons, Shared::IconsOf(mission->prize_list, mission->wear_list), unbound(Shared::ShowWithDetail));
        ShowProgress(mBuilder->mResponseCache->mission_home_prog);

        // The label and the action come from the same lookup, so the button's words match where it
        // leads. A destination without an action keeps its button in sight, but it can't be
        // pressed.
        auto next = Shared::DestinationUtil::GetDestData(mission->dest_type, mission->dest_val);
        mView->mNextSceneBtn->SetText(next.label);
        mView->mNextSceneBtn->SetInteractable(bool(next.action));
        mView->mNextSceneBtn->onClick = next.action;
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    // Progress counts all missions, not just the one above. It may be null: the gauge and the
    // score then get 0 of 0, and the pickup slots get a null list. With now = 3 and total = 10,
    // the gauge stands at 3 on a scale that ends at 10, and the text gets the same two numbers.
    void ShowProgress(const Ref<HttpRequest::SSvMissionHomeProgress>& progress) {
        int now = progress ? progress->now : 0;
        int total = progress ? progress->total : 0;
        // The scale is set before the value, so the value is never measured against an earlier
        // total.
        mView->mProgressGauge->maxValue = float(total);
        mView->mProgressGauge->SetValue(float(now));
        mView->mProgressScore->SetText(T("mission_beginner_reward_gauge_score", now, total));
        FillSlots(mView->mRewardPickupItems, progress ? progress->pickup_list : nullptr,
            [](RewardItem& slot, HttpRequest::SSvMissionPickupPrize& pickup) { slot.Set(pickup); });
    }
};

SCREEN("Prefabs/Home/win_beginner_mission_details")

}  // namespace
}  // namespace Palvo::Scenes::Home::BeginnerMissonDialog
