#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/Marks.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes {

// Who a player is, above all else on his page.
class NameBar : public Component, public OwnLook {
public:
    void Show(const HttpRequest::SSvPlayerDetail& player);
    void Dress() override;

protected:
    ELEMENT(Shared::Emblem, mNationalFlag);
    ELEMENT(Label, mPlayerName);
    ELEMENT(Label, mCountryName);
};

// How good a player is, and how far he has come. A tap on the hexagon tells what his parameters are made of.
class Profile : public Component {
public:
    void Show(const Ref<HttpRequest::SSvPlayerDetail>& player);
    static float ExperienceShare(const HttpRequest::SSvPlayerDetail& player);  // of what the next level takes

    ELEMENT(PlayerDetailShield, mPlayerIcon, span(.3f));
    ELEMENT(Organization::EvalRader, mEvalRader, span(.7f));
    ELEMENT(Label, mLv, span(.3f));
    ELEMENT(Slider, mExpGauge, span(.7f));
    ELEMENT(Label, mAwakeTxt, text("player_detail_awake"), span(.3f));
    ELEMENT(Shared::AwakeStarList, mAwakeStarList, span(.7f));
};

}  // namespace Palvo::Scenes
