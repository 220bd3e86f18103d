#pragma once

#include "scenes/organization/EyeCatches.h"
#include "scenes/organization/PitchInput.h"
#include "ui/BadgeObj.h"
#include "ui/ViewBase.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Emblem.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::OrganizationTop {

// The organisation screen from top to bottom: what its mode has to say, the deck's summary, the pitch, and the buttons.
struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Node, mNoteGo);
    ELEMENT(Shared::ArenaDivisionIcon, mDivisionIcon);
    ELEMENT(Label, mNoteTxt);
    ELEMENT(Shared::CountDownTimer, mDeadlineTxt);
    ELEMENT(Organization::PvpCsSupportPanel, mSupportPanel);
    ELEMENT(Organization::RoomMatchTeamInfo, mRoomMatchRsltSection);
    ELEMENT(Organization::TeamInfoButtons, mInfoButtons);
    ELEMENT(Organization::PlayerPair, mPanels);  // two players who may change places

    ELEMENT(Organization::Field, mField);
    ELEMENT(EyeCatches, mEyeCatches);
    ELEMENT(Node, mAssistantTag);
    ELEMENT(Label, mAssistantEffect);
    ELEMENT(Organization::SelectMenu, mSelectMenu);

    ELEMENT(Node, mLowerBtns);
    ELEMENT(Node, mPlans);  // holds the switch between the positions of plan A and of plan B
    ELEMENT(Label, mABPosTitle, text("position_edit_pos_ab"));
    ELEMENT(Shared::TwoWaySwitch, mABPosType);
    ELEMENT(Button, mSwitchBtn, text("organization_top_switch_btn"), tile, icon("refresh"));
    ELEMENT(Button, mDetailBtn, text("organization_top_detail_show_btn"), tile, icon("list-alt"));
    ELEMENT(Button, mReserveBtn, text("organization_top_reserve_btn"), tile, icon("users"));
    ELEMENT(BadgeObj, mReserveBadge);
    ELEMENT(Button, mAutoOrgBtn, text("organization_top_auto_select"), filled);
    ELEMENT(Button, mDeckCopyBtn, text("pvp_cs_final_top_deck_copy_btn"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
    ELEMENT(Button, mEndOrgBtn, filled);

    void ShowNote(const String& text);
    void ShowAssistantEffect(const Ref<ClManagerData>& assistant);  // no assistant hides it
    void EnableBtns(bool enable);
    void Dress() override;

private:
    void dressNote(Node& sheet);
    void dressButtons(Node& sheet);
};

}  // namespace Palvo::Scenes::OrganizationTop
