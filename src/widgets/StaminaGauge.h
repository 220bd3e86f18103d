#pragma once

#include "engine/ui/Selectable.h"

// Energy and tickets in the header: how many there are, and how long it takes until one more has come back.
namespace Palvo::Scenes::Shared {

// The plus sign beside an amount: a tap leads to more of it. It is dim while a tap leads nowhere.
String PlusSign(bool leadsOn);

// A tap leads to more energy while it has an onClick.
class StaminaGauge : public Button {
public:
    bool mIsHeld = false;  // while it is set, the gauge stays as it is, whatever happens to the energy

    void OnFrame() override;
    void End(engine::DrawList& list) const override;  // draws the bar

private:
    float mShare = 0;  // of the bar that is full
};

class RoomMatchTicket : public Button {
public:
    void OnFrame() override;
};

}  // namespace Palvo::Scenes::Shared
