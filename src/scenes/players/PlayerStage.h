#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "scenes/players/Podium.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/Marks.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes {

// A player as his pages begin: his name, his figure between his card and what he can do, and how far he has come.
class PlayerStage : public Component, public OwnLook {
public:
    using Element = engine::ElementBase;

    // Places what stands on the stage, for those who have these elements themselves.
    static void Place(Node& stage, const Element& figure, const Element& card, const Element& pitch, const Element& chart);
    // How much of the way to the next level he has made.
    static float ExperienceShare(const HttpRequest::SSvPlayerDetail& player);

    void Show(const Ref<HttpRequest::SSvPlayerDetail>& player);  // shows everything but his figure
    void FillPage();                                             // gives his figure all the height that is left
    void Dress() override;

    ELEMENT(Podium, m3dModelViewport);
    ELEMENT(PlayerDetailShield, mPlayerIcon);

protected:
    ELEMENT(Shared::Emblem, mNationalFlag);
    ELEMENT(Label, mPlayerName);
    ELEMENT(Label, mCountryName);
    ELEMENT(Node, mStage);
    ELEMENT(Shared::PositionsDiagram, mPostionsDiagram);
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(Label, mLv);
    ELEMENT(Slider, mExpGauge);
    ELEMENT(Label, mAwakeTxt, text("player_detail_awake"));
    ELEMENT(Shared::AwakeStarList, mAwakeStarList);
    ELEMENT(Label, mLimitBreakTxt, text("player_detail_limit_break"));
    ELEMENT(Shared::AwakeStarList, mLimitBreakStarList);
};

}  // namespace Palvo::Scenes
