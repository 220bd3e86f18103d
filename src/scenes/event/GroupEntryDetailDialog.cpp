// The group that the user has been placed in.
#include "api/Common.h"
#include "api/Event.h"
#include "engine/ui/Kit.h"
#include "scenes/event/EventWindow.h"
#include "scenes/event/GroupIcon.h"

namespace Palvo::Scenes::EverybodyPlays::EntryDetailDialog {
namespace {

// Holds what depends on the group, apart from the label, which is fixed text and stays visible
// even when there is no group to show.
struct Group : Component, OwnLook {
    ELEMENT(Label, mTextGroupLabel, text("event_everybodyplays_home_entry_detail_dialog_your_group_label"));
    ELEMENT(GroupIcon, mGroupIcon);
    ELEMENT(Label, mTextGroupName);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextGroupInfo, text("event_everybodyplays_home_entry_detail_dialog_info"), heading);
    ELEMENT(Group, mGroup);
    ELEMENT(Label, mTextInfoAdditive, text("event_everybodyplays_home_entry_detail_dialog_notice"), note);
    ELEMENT(Button, mEventBtnPi, filled);
    ELEMENT(Button, mCloseBtnPi, text("common_cancel"), wayOut);
};

// Both buttons go through the base class and share its tap flag: whichever is tapped first counts,
// and a later tap on either is ignored.
class Scene : public EventWindowScreen<Builder, View> {
    void Show() override {
        auto& notice = *mBuilder->mEventDialog;
        // A notice may come without a group. Icon and name are switched on or off each time, and
        // `group_info` is read only inside the test below.
        mView->mGroup->mGroupIcon->SetActive(bool(notice.group_info));
        mView->mGroup->mTextGroupName->SetActive(bool(notice.group_info));
        if (notice.group_info) {
            mView->mGroup->mGroupIcon->LoadAsync(notice.group_info->group_img);
            mView->mGroup->mTextGroupName->SetText(notice.group_info->group_name);
        }
        mView->mEventBtnPi->SetText(notice.dest_button_msg);
        // The button needs both a label and somewhere to go. OpenNextScene calls the callback
        // without testing it, so a button shown without one would fail on the tap.
        mView->mEventBtnPi->SetActive(!notice.dest_button_msg.empty() && mBuilder->mOnOkClickedNextSceneCb);
        // OpenNextScene doesn't close this window; leaving it is up to the callback.
        mView->mEventBtnPi->onClick = bind(this, [this] { OpenNextScene(); });
        mView->mCloseBtnPi->onClick = bind(this, [this] { CloseButtonClick(); });
    }
};

// ---- Looks

void Group::Dress() {
    using namespace engine::kit;
    column(plate(node(), kNavy), {.x = kMargin, .y = kMargin});
    say(mTextGroupLabel, 24, kSoft);
    // The icon gets a fixed square, so the size of the loaded picture doesn't shift the name below
    // it.
    sized(mGroupIcon, 180, 180);
    say(mTextGroupName, 44, kGold);
}

SCREEN("Prefabs/EventEverybodyPlays/win_everybody_plays_group_confirmation")

}  // namespace
}  // namespace Palvo::Scenes::EverybodyPlays::EntryDetailDialog
