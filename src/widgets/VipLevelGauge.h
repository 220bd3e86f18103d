#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Template.h"

class BadgeObj;
class Button;
class Label;
class Slider;

namespace Palvo::HttpRequest::Shop {
struct ShopCpResponse;
}

// The VIP level, how much of the next one is reached, and a button to what it brings.
class VipLevelGauge : public Component, public OwnLook {
public:
    void Init(const String& buttonText, const Callback<>& onClick);
    void Set(const Ref<Palvo::HttpRequest::Shop::ShopCpResponse>& shop);
    void SetBadge();
    void Dress() override;

protected:
    ELEMENT(Label, mVipLevel);
    ELEMENT(Label, mNextLevel);
    ELEMENT(Slider, mGaugeSlider, gauge);
    ELEMENT(Label, mGaugeText);
    ELEMENT(Button, mSceneChangeBtn);
    ELEMENT(BadgeObj, mBadgePi, in(mSceneChangeBtn));
};
