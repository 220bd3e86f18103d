#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Players.h"
#include "widgets/Marks.h"
#include "widgets/cards/PlayerDetailShield.h"

// What the windows of limit break, evolution and the national team's awakening share.
namespace Palvo::Scenes {

// A player's card before and after a step.
class CardChange : public Component, public OwnLook {
public:
    void Set(const PlayerRef& before, const PlayerRef& after);
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mBeforePlayerPi);
    ELEMENT(Label, mArrow, say("▶"));
    ELEMENT(PlayerDetailShield, mAfterPlayerPi);
};

// The same of a row of stars.
class StarChange : public Component, public OwnLook {
public:
    void Set(int before, int after, int most);
    void Dress() override;

protected:
    ELEMENT(Shared::AwakeStarList, mBefore);
    ELEMENT(Label, mArrow, say("▶"));
    ELEMENT(Shared::AwakeStarList, mAfter);
};

}  // namespace Palvo::Scenes
