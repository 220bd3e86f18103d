#pragma once

#include "engine/ui/Selectable.h"

// Counts that come back by themselves, as the header shows them, with the time until the next one.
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
