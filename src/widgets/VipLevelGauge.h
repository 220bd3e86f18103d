#pragma once

#include "engine/ui/Element.h"

class BadgeObj;
class Button;
class Label;
class Slider;

namespace Palvo::HttpRequest::Shop {
struct ShopCpResponse;
}

// The VIP level, how much of the next one is reached, and a button to what it brings.
class VipLevelGauge : public Component {
public:
    void Init(const String& button, const Callback<>& onClick);
    void Set(const Ref<Palvo::HttpRequest::Shop::ShopCpResponse>& shop);
    void SetBadge();

protected:
    ELEMENT(Label, mVipLevel, span(.4f));
    ELEMENT(Label, mNextLevel, span(.6f));
    ELEMENT(Slider, mGaugeSlider, span(.75f));
    ELEMENT(Label, mGaugeText, span(.25f));
    ELEMENT(Button, mSceneChangeBtn);
    ELEMENT(BadgeObj, mBadgePi, in(mSceneChangeBtn));
};
