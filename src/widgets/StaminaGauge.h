#pragma once

#include "engine/ui/Selectable.h"

// Energy and tickets in the header: how many there are, and how long it takes until one more has come back.
namespace Palvo::Scenes::Shared {

// When it has an onClick, it shows a plus: a tap leads to more energy.
class StaminaGauge : public Button {
public:
    void OnFrame() override;
    void End(engine::DrawList& list) const override;  // draws the bar
};

class RoomMatchTicket : public Button {
public:
    void OnFrame() override;
};

}  // namespace Palvo::Scenes::Shared
