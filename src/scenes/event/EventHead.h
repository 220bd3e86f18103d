#pragma once

#include "engine/ui.h"
#include "widgets/Banner.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::Shared {

// The top of an event's screen: its banner, the time that is left, and a button to what the banner leads to.
struct EventHead : Component, OwnLook {
    ELEMENT(Banner, mBanner, banner);
    ELEMENT(CountDownTimer, mEndTime);
    ELEMENT(Button, mInfoBtn);

    void SetBanner(const Ref<HttpRequest::SSvBanner>& banner);  // no banner hides it
    void Dress() override;
};

}  // namespace Palvo::Scenes::Shared
