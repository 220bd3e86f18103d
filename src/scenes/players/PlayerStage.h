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

// Who a player is: his card, and beside it his name and country.
class PlayerHead : public Component, public OwnLook {
public:
    void Show(const Ref<HttpRequest::SSvPlayerDetail>& player);
    void Dress() override;

    ELEMENT(PlayerDetailShield, mPlayerIcon);

protected:
    ELEMENT(Shared::Emblem, mNationalFlag);
    ELEMENT(Label, mPlayerName);
    ELEMENT(Label, mCountryName);
};

// A player's figure, with what he can do, and how far he has come.
class PlayerStage : public Component, public OwnLook {
public:
    using Element = engine::ElementBase;

    // Puts these elements of another view on `stage`, in the same places as on a PlayerStage.
    static void Place(Node& stage, const Element& figure, const Element& card, const Element& pitch, const Element& chart);
    // How much of the way to the next level he has made.
    static float ExperienceShare(const HttpRequest::SSvPlayerDetail& player);

    void Show(const Ref<HttpRequest::SSvPlayerDetail>& player);  // shows everything but his figure
    // Gives his figure all the height that is left, and leaves out his positions and limit breaks.
    void FillPage();
    void Dress() override;

    ELEMENT(Podium, m3dModelViewport);

protected:
    ELEMENT(Node, mStage);
    ELEMENT(Shared::PositionsDiagram, mPostionsDiagram);
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(Label, mLv);
    ELEMENT(Slider, mExpGauge, gauge);
    ELEMENT(Label, mAwakeTxt, text("player_detail_awake"));
    ELEMENT(Shared::AwakeStarList, mAwakeStarList);
    ELEMENT(Label, mLimitBreakTxt, text("player_detail_limit_break"));
    ELEMENT(Shared::AwakeStarList, mLimitBreakStarList);

private:
    static void PlaceFigure(Node& stage, const Element& figure, const Element& pitch, const Element& chart);
};

}  // namespace Palvo::Scenes
