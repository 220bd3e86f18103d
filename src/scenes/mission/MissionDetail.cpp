// One mission: how far it has come, what it brings, and the way to where it is played.
#include "api/Prize.h"
#include "model/Context.h"
#include "model/open/Mission.h"
#include "scenes/mission/Progress.h"
#include "shell/Destination.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "ui/Words.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes::MissionDetail {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("mission_title"));
    ELEMENT(Label, mConditionTxt, heading);
    ELEMENT(Label, mProgressTxt, text("mission_detail_progress"), note, span(1));
    ELEMENT(Mission::Progress, mProgressGauge);
    ELEMENT(Label, mLimitTxt, note);
    ELEMENT(Label, mLockTxt, text("mission_panel_progress_lock"), span(1));
    ELEMENT(Label, mRewardTxt, text("mission_detail_reward"), note, span(1));
    // Four cells of a quarter each fill one row.
    ELEMENT(Shared::PrizeCell[4], mRewardItems, span(.25f));
    ELEMENT(LockableButton, mNextSceneBtnPi, filled);
    ELEMENT(Button, mCloseBtnPi, text("common_back"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        using namespace TimeSpanExtentions;
        auto& mission = *mBuilder->mMission;
        // Zero stands for no limit. A limit that has passed gives zero or less, so one check below
        // leaves the text empty in both cases.
        int64_t left = mission.flag_limit_tm == 1 ? Context::GetTimeEstimate(int64_t(mission.limit_tm)) : 0;
        mView->mConditionTxt->SetText(mission.name);
        mView->mProgressGauge->Show(mission);
        mView->mLimitTxt->SetText(left > 0 ? ToDisplayFormat(left, REMAIN_TIME) : String(""));
        mView->mLockTxt->SetActive(mBuilder->mIsPanelLocked);
        mView->mLockTxt->SetColor(palette::kBad);
        FillSlots(mView->mRewardItems, Shared::IconsOf(mission.prize_list, mission.wear_list), bind(this, &Scene::Fill));
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
        ShowWay(mission);
    }

    void Fill(Shared::PrizeCell& slot, Shared::MultiIcon2::Argument& icon) {
        // The setting belongs to the window, not to the reward, so it is copied into each icon
        // before the slot shows it.
        icon.mIsWearTapDetail = mBuilder->mIsWearTapDetail;
        slot.Show(icon);
    }

    // Two kinds of lock meet here. A locked panel, or a destination without an action, makes the
    // button unresponsive. A locked menu is handled after that, through Lock() and its message.
    void ShowWay(const HttpRequest::SSvMission& mission) {
        auto& button = *mView->mNextSceneBtnPi;
        auto way = Shared::DestinationUtil::GetDestData(mission.dest_type, mission.dest_val);
        button.SetText(way.label);
        button.Open(way.action);
        button.SetInteractable(way.action && !mBuilder->mIsPanelLocked);

        // An empty message means that the menu is open, so the button stays as it was set above.
        String lock = Context::GetLockMes(mission.menu_lock_type);
        if (!lock.empty()) button.Lock(lock);
    }

    void OnBack2PreviousScene() override {
        // The callback of whoever opened the window runs first, then the screen's own way back. An
        // override that left out the second call would skip what the base class does here.
        mBuilder->mBkCb();
        Screen::OnBack2PreviousScene();
    }
};

SCREEN("Prefabs/Home/win_mission_details")

}  // namespace
}  // namespace Palvo::Scenes::MissionDetail
