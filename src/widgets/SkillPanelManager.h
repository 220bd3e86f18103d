#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Template.h"

class Label;
class TacticIcon;
class Tag;

namespace Palvo {
class ClManagerData;
}
namespace Palvo::Scenes::FormationCombo {
class FormationComboIcon;
}

namespace Palvo::Common::UI {

class ManagerDetailShield;

// A head coach, or an assistant, with what he brings to a team. Without one it says so.
class SkillPanelManager : public Component, public OwnLook {
public:
    void PopulateData(const Ref<ClManagerData>& manager);
    // Shows an assistant. `isBase`: it is the one whom the team has now. Only the words for nobody depend on it.
    void PopulateDataAssist(const Ref<ClManagerData>& manager, bool isBase);
    void Dress() override;

protected:
    ELEMENT(ManagerDetailShield, mManagerShieldPi);
    ELEMENT(Label, mTacticTtlTxt, text("manager_detail_good_tactics"));
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Scenes::FormationCombo::FormationComboIcon, mFormationIconPi);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Tag[4], mAbilityList);
    ELEMENT(Label, mNoItemTxt);

private:
    // Clears the panel for this manager. If there is none, it writes the text of `noneKey` and returns false.
    bool Begin(const Ref<ClManagerData>& manager, const char* noneKey);
    bool mHasBegun = false;  // whether it has shown somebody, who then fades into the next one
};

}  // namespace Palvo::Common::UI

using Palvo::Common::UI::SkillPanelManager;
