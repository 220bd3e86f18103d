#pragma once

#include "engine/ui.h"
#include "widgets/Emblem.h"
#include "widgets/Icons.h"
#include "widgets/Tag.h"
#include "widgets/TeamInfos.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::HttpRequest::HumanRsrc {
struct SSvOfferHeadcoach;
}

namespace Palvo::Scenes::ManagerContract {

// A manager or an agent at a glance: his card, where he is from, how he plays, and what he costs.
class BriefDetail : public Component, public OwnLook {
public:
    using Manager = Ref<ClManagerData>;
    using Offer = Ref<HttpRequest::HumanRsrc::SSvOfferHeadcoach>;
    // For isAlphaIn: the panel fades in from nothing, or from how it is seen now.
    static constexpr bool kFadesFromNothing = true, kFadesFromPresentLook = false;
    void PopulateAndShow(const Manager& manager, const Offer& offer, bool isAlphaIn, bool isOwnManager = false);
    // Shows the manager in a row of a list.
    void PopulateListShow(const Manager& manager, const Offer& offer, ManagerDetailShield::DisplayMode mode);
    void AgentPopulateAndShow(const Ref<HttpRequest::SSvZMAgentInfo>& agent, bool isAlphaIn);
    void Hide();
    void SetOnClick(const Callback<>& click);  // called for a tap anywhere but on the combo, whose own tap explains it
    Node* PartFor(int guideRequest) const;     // the part that a guide asks for by a SKIT_CL_FLAG of GameDef, or none
    void Dress() override;

protected:
    ELEMENT(ManagerDetailShield, mShield);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Label, mNationalityTxt);
    ELEMENT(Node, mStyle);  // how his teams play
    ELEMENT(Node, mGoodtacticsRect);
    ELEMENT(Label, mTacticTtlTxt);
    ELEMENT(TacticIcon[3], mTactics);
    ELEMENT(Node, mFormationComboRect);
    ELEMENT(Label, mFormationTtlTxt, text("manager_detail_formation_combo"));
    ELEMENT(FormationCombo::FormationComboIcon, mFormationCombo);
    ELEMENT(Label, mFormationNameTxt);
    ELEMENT(Label, mBuyTtlTxt, text("dialog_required"));
    ELEMENT(Tag, mBuyNum);
    ELEMENT(Tag, mHotFlg, text("scout_sel_hot"));
    ELEMENT(Tag, mAvailabilityTxt, text("sp_national_manager_own_manager"));  // seen if he is the club's own manager

private:
    void ShowPerson(const String& name, int country);
    void ShowManager(const Manager& manager, const Offer& offer, ManagerDetailShield::DisplayMode mode, bool showsGrades);
    void Appear(bool isAlphaIn);
};

}  // namespace Palvo::Scenes::ManagerContract
