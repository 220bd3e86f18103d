#pragma once

#include "engine/ui.h"
#include "ui/ViewBase.h"

namespace Palvo::Scenes {

// The window that asks before somebody is signed. A view adds his card, and lays itself out around it.
struct AgreementView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mNameText);
    ELEMENT(Label, mPosMoneyTitle, text("scout_player_pos_money"));  // what the club possesses
    ELEMENT(Label, mPosMoneyText);
    ELEMENT(Label, mCostTitle, text("scout_player_money"));
    ELEMENT(Label, mCostText);
    ELEMENT(Node, mSalary);  // only some people are paid one
    ELEMENT(Label, mSalaryTitle, text("scout_player_salary"));
    ELEMENT(Label, mSalaryText);
    ELEMENT(Label, mCautionText, text("scout_player_caution"));  // when the salary is paid
    ELEMENT(Button, mScoutBtn, text("player_scout_context_aquired"), filled);
    ELEMENT(Button, mDetailBtn, text("player_scout_context_detail_btn"));
    ELEMENT(Button, mBkBtn, text("dialog_cancel"), wayOut);

    void ShowTerms(const String& name, const String& price, int cost);  // the price is red when the club can't pay the cost
    void ShowSalary(int salary);

protected:
    void DressAround(const engine::ElementBase& card);
};

}  // namespace Palvo::Scenes
