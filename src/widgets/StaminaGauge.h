#pragma once

#include "engine/ui/Selectable.h"

// Energy and tickets in the header: how many there are, and how long it takes until one more has come back.
namespace Palvo::Scenes::Shared {

// With an onClick it has a plus, which leads to more.
class StaminaGauge : public Button {
public:
    void OnFrame() override;
    void End(engine::DrawList& list) const override;  // the bar
};

class RoomMatchTicket : public Button {
public:
    void OnFrame() override;
};

}  // namespace Palvo::Scenes::Shared
