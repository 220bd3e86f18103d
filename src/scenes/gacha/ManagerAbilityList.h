#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "ui/TextScroll.h"
#include "widgets/Icons.h"
#include "widgets/TeamInfos.h"
#include "widgets/Traits.h"

namespace Palvo::HttpRequest::Common {
struct SSvHeadcoachBase;
}

namespace Palvo::Scenes::Gacha {

// Two abilities side by side.
struct ManagerAbilityPair : Component, OwnLook {
    static constexpr int AbilityNum = 2;
    ELEMENT(Shared::Ability[AbilityNum], mAbilityPis);
    void Dress() override;
};

// The tactics, the formation combo and the abilities of a featured manager. A policy is an ability that gives two others to his
// players: these two are shown in its place.
class ManagerAbilityList : public Component, public OwnLook {
public:
    void SetContent(const HttpRequest::Common::SSvHeadcoachBase& manager);
    void Dress() override;

private:
    void DisplayAbilityList(const HttpRequest::Common::SSvHeadcoachBase& manager);

    ELEMENT(Label, mTacticTtlTxt, text("gacha_tactic_n_fcombo"));
    ELEMENT(TacticIcon[2], mTacticIcon);
    ELEMENT(FormationCombo::FormationComboIcon, mFComboIcon);
    ELEMENT(Base::UI::TextScroll, mFComboTxtScroll);
    ELEMENT(Label, mAbilityTtlTxt, text("gacha_manager_ability"));
    ELEMENT(ManagerAbilityPair, mPolicyAbilityPair);
    ELEMENT(Template<ManagerAbilityPair>, mAbilityPair);
    std::vector<Handle<ManagerAbilityPair>> mAbilityParents;  // the pairs with all other abilities
};

}  // namespace Palvo::Scenes::Gacha
