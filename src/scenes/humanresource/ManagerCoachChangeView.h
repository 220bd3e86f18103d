#pragma once

#include "scenes/humanresource/Managers.h"
#include "widgets/ContextMenu.h"
#include "widgets/EvalRader.h"
#include "widgets/ManagerList.h"
#include "widgets/RadioBtn.h"
#include "widgets/SkillPanelManager.h"

namespace Palvo::Scenes::ManagerCoachChange {

// Above, who is in office, the candidate, and how strong the team would be with him; below, all who can be chosen.
struct View : Staff::ManagersView {
    ELEMENT(Shared::RadioBtn, mTabs);
    ELEMENT(Button, mGuideBtn, text("assistant_change_guide_btn"));
    ELEMENT(SkillPanelManager, mCurManagerPanel);
    ELEMENT(SkillPanelManager, mNewManagerPanel);
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(Label, mEvalRaderDisableCoverTxt);
    ELEMENT(PlayerList::ManagerList, mManagerList);
    ELEMENT(Button, mRemoveBtn, text("assistant_change_remove_btn"));
    ELEMENT(Shared::ContextMenu, mContextMenuForManager);

    void CoverRadar(const String& reason);  // shows the reason in place of the radar; "" brings the radar back
    void Dress() override;
};

}  // namespace Palvo::Scenes::ManagerCoachChange
